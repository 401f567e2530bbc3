/*
 * Plays the demo's back end through its routes, as a guest, a shopper, the owner and a merchant,
 * and checks who may do what, in which order, and where the money goes. Each test builds its own
 * mall, sends requests through ask, and then looks at the answer, the stored order or the
 * shopper's balance. The imports without names are needed for what loading them does: they
 * register routes. The order and request ids belong to the demo's starting data, so changing that
 * data can break these tests.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { SendBy } from '@/core/records/order'
import { RefundStatus, RefundType } from '@/core/records/refund'
import { people, signIn } from '../account/users'
import { answers, Refusal, type Session } from '../frame'
import '../community/activities'
import '../orders/order-pages'
import { newRequest } from '../orders/after-sale'
import { changeOrder, orders } from '../orders/orders'
import './sending'
import './shop-money'

// Runs after a failed test too, so a shifted clock can't leak into the next one.
afterEach(() => void vi.useRealTimers())

/** A mall with its owner, a shopper and the merchant of shop 1. */
function mall() {
  // A new id gives each test untouched records. Order 1024, for example, ends one test at 105.00
  // and is expected at 135.90 when another begins.
  const at = { mall: { id: crypto.randomUUID() } } as Session
  const [shopper, owner] = people(at).accounts
  const as = (user: typeof shopper) => ({ ...at, token: signIn(at, user!) })
  // The merchant signs in through the login route and gets a token of a separate kind, kept in
  // merchantToken. The shopper and the owner are signed in directly.
  const { token } = answers.get('mch/login')!({ username: '13800000003', password: 'demo1234' }, at) as { token: string }
  const who = { guest: at, shopper: as(shopper), owner: as(owner), merchant: { ...at, merchantToken: token } }
  // Turns a refusal into text, code first, so that a test can compare it in one go. Any other
  // error is thrown on and fails the test. A route that returns nothing gives undefined, which the
  // tests below read as success.
  const ask = (person: keyof typeof who, route: string, data: object = {}) => {
    try {
      return answers.get(route)!(data, who[person]) as any
    } catch (error) {
      if (!(error instanceof Refusal)) throw error
      return `${error.code} ${error.message}`
    }
  }
  // Hands out the stored order itself, not a copy: later changes show in it, and tests can write
  // to it to set up a state.
  const orderOf = (id: number) => orders(at).find((order) => order.id === id)!
  // In cents, unlike the prices of orders, which are text in yuan. Hence the factor 100 wherever
  // the two are compared.
  const balance = () => shopper!.balance
  return { ask, orderOf, balance }
}

/**
 * Sent as text, the way a form sends them. The three orders belong to the mall, to the merchant's
 * own shop and to another shop.
 */
const MALLS = '1020'
const OWN = '510'
const OTHER_SHOPS = '501'
const CHANGED = '1 订单状态已变化，请核对'

// Someone who may use a route but names another shop's order hears that it doesn't exist. That
// gives the same answer as a wrong number and doesn't reveal the order.
test.each([
  ['guest', 'app_admin/order-detail', MALLS, '-1 请先登录'],
  ['shopper', 'app_admin/order-detail', MALLS, '1 只有商城管理员可以使用后台'],
  ['shopper', 'mch/order-detail', OWN, '-3 请先登录商家账号'],
  ['merchant', 'app_admin/order-cancel', MALLS, '-1 请先登录'],
  ['merchant', 'mch/order-detail', OTHER_SHOPS, '1 订单不存在'],
  ['merchant', 'mch/order-cancel', MALLS, '1 订单不存在'],
  ['owner', 'app_admin/order-detail', OWN, '1 订单不存在'],
] as const)('%s asks %s for order %s: %s', (person, route, id, answer) => {
  // The mch_id of 2 is sent along in each case to show that it opens nothing: the merchant is
  // still refused order 501.
  expect(mall().ask(person, route, { id, mch_id: '2' })).toBe(answer)
})

test('a price change adds up, and ends the payment of the old sum', () => {
  const { ask, orderOf, balance } = mall()
  // The payment is opened before the price changes, so that there is an old sum for the buyer to
  // try and pay.
  const { pay_id } = ask('shopper', 'order/pay-data', { id: '1024' })
  const { trade_no } = ask('shopper', 'payment/open', { id: pay_id })
  // Below zero, more than two decimals, and no number at all.
  for (const price of ['-5', '1.234', 'abc']) expect(ask('owner', 'app_admin/order-price', { id: '1024', price, express_price: '0' })).toBe('1 请输入正确的金额')
  ask('owner', 'app_admin/order-price', { id: '1024', price: '140.1', express_price: '5' })
  // The second change starts from the first price, not from 140.1: 135.90 less 100 gives the 35.90
  // of back_price, where 140.1 would have given 40.10. The total is 100 plus 5 for delivery.
  ask('owner', 'app_admin/order-price', { id: '1024', price: '100', express_price: '5' })
  expect(orderOf(1024)).toMatchObject({ total_pay_price: '105.00', express_price: '5.00', back_price: '35.90' })
  const before = balance()
  // Password and means of payment are filled in, so the refusal is about the changed price and not
  // about a missing field.
  const old = { id: pay_id, trade_no, pay_type: 'balance', pay_password: '123456' }
  expect(ask('shopper', 'payment/pay', old)).toBe('1 商家修改了订单价格，请到我的订单里重新付款')
  expect(balance()).toBe(before)
})

test('no parcel leaves for an address that was changed after the form showed it', () => {
  const { ask, orderOf } = mall()
  const one = { id: OWN, status: '1' }
  const { name, mobile, address } = ask('merchant', 'mch/send-data', one).order
  // The parcel carries the receiver as the form showed it, which lets the server notice a change
  // made in between.
  const parcel = { ...one, is_express: '1', express: '拾光速运', express_no: 'SG2600500003', seen: JSON.stringify({ name, mobile, address }) }
  // The receiver's present data fill the form; id and detail come after them so that they win.
  ask('merchant', 'mch/change-address', { ...ask('merchant', 'mch/receiver', one), id: OWN, detail: '新街 8 号' })
  expect(ask('merchant', 'mch/send', parcel)).toContain('收货信息刚刚被修改过')
  // Here seen holds the address alone, and the parcel leaves: fields that seen doesn't name are
  // not held against the sender.
  ask('merchant', 'mch/send', { ...parcel, seen: JSON.stringify({ address: orderOf(510).address }) })
  expect(orderOf(510).is_send).toBe(1)
})

test('each step is taken once and in its order', () => {
  const { ask, orderOf, balance } = mall()
  const parcel = { id: MALLS, status: '1', is_express: '1', express: '拾光速运', express_no: 'SG2600500001' }
  // The order has two lines, sent below in two parcels. This leaves it half sent in between, which
  // is the state that the next refusals are about.
  const [first, second] = orderOf(1020).detail.map(({ id }) => id)
  expect(ask('owner', 'app_admin/order-price', { id: MALLS, price: '1', express_price: '0' })).toBe(CHANGED)
  ask('owner', 'app_admin/send', { ...parcel, detail_ids: `[${first}]` })
  expect(ask('owner', 'app_admin/send', { ...parcel, detail_ids: `[${first}]` })).toBe('1 有商品已经发出，请核对')
  // One line has left, so the order as a whole can no longer be cancelled.
  expect(ask('owner', 'app_admin/order-cancel', { id: MALLS })).toBe(CHANGED)
  ask('owner', 'app_admin/send', { ...parcel, detail_ids: `[${second}]`, express_no: 'SG2600500002' })
  expect(orderOf(1020)).toMatchObject({ is_send: 1, detailExpress: [{ express_no: 'SG2600500001' }, { express_no: 'SG2600500002' }] })

  // Sending one issue of a periodic purchase a second time must not send the next one.
  const issue = { ...parcel, id: '1011', week_number: '2' }
  ask('owner', 'app_admin/send', issue)
  expect(ask('owner', 'app_admin/send', issue)).toBe(CHANGED)
  expect(orderOf(1011).plugin_data.extra!.weekly_buy!.express_list!.map(({ is_send }) => is_send)).toEqual([1, 1, 0, 0])

  // Issues that have left are not paid back: the order can't be cancelled, and ending it early pays only the others back.
  expect(ask('shopper', 'order/apply-refund', { id: '1011' })).toBe(CHANGED)
  const paid = Number(orderOf(1011).total_pay_price) * 100
  const had = balance()
  ask('owner', 'app_admin/order-stop', { id: '1011' })
  // What the order still costs and what came back to the balance must add up to the sum first
  // paid. If 40.00 of 100.00 came back, the order would have to read 60.00.
  expect(Math.round(Number(orderOf(1011).total_pay_price) * 100) + balance() - had).toBe(paid)

  const before = balance()
  ask('owner', 'app_admin/order-answer', { id: '1013', agrees: '1' })
  expect(ask('owner', 'app_admin/order-answer', { id: '1013', agrees: '1' })).toBe(CHANGED)
  // Agreed to twice, paid back once: the balance has grown by one total, not two.
  expect(balance() - before).toBe(Number(orderOf(1013).total_pay_price) * 100)
})

test('a decision that rests on an older picture of a record is refused with the news, and changes nothing', () => {
  const { ask, orderOf } = mall()
  // Both answers below send this same picture. It is true for the first, which moves the request
  // on, and out of date for the second.
  const waiting = { id: '7', seen: '{"status":1}' }
  expect(ask('owner', 'app_admin/refund-answer', { ...waiting, code: '1', address_id: '4' })).toBeUndefined()
  expect(ask('owner', 'app_admin/refund-answer', { ...waiting, code: '0', reason: '不同意' })).toBe('1 没有生效：售后刚刚变为待寄回商品')

  // Stays as it is through all the calls below, although the price is 99.00 after the first one.
  const unpaid = { id: '1024', seen: '{"is_pay":0,"total_pay_price":"135.90"}' }
  // The answer to the first call got lost. The second finds the price that it wants, and that is no news.
  for (const _ of [1, 2]) expect(ask('owner', 'app_admin/order-price', { ...unpaid, price: '99', express_price: '0' })).toBeUndefined()
  // The picture is as old as in the repeated call above, but now the wanted price differs from the
  // stored one. So the owner is told the present state instead of overwriting it.
  expect(ask('owner', 'app_admin/order-price', { ...unpaid, price: '135.9', express_price: '0' })).toBe('1 没有生效：订单刚刚变为待付款，￥99.00')
  expect(ask('owner', 'app_admin/order-cancel', unpaid)).toContain('￥99.00')
  expect(orderOf(1024)).toMatchObject({ total_pay_price: '99.00', cancel_status: 0 })
})

test('a buyer reads why an order is not cancelled, until the next time of asking', () => {
  const { ask, orderOf } = mall()
  // A reason of blanks counts as none.
  expect(ask('owner', 'app_admin/order-answer', { id: '1013', agrees: '0', reason: ' ' })).toBe('1 请输入拒绝理由')
  ask('owner', 'app_admin/order-answer', { id: '1013', agrees: '0', reason: '已经装箱' })
  expect(ask('shopper', 'order/detail', { id: '1013' }).detail.cancel_data.answer).toEqual({ agrees: 0, reason: '已经装箱' })
  // Asking again puts the order back to waiting and removes the old refusal, which would otherwise
  // be shown beside the new request.
  ask('shopper', 'order/apply-refund', { id: '1013' })
  expect(orderOf(1013)).toMatchObject({ cancel_status: 2, cancel_data: undefined })
})

test.each([
  ['of a pot that somebody wanted to fetch', 1021, 1],
  ['of milk that riders bring', 511, 0],
  ['of a night at the camp', 1012, 0],
  ['of a neighbour', 710, 0],
])('whether an order %s can go by express', (_, id, can) => {
  // Whether the address can be edited stands for whether a parcel is possible. If the owner were
  // refused an order, the answer would be text without action_status, and the test would fail
  // instead of passing as 0.
  expect(mall().ask('owner', 'app_admin/order-detail', { id: String(id) }).action_status.is_edit_address).toBe(can)
})

test('an issue that is fetched at the counter does not take the next one with it', () => {
  const { ask, orderOf } = mall()
  // Written straight into the stored order, which turns the periodic purchase used above into one
  // that is fetched at the counter.
  orderOf(1011).send_type = SendBy.pickup
  const issue = { id: '1011', clerk_id: '5', week_number: '2' }
  expect(ask('owner', 'app_admin/clerk-order', issue)).toBeUndefined()
  expect(ask('owner', 'app_admin/clerk-order', issue)).toBe(CHANGED)
  expect(orderOf(1011).plugin_data.extra!.weekly_buy!.express_list!.map(({ is_send }) => is_send)).toEqual([1, 1, 0, 0])
})

test('cash on delivery is the shop\'s own: the mall passes on none of it, thanks nobody for it, and pays none of it back', () => {
  const { ask, orderOf, balance } = mall()
  const money = () => ['account_money', 'not_close_money', 'close_money'].map((name) => Number(ask('merchant', 'mch/account')[name]))
  const points = () => ask('shopper', 'user/user_info').integral
  // Five numbers in a fixed order: three of the merchant's account, the shopper's balance and the
  // points. The same five are read again after the refund and must be unchanged.
  const before = [...money(), balance(), points()]
  const order = orderOf(508)
  // Puts the order into its finished state directly, without going through sending and receiving.
  changeOrder(order, { is_send: 1, is_confirm: 1, is_pay: 1, earned: undefined })
  // The request is added already agreed to, so paying is the next step. Its id of 99 is what the
  // routes find it by.
  order.after_sales.push(newRequest({ id: 99, line_id: order.detail[0]!.id, type: RefundType.money, status: RefundStatus.agreed, is_send: 1, is_confirm: 1, refund_price: '20.00' }))
  expect(ask('merchant', 'mch/refund-detail', { id: '99' }).detail.status_text).toBe('待退款')
  expect(ask('merchant', 'mch/refund-pay', { id: '99', price: '20' })).toBeUndefined()
  expect([...money(), balance(), points()]).toEqual(before)
  expect(ask('merchant', 'mch/refund-detail', { id: '99' }).detail).toMatchObject({ is_refund: 1, hint_text: '￥20.00 由商家退还现金' })
})

test('who has posted the goods may ask again for a week where the shop then takes back its consent', () => {
  // Only the date is faked; real timers keep running.
  vi.useFakeTimers({ toFake: ['Date'] })
  const { ask, orderOf } = mall()
  const order = orderOf(504)
  const look = () => {
    // The answer itself is not used. The request comes first because the values below are read
    // from the stored order as it stands once the request has been handled.
    ask('merchant', 'mch/order-detail', { id: '504' })
    const { is_show_apply_refund, refund } = order.detail[0]!
    return [order.is_sale, is_show_apply_refund, refund?.status_text]
  }
  // Each call adds to the time already shifted. The refusal falls on day 20 and opens a week until
  // day 27: day 26 still allows asking again, day 28 no longer does.
  const later = (days: number) => void vi.setSystemTime(Date.now() + days * 86400_000)
  // The order's own week is over by then.
  later(20)
  expect(look()).toEqual([0, 0, '待商家收货'])
  ask('merchant', 'mch/refund-answer', { id: String(order.after_sales[0]!.id), code: '0', reason: '没有收到' })
  later(6)
  expect(look()).toEqual([0, 1, '商家已拒绝'])
  later(2)
  expect(look()).toEqual([1, 0, '商家已拒绝'])
})

test('a request is agreed to by its kind, and its money is paid once and never above what was asked', () => {
  const { ask, orderOf, balance } = mall()
  const one = { id: '8' }
  // Code 1 is refused for this request, and code 3 below is accepted. In between, paying is
  // refused too, since nobody has agreed yet.
  expect(ask('owner', 'app_admin/refund-answer', { ...one, code: '1', address_id: '4' })).toBe('1 请按售后类型处理')
  expect(ask('owner', 'app_admin/refund-pay', { ...one, price: '89' })).toBe('1 售后状态已变化，请核对')
  ask('owner', 'app_admin/refund-answer', { ...one, code: '3' })
  // The limits on both sides: one cent above the 89.00 asked for, and nothing at all.
  for (const [price, answer] of [['89.01', '退款金额不能超过￥89.00'], ['0', '退款金额要大于0']]) {
    expect(ask('owner', 'app_admin/refund-pay', { ...one, price })).toBe(`1 ${answer}`)
  }
  const before = balance()
  ask('owner', 'app_admin/refund-pay', { ...one, price: '80' })
  // 9 would still fit within the 89, but a single payment closes the request, even one below the
  // sum asked for.
  expect(ask('owner', 'app_admin/refund-pay', { ...one, price: '9' })).toBe('1 售后状态已变化，请核对')
  expect(balance() - before).toBe(80_00)

  // Who has the goods back can't keep the money as well.
  const returned = { id: String(orderOf(504).after_sales[0]!.id) }
  ask('merchant', 'mch/refund-receive', returned)
  expect(ask('merchant', 'mch/refund-answer', { ...returned, code: '0', reason: '没有收到' })).toBe('1 已经收到退回的商品，不能取消售后')
})
