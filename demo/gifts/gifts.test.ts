import { beforeEach, expect, test, vi } from 'vitest'
import { $api } from '@/core/backend/api'
import { checkoutKinds } from '@/core/backend/api/checkouts'
import { timeText } from '@/core/base/time'
import type { GiftUserOrder, GiftWish } from '@/core/records/gift'
import { SendBy } from '@/core/records/order'
import { RefundType } from '@/core/records/refund'
import type { HeldCoupon } from '../account/coupons'
import { account, infoOf, people } from '../account/users'
import { salesOf } from '../agents/share'
import { findVariant } from '../goods/goods'
import { newRequest } from '../orders/after-sale'
import { receiveReturn } from '../orders/after-sale-pages'
import { changeOrder, ordersOf } from '../orders/orders'
import { phoneOf } from '../phone-of'
import { gifts } from './gifts'
import './gift-pages'
import '../office/orders'
import '../orders/pay-result'

const RICH = 20
const FRIENDS = [21, 22, 23, 24]

let mall: { mall: { id: string } }
beforeEach(() => {
  mall = { mall: { id: 'test' } }
  people(mall).accounts.push(...[RICH, ...FRIENDS].map((id) => account(id, `139${id}`, `好友${id}`)))
  return () => vi.useRealTimers()
})
const as = (userId: number) => phoneOf(mall, userId)

const MUG = { id: 204, row: 204000 }
const UMBRELLA = { id: 607, row: 607000 }

/** Buys some pieces for friends and answers the gift. */
function send(num: number, wish: Partial<GiftWish>, { id, row } = MUG) {
  const goods_list = [{ id, goods_attr_id: row, num, cat_id: 0 }]
  const gift: GiftWish = { type: 'direct_open', open_type: 1, open_time: '', open_num: 0, bless_word: '', bless_music: '', ...wish }
  const form_data = { list: [{ mch_id: 0, goods_list, goods_form: {}, gift }], send_type: SendBy.automatic }
  const { ask, pay } = as(RICH)
  const { preview, submit } = checkoutKinds.gift
  const { total_price } = ask(preview, { form_data })
  pay(ask(submit, { form_data, total_price: String(total_price), token: 'once' }).pay_id)
  return gifts(mall)[0]!
}
const receive = (userId: number, { id, turn_no }: { id: number; turn_no: string }) => as(userId).ask($api.gift.receive, { gift_id: id, turn_no })
const received = (userId: number) => as(userId).ask($api.gift.received).list
const wealth = () => {
  const { user, session } = as(RICH)
  return [user.balance, user.integral, findVariant(MUG.id, MUG.row, session).row.stock]
}
/** The first shopper says where a share goes. */
function convert({ id, detail }: GiftUserOrder, { token, goods_form = {}, ...more }: { token?: string; goods_form?: object; num?: number } = {}) {
  const goods_list = detail.map(({ goods_id, goods_attr_id, num }) => ({ id: goods_id, goods_attr_id, num, cat_id: 0, ...more }))
  const shop = { mch_id: 0, goods_list, goods_form, gift_user_order_id: id }
  const form_data = { list: [shop], send_type: SendBy.express, address_id: 1 }
  const { ask } = as(1)
  const { preview, submit } = checkoutKinds.gift_convert
  ask(submit, { form_data, total_price: String(ask(preview, { form_data }).total_price), token })
  return ordersOf(1, mall).find((order) => order.gift_user_order_id === id)!
}
const later = (days: number) => void vi.setSystemTime(Date.now() + days * 86400_000)

test('each friend gets one share while there are some, and nobody without the link', () => {
  const gift = send(2, {})
  expect(() => receive(21, { id: gift.id, turn_no: '1' })).toThrow('链接已失效')
  expect(() => receive(RICH, gift)).toThrow('自己送出')
  for (const friend of [21, 21, 22]) receive(friend, gift)
  expect([received(21).length, received(22).length]).toEqual([1, 1])
  expect(() => receive(23, gift)).toThrow('被领完')
  expect(as(RICH).ask($api.gift.detail, { id: gift.id }).convert_list!.list[0]!.num).toBe(2)
})

test.each([
  ['a gift card, whose price would come back while the sender keeps the card', 9101],
  ['flowers, which go no further than the city', 405],
])('no gift can be made of %s', (_, id) => {
  expect(() => send(1, {}, { id, row: id * 1000 })).toThrow('不能作为礼物送出')
})

test('whom the card is for is answered by the friend who gets the book, with the address', () => {
  receive(1, send(1, {}, { id: 801, row: 801000 }))
  const [share] = received(1) as [GiftUserOrder]
  expect(() => convert(share)).toThrow('请填写收礼人')
  expect(convert(share, { goods_form: { 1: [{ key: 'text', label: '收礼人', value: '小满' }] } }).is_pay).toBe(1)
})

test('what nobody takes goes back, and leaves the sender as rich as before', () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const before = wealth()
  send(2, {})
  later(4)
  gifts(mall)
  expect(wealth()).toEqual(before)

  const half = send(2, {})
  const coupon = { is_use: true }
  half.order.coupon = coupon as HeldCoupon
  receive(21, half)
  const [balance, , stock] = wealth()
  later(4)
  gifts(mall)
  expect(wealth()[0]).toBe(balance! + half.pieces[1]!.cents)
  expect(wealth()[2]).toBe(stock! + 1)
  // The other piece also goes back, because its receiver never says where to send it.
  later(8)
  expect(received(21)[0]).toMatchObject({ status_num: 0, detail: [{ is_convert: -1 }] })
  expect([...wealth(), coupon.is_use]).toEqual([...before, false])
})

test('a gift earns whoever brought its sender nothing for good while it may come back', () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const { user: host, session } = as(1)
  as(RICH).user.invitedBy = host.id
  const { id, turn_no, pieces: [first, second] } = send(2, {})
  const told = () => salesOf(host, session).flatMap((sale) => (sale.id === id ? [sale.stage, sale.worth] : []))
  expect(told()).toEqual([2, first!.cents + second!.cents])
  receive(21, { id, turn_no })
  later(4)
  gifts(mall)
  expect(told()).toEqual([2, first!.cents])
  later(8)
  gifts(mall)
  expect(told()).toEqual([])
})

test('a gift is thanked for once nothing of it can go back, and only for what friends have', () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const { user, session } = as(RICH)
  Object.assign(findVariant(UMBRELLA.id, UMBRELLA.row, session).item, { give_balance: '5', give_integral: '10' })
  const had = () => {
    const { balance, integral, card } = infoOf(user, session)
    return [Number(balance) * 100, Number(integral), Number(card)] as const
  }
  const [balance, integral, cards] = had()
  const gift = send(2, {}, UMBRELLA)
  const { cents } = gift.pieces[0]!
  receive(1, gift)
  later(4)
  gifts(mall)
  expect(had()).toEqual([balance - cents, integral, cards])
  // Until it has left, the shop can cancel.
  const order = convert(received(1)[0]!)
  expect(had()).toEqual([balance - cents, integral, cards])
  changeOrder(order, { is_send: 1 })
  expect(had()).toEqual([balance - cents + 5_00, integral + Math.floor(cents / 100) + 10, cards + 2])
})

test('a friend whose order the shop cancels late has time for another address', () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  receive(1, send(1, {}, UMBRELLA))
  const state = () => received(1)[0]!.status
  later(6)
  const { id } = convert(received(1)[0]!)
  later(3)
  as(2).ask($api.app_admin.order_cancel, { id })
  later(6)
  expect(state()).toBe('待填写地址')
  later(2)
  expect(state()).toBe('已过期')
})

test.each<[string, Partial<GiftWish>, () => void]>([
  ['at its time', { type: 'time_open', open_time: timeText(Date.now() + 86400_000) }, () => later(2)],
  ['once enough have joined', { type: 'num_open', open_num: 3 }, () => {}],
])('a gift is drawn %s, and what is over goes back', (_, wish, wait) => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const [, , stock] = wealth()
  const gift = send(2, wish)
  const friends = [21, 22, 23]
  for (const friend of friends) receive(friend, gift)
  wait()
  expect(friends.map((friend) => received(friend).length).sort()).toEqual([0, 1, 1])
  const states = friends.map((friend) => as(friend).ask($api.gift.list, { status: 2 }).list[0]!.status)
  expect(states.sort()).toEqual(['待填写地址', '待填写地址', '未中奖'])
  expect(() => receive(24, gift)).toThrow('已经开奖')
  expect(wealth()[2]).toBe(stock! - 2)
})

test('a share is passed on by a link of its own, and sent once', () => {
  const gift = send(3, { open_type: 0 })
  receive(21, gift)
  const [mine] = received(21)
  receive(1, { id: gift.id, turn_no: mine!.turn_no })
  expect(received(21)[0]).toMatchObject({ status: '已转赠', turn_no: '' })
  expect(as(21).ask($api.gift.view, { gift_id: gift.id, status: 1 })).toMatchObject({ status: '已转赠', address_status: 0 })
  const [passed] = received(1).filter((one) => one.gift_id === gift.id)
  expect(passed).toMatchObject({ status_num: 1, sendUser: { nickname: '好友21' } })
  expect(passed!.turn_no).not.toBe(mine!.turn_no)
  const senders = [21, 1].map((friend) => as(friend).ask($api.gift.view, { gift_id: gift.id, status: 1 }).nickname)
  expect(senders).toEqual([`好友${RICH}`, '好友21'])

  expect(() => convert(passed!, { num: 4, token: 'more' })).toThrow('礼物有变动')
  const order = convert(passed!, { token: 'first' })
  expect(() => convert(passed!, { token: 'second' })).toThrow('已经填写过地址')
  expect(() => receive(22, { id: gift.id, turn_no: passed!.turn_no })).toThrow('不能转赠')
  expect(ordersOf(1, mall).filter(({ gift_user_order_id }) => gift_user_order_id === passed!.id)).toEqual([order])
  // What arrives broken is exchanged.
  const one = newRequest({ id: 99, line_id: order.detail[0]!.id, type: RefundType.exchange })
  order.after_sales.push(one)
  receiveReturn({ order, one }, as(1).session)
  expect(one.is_confirm).toBe(1)
})
