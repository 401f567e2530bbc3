import { beforeEach, expect, test } from 'vitest'
import { $api } from '@/core/backend/api'
import { SendBy } from '@/core/records/order'
import './ways'
import { findVariant } from '../goods/goods'
import { phoneOf, type Phone } from '../phone-of'
import { cancelOrder, ordersOf } from './orders'
import './order-pages'
import './pay-result'
import { giveCoupon } from '../account/coupons'
import { coupons } from '../account/data/coupons'
import { spentBy } from '../account/levels'
import { infoOf } from '../account/users'

let phone: Phone
beforeEach(() => (phone = phoneOf({ mall: { id: 'test' } }, 1)))

const shop = (mch_id: number, row: number, num = 1) => ({
  mch_id,
  goods_list: [{ id: Math.floor(row / 1000), num, cat_id: 0, goods_attr_id: row }],
  goods_form: {},
})

/** Previews an order from two shops and answers the way to submit it, as often as one likes. */
function checkOut(changes: object = {}, num = 1) {
  const form = { list: [shop(0, 101000, num), shop(1, 102000)], send_type: SendBy.express, address_id: 0 }
  const { address, total_price } = phone.ask($api.order.preview, { form_data: form })
  const form_data = { ...form, address_id: address!.id, ...changes }
  return (more: object = {}) => phone.ask($api.order.submit, { form_data, total_price: String(total_price), token: 'once', ...more })
}
const newOrders = () => ordersOf(1, phone.session).filter(({ created_at }) => Date.now() - Date.parse(created_at) < 60_000)

test('an order that is submitted again is found, unless it was cancelled', () => {
  const { row } = findVariant(101, 101000, phone.session)
  const stock = row.stock
  const submit = checkOut()
  submit()
  submit()
  const [first, second] = newOrders()
  expect([newOrders().length, row.stock]).toEqual([2, stock - 1])

  // The other order can still be paid, and the result be read.
  phone.ask($api.order.cancel, { id: first!.id })
  const { pay_id } = submit()
  phone.pay(pay_id)
  expect(phone.ask($api.order.pay_result, { payment_order_union_id: pay_id }).total_pay_price).toBe(second!.total_pay_price)
  expect(submit().pay_id).toBe(pay_id)

  const again = checkOut()
  again({ token: 'twice' })
  for (const { id } of newOrders().slice(0, 2)) phone.ask($api.order.cancel, { id })
  phone.pay(again({ token: 'twice' }).pay_id)
  expect(newOrders().map(({ status_text }) => status_text)).toEqual(['待发货', '待发货', '已取消', '已取消', '已取消', '待发货'])
})

test('cancelling a paid order leaves the buyer as rich as before', () => {
  const { user, session } = phone
  const { balance, integral } = user
  const spent = spentBy(user, session)
  const wealth = () => [user.balance, user.integral, infoOf(user, session).coupon, spentBy(user, session)]
  // 319.20 earn 319 points, 1.88 and a coupon, and count for the next level; the 53.00 for a shop's goods earn nothing.
  phone.pay(checkOut({}, 8)().pay_id)
  expect(wealth()).toEqual([balance - 372_20 + 1_88, integral + 319, 1, spent + 319_20])
  for (const order of newOrders()) cancelOrder(order, session)
  expect(wealth()).toEqual([balance, integral, 0, spent])

  // A shopper who has spent the points meanwhile owes them.
  phone.pay(checkOut({}, 8)().pay_id)
  user.integral = 0
  for (const order of newOrders()) cancelOrder(order, session)
  expect(user.integral).toBe(-319)
})

test.each([
  ['balance', -62_82, 62],
  ['huodao', 0, 0],
])('an order that is paid by %s uses up coupon and points, and gives back what it has taken once it is cancelled', (way, paid, thanks) => {
  const { user, session, ask, pay } = phone
  const { id } = giveCoupon(user.id, coupons[0]!, session)
  const wealth = () => [user.balance, user.integral, infoOf(user, session).coupon]
  const before = wealth()
  const form_data = { list: [{ ...shop(0, 101000, 2), user_coupon_id: id }], send_type: SendBy.express, address_id: 1, use_integral: 1 as const }
  const { total_price } = ask($api.order.preview, { form_data })
  pay(ask($api.order.submit, { form_data, total_price: String(total_price) }).pay_id, way)
  expect(wealth()).toEqual([50000 + paid, 860 - 698 + thanks, 0])
  for (const order of newOrders()) cancelOrder(order, session)
  expect(wealth()).toEqual(before)
})

test('nothing is bought that the shopper has not seen', () => {
  expect(() => checkOut()({ total_price: '1.00' })).toThrow('价格有变动')
  expect(() => checkOut({ address_id: 999 })()).toThrow('收货地址有变动')
  checkOut()()
  expect(() => checkOut({ use_integral: 1 })()).toThrow('已经提交过')
  expect(newOrders()).toHaveLength(2)
})

test('an order has no more pieces than the mall can write down one by one', () => {
  findVariant(101, 101000, phone.session).row.stock = 1e8
  expect(() => checkOut({}, 1e7)).toThrow('一次最多购买9999件')
})
