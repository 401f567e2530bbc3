// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest'
import { nextTick, reactive } from 'vue'
import { useGiftPack } from './gift-pack'
import type { GiftPackLine } from '@/core/records/gift'
import { $api } from '@/core/backend/api'
import { fetchData } from '@/core/backend/request'
import { pause } from '@/core/base/pause'
import { $storage } from '@/core/base/storage'
import { topPage } from '@/core/screens/stack'
import { $user } from '@/core/store/sign-in'
import { useUser } from '@/core/store/user'
import { people, signIn } from '@/demo/account/users'
import { createPayment } from '@/demo/account/payment'
import { demoMall, inPage } from '@/tests/in-page'
import { findOrder, forgetPaid, forgetSubmitted, isUnseen, noteOrder, useSeenOrders } from './submitted'

test('the next person on a phone is not asked about an order that was sent before the phone knew whose it is, nor once its answer comes', async () => {
  const { session } = demoMall()
  const user = inPage(useUser)
  noteOrder({ purchase: 'tea', token: 't' })
  await user.loadInfo()
  $user.loginByToken(signIn(session, people(session).accounts[1]!))
  await vi.waitFor(async () => expect(await findOrder('tea')).toBeUndefined())
  await user.loadInfo()
  noteOrder({ purchase: 'tea', token: 't', isLost: true })
  expect(await findOrder('tea')).toBeUndefined()
})

test('what another build has stored in place of the orders shuts no checkout', async () => {
  demoMall()
  inPage(() => {})
  noteOrder({ purchase: 'tea', token: 't' })
  const known = $storage.getStorageSync<object[]>('submittedOrders') as object[]
  for (const [stored, isKnown] of [[{ 5: known }, false], ['tea', false], [[null, { at: Date.now() }, ...known], true]] as const) {
    $storage.setStorageSync('submittedOrders', stored)
    expect(Boolean(await findOrder('tea'))).toBe(isKnown)
  }
})

test('a gift pack that became an order is empty once that was seen among the orders; one that was changed since stays', async () => {
  demoMall()
  const pack = inPage(useGiftPack)
  await useUser().loadInfo()
  const hold = (number: number) => pack.set([{ number, attr: { id: 101_000 } } as GiftPackLine])
  const receipt = { pay_id: 1, payment_order_union_id: 1 }
  const linesAfter = async (given?: typeof receipt, now = 2) => {
    hold(2)
    noteOrder({ purchase: pack.purchase, token: 't', receipt: given })
    hold(now)
    await forgetSubmitted()
    return pack.gift_list.length
  }
  expect([await linesAfter(receipt), await linesAfter(), await linesAfter(receipt, 3)]).toEqual([0, 1, 1])
})

test.each([
  ['goods', 'counts again once it is paid', 'tea', undefined, false],
  ['a form', 'counts all the same, since a form leads to one order', 'tea', { formId: '7' }, true],
  ['a form that an earlier build has noted', 'does so, too', '{"form_id":7}', undefined, true],
])('an order list says nothing of an order that came after it was read; %s that wait in it: the order %s', async (_, __, purchase, bought, isOne) => {
  const { session, buyer } = demoMall()
  inPage(() => {})
  const id = createPayment({ ...session, isPost: true }, { amount: 100, title: '茶', paid: () => {} })
  noteOrder({ purchase, bought, token: 't', receipt: { pay_id: id, payment_order_union_id: id } })
  const isKnown = async () => Boolean(await findOrder(purchase))
  await forgetSubmitted({ readAt: Date.now() - 1000 })
  const known = [await isKnown()]
  await forgetSubmitted()
  known.push(await isKnown())
  const { trade_no } = await fetchData({ url: $api.payment.open, method: 'post', data: { id } })
  await fetchData({ url: $api.payment.pay, method: 'post', data: { id, trade_no, pay_type: 'balance', pay_password: buyer.payPassword } })
  known.push(await isKnown())
  forgetPaid(id)
  expect([...known, await isKnown()]).toEqual([true, isOne, true, false])
})

test('an order that comes into its list above whoever has scrolled down is not seen', async () => {
  demoMall()
  const orders = reactive({ readAt: 0 })
  inPage(() => useSeenOrders(orders, () => ({})))
  noteOrder({ purchase: 'tea', token: 't', isLost: true })
  const read = async (scrollTop: number) => {
    topPage.value!.scrollTop = scrollTop
    orders.readAt = Date.now() + scrollTop
    await nextTick()
    // People scroll on at once.
    topPage.value!.scrollTop = 700
    await pause(100)
    return isUnseen('t')
  }
  expect([await read(700), await read(0)]).toEqual([true, false])
})
