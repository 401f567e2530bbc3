// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest'
import { $api } from '@/core/backend/api'
import { fetchData } from '@/core/backend/request'
import { dialogs } from '@/core/base/dialogs'
import { $storage } from '@/core/base/storage'
import { payments } from '@/core/paying/payment'
import { topPage } from '@/core/screens/stack'
import { demoMall, inPage } from '@/tests/in-page'
import { useOrdering } from './use-ordering'

test('a deposit that was paid while the page was gone is not paid again; another number of pieces is another one', async () => {
  const { buyer } = demoMall()
  $storage.setStorageSync('PERSON', buyer.id)
  const done = vi.fn()
  const wanted = { goods_id: 503, goods_attr_id: 503000, num: 1 }
  const open = (isReopened: boolean) =>
    inPage(() => useOrdering({
      purchase: () => JSON.stringify({ plugin: 'advance', deposit: wanted }),
      url: $api.advance.deposit,
      data: () => wanted,
      isRepeatable: true,
      done,
      isToldNext: true,
    }), undefined, isReopened)
  void open(false).run()
  await expect.poll(() => payments.has(topPage.value!)).toBe(true)
  const { trade_no } = await fetchData({ url: $api.payment.open, method: 'post', data: { id: 1 } })
  await fetchData({ url: $api.payment.pay, method: 'post', data: { id: 1, trade_no, pay_type: 'balance', pay_password: '123456' } })

  const again = open(true)
  await again.run()
  expect([done.mock.calls.length, payments.has(topPage.value!)]).toEqual([1, false])
  wanted.num = 2
  void again.run()
  await expect.poll(() => payments.has(topPage.value!)).toBe(true)

  // Nobody has seen the first one in its list yet.
  wanted.num = 1
  void open(false).run()
  await expect.poll(() => dialogs.modals.length).toBe(1)
})

test('the token of what was turned away is not that of another purchase', async () => {
  const { buyer } = demoMall()
  $storage.setStorageSync('PERSON', buyer.id)
  const tokens: string[] = []
  vi.stubGlobal('fetch', async () => new Response('', { status: 429 }))
  let num = 1
  const ordering = inPage(() => useOrdering({
    purchase: () => `deposit ${num}`,
    url: $api.advance.deposit,
    data: (token) => (token && tokens.push(token), { goods_id: 503, goods_attr_id: 503000, num }),
  }))
  await ordering.run()
  num = 2
  void ordering.run()
  await expect.poll(() => new Set(tokens).size).toBe(2)
})
