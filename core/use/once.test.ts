// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest'
import { $storage } from '@/core/base/storage'
import { demoMall, dropPage, inPage } from '@/tests/in-page'
import { useOnce } from './once'

test.each([
  ['whose answer was lost', async () => Promise.reject('lost')],
  ['that was answered while nobody looked', async () => {}],
])('a step %s is looked for before the next one, once, also where the phone has dropped the page', async (_, step) => {
  const { buyer } = demoMall()
  $storage.setStorageSync('PERSON', buyer.id)
  const isStillDue = vi.fn(async () => false)
  const open = (isReopened: boolean) => inPage(() => useOnce(isStillDue, 'card 7'), undefined, isReopened)
  const away = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
  void open(false)(step, 3).catch(() => {})
  await new Promise((go) => setTimeout(go))
  dropPage()
  away.mockRestore()

  const take = open(true)
  const next = vi.fn(async () => {})
  expect([await take(next, 2), await take(next, 2), next.mock.calls.length]).toEqual([false, true, 1])
  expect(isStillDue.mock.calls).toEqual([[3]])
})

test('a refusal lets the next step be taken, but settles no earlier doubt', async () => {
  demoMall()
  const isStillDue = vi.fn(async () => true)
  const take = inPage(() => useOnce<number>(isStillDue))
  const refused = async () => false
  await take(refused, 1)
  await take(refused, 2)
  expect(isStillDue).not.toHaveBeenCalled()
  await take(async () => Promise.reject('lost'), 3).catch(() => {})
  await take(refused, 4)
  await take(async () => {}, 5)
  expect(isStillDue.mock.calls).toEqual([[3], [3]])
})
