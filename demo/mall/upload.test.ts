/*
 * Tests that picture and film addresses sent by visitors pass only if the file was uploaded here
 * or the mall had handed the address out before, both for single addresses and for the answers of
 * a form.
 */
import { expect, test } from 'vitest'
import { answers, type Session } from '../frame'
import { checkAnswered, checkPictures } from './upload'

/**
 * Holds only what these calls read, hence the cast; uploaded addresses begin with this host.
 */
const session = { mall: { id: 'test' }, host: 'http://mall', files: new Map() } as Session
/**
 * Calls the registered handler directly. 'AAAA' decodes to three bytes, enough not to be refused
 * as empty.
 */
const upload = (type: string) => (answers.get('upload/file')!({ database: `data:${type};base64,AAAA` }, session) as { url: string }).url

test('pictures and films that people send must lie here, or come from the mall itself', () => {
  const [photo, film] = [upload('image/png'), upload('video/mp4')]
  const elsewhere = 'http://elsewhere.example/demo-upload/1.png'
  const earlier = { qrcode: '/demo-media/qr.svg' }
  expect(() => checkPictures([photo, '', earlier.qrcode], session, earlier)).not.toThrow()
  // Here `earlier` isn't passed, so the same QR code that went through above is refused. The film
  // was uploaded, but fails because a picture is wanted.
  for (const wrong of [elsewhere, `${elsewhere}?${photo}`, earlier.qrcode, `${photo}x`, `http://mall/demo-upload/../api?/${photo.split('/').at(-1)}`, film]) expect(() => checkPictures([wrong], session)).toThrow('重新上传')

  // The text answer holds a foreign address in each case, which shows that only picture and film
  // fields are checked.
  const said = (key: string, value: unknown) => () => checkAnswered([{ key: 'text', value: elsewhere }, { key, value }], session)
  for (const fine of [said('img_upload', photo), said('uimage', [null, photo]), said('uvideo', [film]), said('uimage', null)]) expect(fine).not.toThrow()
  for (const wrong of [said('img_upload', elsewhere), said('uimage', [photo, elsewhere]), said('uvideo', [elsewhere])]) expect(wrong).toThrow('重新上传')
})
