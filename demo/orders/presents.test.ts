import { expect, test } from 'vitest'
import { $api } from '@/core/backend/api'
import { toCents } from '@/core/base/money'
import { PayBy } from '@/core/records/order'
import { spentBy } from '../account/levels'
import { infoOf } from '../account/users'
import { phoneOf } from '../phone-of'
import { freeDraws } from '../account/chances'
import { addOrder, cancelOrder, changeOrder, ordersOf, receiptOf, type BookedOrder } from './orders'
import './pay-result'
import { takeBack } from './presents'

test.each([
  // Two cards, a coupon, 50 points and one for each yuan that it cost, and 500 cents.
  ['what their page promises', '59.00', [2, 1, 50 + 59, 500 - 5900]],
  ['no more than was paid for them', '0.40', [2, 1, 0, 39 - 40]],
])('bought goods bring %s, until the order is cancelled', (_, price, brought) => {
  const { user, session, ask, pay } = phoneOf({ mall: { id: 'test' } }, 1)
  const had = () => {
    const { card, coupon, integral, balance } = infoOf(user, session)
    return [card, coupon, integral, toCents(balance)].map(Number)
  }
  const before = had()

  const detail = [{ goods_info: { name: '', total_price: price } }] as never
  const taken = [{ goods_id: 607, row_id: 607000, num: 1 }]
  const sums = { total_pay_price: price, total_goods_original_price: 1, total_goods_price: 1, goods_num: 1 }
  const order = addOrder(session, { user_id: 1, detail, taken, ...sums })
  const { pay_id } = receiptOf([order], session)
  pay(pay_id)
  expect(had().map((now, at) => now - before[at]!)).toEqual(brought)
  expect(ask($api.order.pay_result, { payment_order_union_id: pay_id }).card_list).toHaveLength(2)
  cancelOrder(order, session)
  expect(had()).toEqual(before)
})

test.each<[string, Partial<BookedOrder>, Partial<BookedOrder>]>([
  ['a place in a group', { is_pay: 1, waits_until: Infinity }, { waits_until: 0 }],
  ['a gift that nobody has', { is_pay: 1, mayReturn: () => true }, { mayReturn: () => false }],
])('%s brings nothing before its money is final, and then what is paid by then', (_, ordered, done) => {
  const { user, session } = phoneOf({ mall: { id: 'test' } }, 1)
  const had = () => {
    const { integral, balance, coupon } = infoOf(user, session)
    return [integral, balance, coupon]
  }
  const before = had()
  const sums = { goods_num: 1, total_pay_price: '4899.00', total_goods_original_price: 1, total_goods_price: 1 }
  const order = addOrder(session, { user_id: 1, detail: [{ goods_info: { name: '' } }] as never, ...sums, ...ordered })
  expect(had()).toEqual(before)
  changeOrder(order, { total_pay_price: '150.00', ...done })
  expect(had()).toEqual([Number(before[0]) + 150, before[1], Number(before[2]) + 1])
})

test.each([
  ['all but a cent', 1, [0, 0, 0, 0]],
  ['the larger half', 150_00, [150, 0, 1, 0]],
  ['a small part', 350_00, [350, 1_88, 1, 1]],
])('whoever gets %s of a large order back keeps the thanks for the rest alone', (_, kept, thanks) => {
  const { user, session } = phoneOf({ mall: { id: 'test' } }, 1)
  const had = () => [user.integral, user.balance, Number(infoOf(user, session).coupon), freeDraws(user.id, 'pond', session).length]
  const before = had()
  const sums = { goods_num: 1, total_pay_price: '400.00', total_goods_original_price: 1, total_goods_price: 1 }
  const order = addOrder(session, { user_id: 1, detail: [{ goods_info: { name: '' } }] as never, ...sums, is_pay: 1 })
  ordersOf(user.id, session)
  takeBack(order, { lines: [], kept, why: '' }, session)
  expect(had().map((now, at) => now - before[at]!)).toEqual(thanks)
})

const umbrellas = [{ goods_id: 607, row_id: 607000, num: 8 }]
test.each<[string, Partial<BookedOrder>]>([
  ['a gift card, because what its balance buys is', { taken: [{ goods_id: 9103, row_id: 9103000, num: 8 }] }],
  ['what is paid on delivery, because nobody but the buyer says that it was', { taken: umbrellas, pay_type: PayBy.onDelivery, is_send: 1, is_confirm: 1 }],
])('nobody is thanked for %s', (_, bought) => {
  const { user, session } = phoneOf({ mall: { id: 'test' } }, 1)
  const had = () => [user.integral, user.balance, spentBy(user, session)]
  const before = had()
  const sums = { goods_num: 8, total_pay_price: '472.00', total_goods_original_price: 1, total_goods_price: 1 }
  addOrder(session, { user_id: 1, detail: [{ goods_info: { name: '' } }] as never, ...sums, ...bought, is_pay: 1 })
  ordersOf(user.id, session)
  expect(had()).toEqual(before)
})
