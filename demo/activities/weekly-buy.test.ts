import { beforeEach, expect, test } from 'vitest'
import { $api } from '@/core/backend/api'
import { routeText } from '@/core/backend/api/route'
import type { CheckoutPreview, CheckoutReceipt } from '@/core/records/checkout'
import type { PeriodRecord } from '@/core/records/weekly-buy'
import { people, signIn } from '../account/users'
import { answers, type Session } from '../frame'
import { findVariant } from '../goods/goods'
import '../office/sending'
import '../orders/clerks'
import '../orders/order-pages'
import { counterCode, dueIssue, issueOf } from '../orders/issues'
import { orders } from '../orders/orders'
import './weekly-buy'

let session: Session
let tokens: string[]
const ask = <Reply>(who: number, url: string, data: object = {}) =>
  answers.get(routeText(url))!(data, { ...session, token: tokens[who]! }) as Reply
const [SHOPPER, OWNER, , CLERK] = [0, 1, 2, 3]

beforeEach(() => {
  session = { mall: { id: crypto.randomUUID() }, token: '', host: '' } as Session
  const { accounts } = people(session)
  tokens = ['13800000001', '13800000002', '13800000003', '13800000004'].map((mobile) => signIn(session, accounts.find((one) => one.mobile === mobile)!))
  accounts[0]!.balance = 5000_00
})

/** Buys nuts for three months from the fifteenth on. */
function buy(send_type: number, num = 1) {
  const list = [{ mch_id: 0, group_id: 2031, week_key: '15', goods_form: {}, goods_list: [{ id: 203, num, cat_id: 0, goods_attr_id: 203000 }] }]
  const form_data = JSON.stringify({ list, send_type, address_id: 1, name: '林小满', mobile: '13800000001' })
  const { total_price } = ask<CheckoutPreview>(SHOPPER, $api.weekly_buy.order_preview, { form_data })
  const { pay_id } = ask<CheckoutReceipt>(SHOPPER, $api.weekly_buy.order_submit, { form_data, total_price, token: crypto.randomUUID() })
  const { trade_no } = ask<{ trade_no: string }>(SHOPPER, $api.payment.open, { id: String(pay_id) })
  ask(SHOPPER, $api.payment.pay, { id: String(pay_id), trade_no, pay_type: 'balance', pay_password: '123456' })
  return orders(session)[0]!
}

test('each issue takes its pieces, and the money of the last one goes back alone', () => {
  const { row } = findVariant(203, 203000, session)
  const buyer = people(session).accounts[0]!
  const { stock } = row
  expect(() => buy(0, 30)).toThrow('库存不足')
  const order = buy(0, 2)
  order.earned = { integral: 282, balance: 0 }
  const { balance: paid, integral } = buyer
  expect([order.total_pay_price, stock - row.stock]).toEqual(['282.00', 6])
  for (const week_number of ['1', '2']) {
    ask(OWNER, $api.app_admin.send, { id: String(order.id), status: '1', is_express: '0', week_number })
  }
  ask(SHOPPER, $api.order.apply_refund, { id: String(order.id) })
  ask(OWNER, $api.app_admin.order_answer, { id: String(order.id), agrees: '1' })
  expect([buyer.balance - paid, order.total_pay_price, stock - row.stock, order.status_text]).toEqual([94_00, '188.00', 4, '待收货'])
  expect(buyer.integral - integral).toBe(-94)
  expect([order.plugin_data.discount_list![0]!.value, order.back_price]).toEqual(['94.00', 0])
  // The parcels are still on their way, whichever comes first. With the last of them the order is received.
  ask(SHOPPER, $api.weekly_buy.confirm, { id: String(order.id), week_number: '2' })
  expect(dueIssue(order)?.week_number).toBe(1)
  ask(SHOPPER, $api.weekly_buy.confirm, { id: String(order.id), week_number: '1' })
  expect(order.status_text).toBe('已收货')
})

test('issues that are put off follow at the end, and return to their day', () => {
  const id = String(buy(0).id)
  const dayOf = (week_number: number) => ask<PeriodRecord>(SHOPPER, $api.weekly_buy.issue, { id, week_number: String(week_number) }).detail.send_time
  const delay = (week_number: number, is_delay: number) =>
    ask(SHOPPER, $api.weekly_buy.delay, { id, week_number: String(week_number), is_delay: String(is_delay) })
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
    const code = counterCode(order, issueOf(order, of), session)
    ask(CLERK, $api.order.clerk, { id: String(order.id), week_number, code, clerk_remark: '', token })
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
  expect(() => ask(SHOPPER, $api.weekly_buy.days, { id: '203', week_key: '99' })).toThrow('请选择配送时间')
})
