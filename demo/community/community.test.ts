/*
 * Plays group buying through from both sides: buyers fill carts, order and pay, captains hand
 * over, and activities succeed or fail. Most steps go through the same endpoints as the pages,
 * while stock, end times and refunds are set directly on the records to reach states that would
 * take time. All phones of a test share one mall, so what one person does is seen by the others.
 */
import { beforeEach, expect, test } from 'vitest'
import { $api } from '@/core/backend/api'
import { checkoutKinds } from '@/core/backend/api/checkouts'
import { toCents, toYuan } from '@/core/base/money'
import { CommunityStatus } from '@/core/records/community'
import { SendBy } from '@/core/records/order'
import { RefundStatus, RefundType } from '@/core/records/refund'
import { findGoods } from '../goods/goods'
import { newRequest, paidFor } from '../orders/after-sale'
import { changeOrder } from '../orders/orders'
import '../account/payment'
import { phoneOf } from '../phone-of'
import { activities, activityRecord, activityStatus, findActivity, goodsOf, ordersFor } from './activities'
import './buyer-pages'
import './captain-activities'
import { captainRules, captains } from './captains'
import './sale'

const { preview: previewOrder, submit } = checkoutKinds.community
let mall: { mall: { id: string } }
// A new object before each test, so that orders, carts and bindings of one don't reach the next.
beforeEach(() => (mall = { mall: { id: 'test' } }))

/** Orders oranges and eggs, and pays. */
function buy(userId: number, activity_id: number, middleman_id = 7) {
  // One piece each of goods 101 and 108; their variants have the ids 101000 and 108000. The
  // preview is returned because its total and its captain's door are what the first test looks at.
  const { ask, pay } = phoneOf(mall, userId)
  const goods_list = [101, 108].map((id) => ({ id, num: 1, cat_id: 0, goods_attr_id: id * 1000 }))
  const entry = { mch_id: 0, goods_list, goods_form: {}, activity_id, middleman_id, mobile: '13900000000', remark: '晚点来' }
  const form_data = { list: [entry], send_type: SendBy.pickup, name: '林小满', mobile: '13900000000' }
  const preview = ask(previewOrder, { form_data })
  pay(ask(submit, { form_data, total_price: String(preview.total_price), token: 'once' }).pay_id)
  return preview
}

test('an activity sells at its own prices until enough have bought, and goes to the captain\'s door', () => {
  const session = phoneOf(mall, 1).session
  const activity = findActivity(1, session)
  const before = activityRecord(activity, session)
  const { total_price, mch_list: [shop], contact } = buy(1, 1)
  // 85 per cent of 39.90 and 36.80, less 5.00 from 59.00 on.
  expect([total_price, shop!.store!.address, contact!.mobile]).toEqual(['60.20', expect.stringContaining('学院路 77 号'), '13900000000'])
  // One order raises condition_count by 1, its two pieces raise all_sales by 2.
  expect(activityRecord(activity, session)).toMatchObject({ condition_count: before.condition_count! + 1, all_sales: before.all_sales! + 2 })
  expect(ordersFor(activity, session)[0]).toMatchObject({ captain_id: 7, remark: '晚点来', status_text: '待成团' })
  // The buyer has a captain now; another one must not get the goods unseen.
  expect(() => buy(1, 1, 8)).toThrow('您的团长有变动')
  // With changing forbidden, binding to another approved captain is refused as well.
  captainRules(session).mayChange = false
  expect(() => phoneOf(mall, 1).ask($api.community.bind, { middleman_id: 8 })).toThrow('您已经有团长了')

  buy(2, 1)
  buy(3, 1)
  // Two more buyers complete the group. A waits_until of 0 means an order waits no longer, and
  // that now holds for all six, those from before this test included.
  expect(ordersFor(activity, session).map(({ waits_until }) => waits_until)).toEqual([0, 0, 0, 0, 0, 0])
  // Ending the activity now leaves it successful, and closes it to a fourth buyer.
  activity.until = Date.now()
  expect(activityRecord(activity, session)).toMatchObject({ activity_status: CommunityStatus.ended, is_success: 1, statusText: '拼团成功' })
  expect(() => buy(14, 1)).toThrow('本次团购已经结束')
})

test('what lies in an activity\'s cart is ordered once, on whatever phone', () => {
  const { ask } = phoneOf(mall, 1)
  const cart = ask($api.community.cart_add, { activity_id: 1, middleman_id: 7, goods_id: 101, attr: 101000, num: 2 })!
  const goods_list = [{ id: 101, num: 2, cat_id: 0, cart_id: cart.list[0]!.id, goods_attr_id: 101000 }]
  const list = [{ mch_id: 0, goods_list, goods_form: {}, activity_id: 1, middleman_id: 7 }]
  const form_data = { list, send_type: SendBy.pickup, name: '林小满', mobile: '13900000000' }
  // A function because it is asked twice: first for the total to submit, then after the order,
  // when the cart line is gone and it must throw.
  const preview = () => ask(previewOrder, { form_data })
  ask(submit, { form_data, total_price: String(preview().total_price), token: 'here' })
  expect(preview).toThrow('可能已经下单')
})

test('a captain hands over what is still paid for, in part or whole, and nothing else', () => {
  const { session } = phoneOf(mall, 1)
  buy(1, 1)
  const order = ordersFor(findActivity(1, session), session)[0]!
  // The order no longer waits for a group and has been sent, so it shows up in the captain's list.
  changeOrder(order, { waits_until: 0, is_send: 1 })
  const [oranges, eggs] = paidFor(order).map(toYuan)
  // Records an agreed and paid refund of money for one line of the order, then returns the order
  // as captain 7 sees it.
  const payBack = (at: number, reality_refund_price: string) => {
    const money = { type: RefundType.money, status: RefundStatus.agreed, is_refund: 1, reality_refund_price } as const
    order.after_sales.push(newRequest({ id: at, line_id: order.detail[at]!.id, ...money }))
    return phoneOf(mall, 7).ask($api.community.clerk_list, { mobile: '13900000000' }).list[0]
  }
  // The oranges are paid back in full and count as gone, so one piece and the price of the eggs
  // remain.
  expect(payBack(0, oranges!)).toMatchObject({ num: 1, total_price: eggs, detail: [{ is_gone: 1 }, { is_gone: 0 }] })
  // Only 1.00 of the eggs' price goes back: they are still handed over, at 100 cents less.
  expect(payBack(1, '1.00')).toMatchObject({ num: 1, total_price: toYuan(toCents(eggs) - 100) })
  // Goods that were sent back are not handed over again, whatever was paid for them.
  Object.assign(order.after_sales[1]!, { type: RefundType.return, is_confirm: 1 })
  // With the eggs returned and the oranges refunded nothing is left to hand over, so confirming
  // fails.
  expect(() => phoneOf(mall, 7).ask($api.community.order_confirm, { id: order.id })).toThrow('订单状态已变化')
})

test('what too few have bought is paid back', () => {
  const { session, user } = phoneOf(mall, 1)
  const activity = findActivity(1, session)
  const { balance } = user
  buy(1, 1)
  const { condition_count } = activityRecord(activity, session)
  activity.until = Date.now()
  const [order] = ordersFor(activity, session)
  // Lets the order's waiting time run out together with the activity.
  order!.waits_until = activity.until
  // Called for its effect: reading the orders again is what cancels the overdue one and pays it
  // back.
  ordersFor(activity, session)
  expect([order!.cancel_status, user.balance]).toEqual([1, balance])
  // The cancelled order still counts towards condition_count, which stays as it was after the
  // purchase.
  expect(activityRecord(activity, session)).toMatchObject({ is_success: 0, condition_count })
})

test('a cart keeps what others have bought meanwhile until there is less of it, and lets go of what is gone', () => {
  const { ask, session } = phoneOf(mall, 1)
  const of = { activity_id: 1, middleman_id: 7 }
  const { list: [line] } = ask($api.community.cart_add, { ...of, goods_id: 101, attr: 101_000, num: 3 })!
  // Leaves 2 in stock while 3 lie in the cart. The line keeps its 3, adding one more fails, and
  // setting it to 2 works.
  findGoods(101, session).attr[0]!.stock = 2
  expect(ask($api.community.cart, of)).toMatchObject({ list: [{ num: 3, stock: 2, is_exist: 1 }] })
  expect(() => ask($api.community.cart_add, { ...of, goods_id: 101, attr: 101_000, num: 1 })).toThrow('购物车里已经有这件商品了')
  expect(ask($api.community.cart_edit, { ...of, id: line!.id, num: 2 })!.list).toMatchObject([{ num: 2 }])
  // Captain 7 stops offering the oranges: the line stays in the cart as no longer sold, and can
  // still be removed.
  findActivity(1, session).switchedOff.push({ captain_id: 7, goods_id: 101 })
  expect(ask($api.community.cart, of).list).toMatchObject([{ is_exist: 0 }])
  expect(ask($api.community.cart_edit, { ...of, id: line!.id, num: 0 })!.list).toEqual([])
})

test('a captain whose place was only typed is no distance away, and stands behind those whose is known', () => {
  const { ask, session } = phoneOf(mall, 1)
  // Zeros stand for a place that isn't known. wayTo then returns nothing, so captain 7 has an
  // empty space and comes last.
  Object.assign(captains(session).get(7)!, { latitude: 0, longitude: 0 })
  const { list } = ask($api.community.captains, { page: 1, latitude: 30.28, longitude: 120.12 })
  expect(list.map(({ id, space }) => [id, space !== ''])).toEqual([[8, true], [6, true], [7, false]])
})

test('whatever an activity offers can be ordered together', () => {
  const { ask, session } = phoneOf(mall, 1)
  for (const activity of activities(session).filter((one) => activityStatus(one) === 1)) {
    // Takes every item that may be bought and is in stock, each in its smallest permitted number
    // and in the first variant that has that many.
    const goods_list = goodsOf(activity, 7, session)
      .filter(({ buy_goods_auth, goods_num }) => buy_goods_auth && goods_num)
      .map(({ id, min_number, attr }) => ({ id, num: min_number, cat_id: 0, goods_attr_id: attr.find(({ stock }) => stock >= min_number)!.id }))
    const list = [{ mch_id: 0, goods_list, goods_form: {}, activity_id: activity.id, middleman_id: 7 }]
    const { mch_list } = ask(previewOrder, { form_data: { list, send_type: SendBy.pickup } })
    // Nothing may be dropped or split off: the first shop's part has to hold every item.
    expect(mch_list[0]!.goods_list).toHaveLength(goods_list.length)
  }
})
