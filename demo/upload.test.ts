import sharp from 'sharp'
import { expect, test } from 'vitest'
import { speck } from '@/tests/speck'
import { people, signIn } from './account/users'
import { answers, SHARED, type Session } from './frame'
import { checkAnswered, checkPictures, makeRoom, takeUpload } from './upload'

const guest = { mall: { id: SHARED }, token: '', host: 'http://mall', files: new Map() } as unknown as Session
const upload = async (database: string, session = guest) => ((await answers.get('upload/file')!({ database }, session)) as { url: string }).url

test('pictures and films that people send must lie here, or come from the mall itself', async () => {
  const [photo, film] = await Promise.all([upload(speck), upload('data:video/mp4;base64,AAAA')])
  const elsewhere = 'http://elsewhere.example/demo-upload/1.png'
  const earlier = '/demo-media/qr.svg'
  expect(() => checkPictures([photo, '', earlier], guest, [earlier])).not.toThrow()
  // Whoever calls says what the mall's host is called.
  const foreign = [elsewhere, guest.host + photo, `//elsewhere.example${photo}`, `${elsewhere}?${photo}`]
  for (const wrong of [...foreign, earlier, `${photo}x`, `/demo-upload/../api?/${photo.split('/').at(-1)}`, film, [photo]]) {
    expect(() => checkPictures([wrong], guest)).toThrow('重新上传')
  }

  const said = (key: string, value: unknown) => () => checkAnswered([{ key: 'text', value: elsewhere }, { key, value }], guest)
  for (const fine of [said('img_upload', photo), said('uimage', [null, photo]), said('uvideo', [film]), said('uimage', null)]) expect(fine).not.toThrow()
  for (const wrong of [said('img_upload', elsewhere), said('uimage', [photo, elsewhere]), said('uvideo', [elsewhere])]) expect(wrong).toThrow('重新上传')
})

test('a picture of few bytes that would fill the memory of a phone is refused, and so is what may be one', async () => {
  const large = await sharp({ create: { width: 10_000, height: 5001, channels: 3, background: '#fff' } }).png().toBuffer()
  await expect(upload(`data:image/png;base64,${large.toString('base64')}`)).rejects.toThrow('图片尺寸太大')
  await expect(upload('data:image/png;base64,AAAA')).rejects.toThrow('图片无法读取')
})

test('where there is no room left, the oldest file of whoever keeps most goes first', async () => {
  makeRoom(0)
  const signedIn = (at: Session) => people(at).accounts.map((user) => ({ ...at, token: signIn(at, user) })) as [Session, Session]
  const [one, other] = signedIn(guest)
  // Anybody can be many people in copies of their own.
  const [inCopy] = signedIn({ ...guest, mall: { id: 'copy' } })
  const photos: string[] = []
  for (const session of [guest, one, guest, inCopy, guest, other, other]) photos.push(await upload(speck, session))
  // Whoever sends in what a guest has uploaded keeps it from then on.
  checkPictures([photos[2]], one)
  const left = (most: number) => {
    makeRoom(most * 10 * 1024)
    return photos.flatMap((photo, at) => (takeUpload(photo, 'image/', guest) ? at : []))
  }
  expect([left(6), left(4), left(0)]).toEqual([[1, 2, 3, 4, 5, 6], [2, 4, 5, 6], [6]])
})
