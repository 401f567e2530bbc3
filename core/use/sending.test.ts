// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest'
import { post } from '@/core/backend/api/route'
import { $storage, TOKEN } from '@/core/base/storage'
import { useUser } from '@/core/store/user'
import { inPage } from '@/tests/in-page'
import { noteRecordsSeen, unansweredToken, useSending } from './sending'

test('a call carries the same token until it was answered, also on a page that was loaded anew', async () => {
  const tokens: string[] = []
  let isCut = true
  vi.stubGlobal('fetch', async (_: string, { body }: RequestInit) => {
    tokens.push(new URLSearchParams(String(body)).get('token')!)
    if (isCut) throw new TypeError('cut')
    return new Response('{"code":0}')
  })
  const send = async (by: ReturnType<typeof useSending>, url = 'cash', price = '10') => by(post<{ price: string; token?: string }>(url), { price }).catch(() => {})

  const here = useSending()
  await send(here)
  await send(here)
  // The same data mean something else in another call.
  await send(here, 'pay')
  await send(here, 'pay', '20')
  expect(tokens.map((token) => tokens.indexOf(token))).toEqual([0, 0, 2, 3])

  tokens.length = 0
  await send(useSending({ keptAs: 'cash' }))
  $storage.setStorageSync('PERSON', 2)
  await send(useSending({ keptAs: 'cash' }))
  $storage.removeStorageSync('PERSON')
  isCut = false
  const again = useSending({ keptAs: 'cash' })
  await send(again, 'cash', '20')
  await send(again, 'cash', '20')
  expect(tokens.map((token) => tokens.indexOf(token))).toEqual([0, 1, 0, 3])

  tokens.length = 0
  for (const by of [useSending(), inPage(() => useSending({ lasts: 'form' }))]) for (const _ of [1, 2]) await send(by)
  expect(tokens.map((token) => tokens.indexOf(token))).toEqual([0, 1, 2, 2])

  tokens.length = 0
  isCut = true
  let views = 0
  const adding = useSending({ seen: () => views })
  for (const seen of [0, 0, 1]) {
    views = seen
    await send(adding)
  }
  expect(tokens.map((token) => tokens.indexOf(token))).toEqual([0, 0, 2])
})

test('what was sent counts once, also where the phone loads the page anew before the answer; a page opened afresh means something new', async () => {
  const tokens: string[] = []
  vi.stubGlobal('fetch', async (_: string, { body }: RequestInit) => {
    tokens.push(new URLSearchParams(String(body)).get('token')!)
    throw new TypeError('cut')
  })
  $storage.setStorageSync('PERSON', 2)
  const send = (data: object, isReopened: boolean) =>
    inPage(() => useSending(), undefined, isReopened)(post<{ token?: string }>('save'), data).catch(() => {})
  for (const isReopened of [false, true, false]) await send({ price: 1 }, isReopened)
  for (const isReopened of [false, true]) await send({ old_password: 'secret' }, isReopened)
  expect(tokens.map((token) => tokens.indexOf(token))).toEqual([0, 0, 2, 3, 4])
  expect(JSON.stringify(sessionStorage)).not.toContain('secret')
  $storage.removeStorageSync('PERSON')
})

test('a token is kept for whoever is signed in, also while the phone still asks who that is', async () => {
  const tokens: (string | null)[] = []
  vi.stubGlobal('fetch', async (address: string, { body }: RequestInit) => {
    if (address.includes('user_info')) return new Response('{"code":0,"data":{"options":{"user_id":7}}}')
    tokens.push(new URLSearchParams(String(body)).get('token'))
    throw new TypeError('cut')
  })
  $storage.setStorageSync(TOKEN, 'signed in')
  const draw = () => useSending({ keptAs: 'draw' })(post<{ token?: string }>('draw'), {}).catch(() => {})
  await draw()
  await useUser().loadInfo()
  await draw()
  expect(tokens).toEqual([tokens[0], tokens[0]])
})

test.each([
  ['waits until somebody looks', undefined, false],
  ['lets the next call go where the page keeps no note of it', () => 0, true],
])('an answer that comes while another app is open %s', async (_, seen, goesOn) => {
  vi.stubGlobal('fetch', async () => new Response('{"code":0}'))
  const away = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
  const answered = vi.fn()
  void useSending({ seen })(post<{ token?: string }>('save'), {}).then(answered)
  await new Promise((go) => setTimeout(go, 20))
  expect(answered.mock.calls.length).toBe(Number(goesOn))
  away.mockRestore()
})

test('a look into the records forgets no call that is still on its way', async () => {
  let cut = () => {}
  vi.stubGlobal('fetch', () => new Promise((_, fail) => (cut = () => fail(new TypeError('cut')))))
  const sending = useSending({ keptAs: 'cash' })(post<{ token?: string }>('cash'), {}).catch(() => {})
  noteRecordsSeen('cash')
  expect(unansweredToken('cash')).toBeDefined()
  vi.useFakeTimers()
  cut()
  await sending
  vi.runAllTimers()
  vi.useRealTimers()
  noteRecordsSeen('cash')
  expect(unansweredToken('cash')).toBeUndefined()
})
