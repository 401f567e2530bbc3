import { expect, test, vi } from 'vitest'
import { post } from '@/core/backend/api/route'
import { $storage } from '@/core/base/storage'
import { useSending } from './sending'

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
  for (const by of [useSending(), useSending({ lasts: true })]) for (const _ of [1, 2]) await send(by)
  expect(tokens.map((token) => tokens.indexOf(token))).toEqual([0, 1, 2, 2])
})
