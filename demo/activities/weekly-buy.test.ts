import { beforeEach, expect, test } from 'vitest'
import { $api } from '@/core/backend/api'
import { checkoutKinds } from '@/core/backend/api/checkouts'
import type { Flag, OrderSendType } from '@/core/records/order'
import { findVariant } from '../goods/goods'
import '../office/sending'
import '../orders/clerks'
import '../orders/order-pages'
import { counterCode, dueIssue, issueOf } from '../orders/issues'
import { orders } from '../orders/orders'
import { phoneOf, type Phone } from '../phone-of'
import './weekly-buy'

let shopper: Phone
let owner: Phone
let clerk: Phone
beforeEach(() => {
  const mall = { mall: { id: 'test' } }
  shopper = phoneOf(mall, 1)
  owner = phoneOf(mall, 2)
  clerk = phoneOf(mall, 5)
  shopper.user.balance = 5000_00
})

/** Buys nuts for three months from the fifteenth on. */
function buy(send_type: OrderSendType, num = 1) {
  const { session, ask, pay } = shopper
  const { preview, submit } = checkoutKinds.weekly_buy
  const list = [{ mch_id: 0, group_id: 2031, week_key: '15', goods_form: {}, goods_list: [{ id: 203, num, cat_id: 0, goods_attr_id: 203000 }] }]
  const form_data = { list, send_type, address_id: 1, name: '林小满', mobile: '13800000001' }
  const { total_price } = ask(preview, { form_data })
  pay(ask(submit, { form_data, total_price: String(total_price), token: crypto.randomUUID() }).pay_id)
  return orders(session)[0]!
}

test('each issue takes its pieces, and the money of the last one goes back alone', () => {
  const { row } = findVariant(203, 203000, shopper.session)
  const buyer = shopper.user
  const { stock } = row
  expect(() => buy(0, 30)).toThrow('库存不足')
  const order = buy(0, 2)
  order.earned = { integral: 282, balance: 0 }
  const { balance: paid, integral } = buyer
  expect([order.total_pay_price, stock - row.stock]).toEqual(['282.00', 6])
  for (const week_number of [1, 2]) owner.ask($api.app_admin.send, { id: order.id, status: 1, is_express: 0, week_number })
  shopper.ask($api.order.apply_refund, { id: order.id })
  owner.ask($api.app_admin.order_answer, { id: order.id, agrees: 1 })
  expect([buyer.balance - paid, order.total_pay_price, stock - row.stock, order.status_text]).toEqual([94_00, '188.00', 4, '待收货'])
  expect(buyer.integral - integral).toBe(-94)
  expect([order.plugin_data.discount_list![0]!.value, order.back_price]).toEqual(['94.00', 0])
  // The parcels are still on their way, whichever comes first. With the last of them the order is received.
  shopper.ask($api.weekly_buy.confirm, { id: order.id, week_number: 2 })
  expect(dueIssue(order)?.week_number).toBe(1)
  shopper.ask($api.weekly_buy.confirm, { id: order.id, week_number: 1 })
  expect(order.status_text).toBe('已收货')
})

test('issues that are put off follow at the end, and return to their day', () => {
  const { id } = buy(0)
  const dayOf = (week_number: number) => shopper.ask($api.weekly_buy.issue, { id, week_number }).detail.send_time
  const delay = (week_number: number, is_delay: Flag) => shopper.ask($api.weekly_buy.delay, { id, week_number, is_delay })
  const [first, second, third] = [1, 2, 3].map(dayOf)
  delay(3, 1)
  const later = dayOf(3)
  expect([first, second, third]).not.toContain(later)
  // The same tap again changes nothing.
  delay(3, 1)
  expect(dayOf(3)).toBe(later)
  delay(1, 1)
  expect([dayOf(1), dayOf(2)]).toEqual([later, second])
  delay(1, 0)
  delay(3, 0)
  expect([1, 2, 3].map(dayOf)).toEqual([first, second, third])
})

test('a code fetches its own issue, once', () => {
  const order = buy(1)
  const hand = (week_number: string, token: string, of = week_number) => {
    const code = counterCode(order, issueOf(order, of), clerk.session)
    clerk.ask($api.order.clerk, { id: order.id, week_number, code, clerk_remark: '', token })
  }
  expect(() => hand('3', 'a', '2')).toThrow('核销码')
  hand('2', 'a')
  hand('2', 'a')
  expect(() => hand('2', 'b')).toThrow('请勿重复交付')
  const issues = order.plugin_data.extra!.weekly_buy!.express_list!
  expect(issues.map(({ is_send, is_confirm = 0 }) => `${is_send}${is_confirm}`)).toEqual(['00', '11', '00'])
  for (const week_number of ['1', '3']) hand(week_number, week_number)
  expect(order.status_text).toBe('已收货')
})

test('a day on which nothing is delivered is refused, whoever asks', () => {
  expect(() => shopper.ask($api.weekly_buy.days, { id: 203, week_key: '99' })).toThrow('请选择配送时间')
})
