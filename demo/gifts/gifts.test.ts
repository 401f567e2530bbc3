import { beforeEach, expect, test, vi } from 'vitest'
import { $api } from '@/core/backend/api'
import { routeText } from '@/core/backend/api/route'
import { timeText } from '@/core/base/time'
import type { CheckoutPreview, CheckoutReceipt } from '@/core/records/checkout'
import type { GiftGoods, GiftSummary, GiftUserOrder, GiftWish, SentGift } from '@/core/records/gift'
import { RefundType } from '@/core/records/refund'
import { account, infoOf, people, signIn } from '../account/users'
import { salesOf } from '../agents/share'
import { answers, type Session } from '../frame'
import { findVariant } from '../goods/goods'
import { newRequest } from '../orders/after-sale'
import { receive as returned } from '../orders/after-sale-pages'
import { ordersOf } from '../orders/orders'
import { gifts } from './gifts'
import './gift-pages'
import '../orders/pay-result'

const mall = { id: 'test' }
let as: (userId: number) => Session
beforeEach(() => {
  Object.assign(mall, { id: crypto.randomUUID() })
  const fresh = { ...mall }
  const sessions = new Map<number, Session>()
  as = (userId) => {
    if (!sessions.has(userId)) {
      const session = { mall: fresh, token: '', host: 'http://here' } as Session
      const { accounts } = people(session)
      if (!accounts.some(({ id }) => id === userId)) accounts.push(account(userId, `139${userId}`, `好友${userId}`))
      session.token = signIn(session, accounts.find(({ id }) => id === userId)!)
      sessions.set(userId, session)
    }
    return sessions.get(userId)!
  }
  return () => vi.useRealTimers()
})
const ask = <Reply>(userId: number, url: string, data: object) => answers.get(routeText(url))!(data, as(userId)) as Reply

const MUG = { id: 204, row: 204000 }
const RICH = 20

/** Buys some pieces for friends and answers the gift. */
function send(num: number, wish: Partial<GiftWish>, { id, row } = MUG) {
  const goods_list = [{ id, goods_attr_id: row, num, cat_id: 0 }]
  const gift = { type: 'direct_open', open_type: 1, open_time: '', open_num: 0, bless_word: '', bless_music: '', ...wish }
  const form_data = JSON.stringify({ list: [{ mch_id: 0, goods_list, goods_form: {}, gift }], send_type: 3 })
  const { total_price } = ask<CheckoutPreview>(RICH, $api.gift.order_preview, { form_data })
  const { pay_id } = ask<CheckoutReceipt>(RICH, $api.gift.order_submit, { form_data, total_price, token: 'once' })
  const { trade_no } = ask<{ trade_no: string }>(RICH, $api.payment.open, { id: pay_id })
  ask(RICH, $api.payment.pay, { id: pay_id, trade_no, pay_type: 'balance', pay_password: '123456' })
  return gifts(as(RICH))[0]!
}
const receive = (userId: number, { id, turn_no }: { id: number; turn_no: string }) => ask(userId, $api.gift.receive, { gift_id: id, turn_no })
const received = (userId: number) => ask<{ list: GiftUserOrder[] }>(userId, $api.gift.received, {}).list
const wealth = () => {
  const { balance, integral } = people(as(RICH)).accounts.find(({ id }) => id === RICH)!
  return [balance, integral, findVariant(MUG.id, MUG.row, as(RICH)).row.stock]
}
const later = (days: number) => void vi.setSystemTime(Date.now() + days * 86400_000)

test('each friend gets one share while there are some, and nobody without the link', () => {
  const gift = send(2, {})
  expect(() => receive(21, { id: gift.id, turn_no: '1' })).toThrow('链接已失效')
  expect(() => receive(RICH, gift)).toThrow('自己送出')
  for (const friend of [21, 21, 22]) receive(friend, gift)
  expect([received(21).length, received(22).length]).toEqual([1, 1])
  expect(() => receive(23, gift)).toThrow('被领完')
  expect(ask<SentGift>(RICH, $api.gift.detail, { id: gift.id }).convert_list!.list[0]!.num).toBe(2)
})

test('a gift card cannot be packed: its price would come back while the sender keeps the card', () => {
  expect(() => send(1, {}, { id: 9101, row: 9101000 })).toThrow('不能作为礼物送出')
})

test('what flowers ask is answered by the friend who gets them, with the address', () => {
  receive(1, send(1, {}, { id: 405, row: 405000 }))
  const [{ id }] = received(1) as [GiftUserOrder]
  const convert = (goods_form: object) => {
    const shop = { mch_id: 0, goods_list: [{ id: 405, goods_attr_id: 405000, num: 1, cat_id: 0 }], goods_form, gift_user_order_id: id }
    const form_data = JSON.stringify({ list: [shop], send_type: 2, address_id: 1 })
    const { total_price } = ask<CheckoutPreview>(1, $api.gift.convert_preview, { form_data })
    return ask<CheckoutReceipt>(1, $api.gift.convert_submit, { form_data, total_price })
  }
  expect(() => convert({})).toThrow('请填写收礼人')
  expect(convert({ 1: [{ key: 'text', label: '收礼人', value: '小满' }] }).pay_id).toBeGreaterThan(0)
})

test('what nobody takes goes back, and leaves the sender as rich as before', () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const before = wealth()
  send(2, {})
  later(4)
  gifts(as(RICH))
  expect(wealth()).toEqual(before)

  const half = send(2, {})
  receive(21, half)
  const [balance, , stock] = wealth()
  later(4)
  gifts(as(RICH))
  expect(wealth()[0]).toBe(balance! + half.pieces[1]!.cents)
  expect(wealth()[2]).toBe(stock! + 1)
  // The other piece also goes back, because its receiver never says where to send it.
  later(8)
  expect(received(21)[0]).toMatchObject({ status_num: 0, detail: [{ is_convert: -1 }] })
  expect(wealth()).toEqual(before)
})

test('a gift earns whoever brought its sender nothing for good while it may come back', () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const host = people(as(1)).accounts[0]!
  people(as(RICH)).accounts.find(({ id }) => id === RICH)!.invitedBy = host.id
  const { id, turn_no, pieces: [first, second] } = send(2, {})
  const told = () => salesOf(host, as(1)).flatMap((sale) => (sale.id === id ? [sale.stage, sale.worth] : []))
  expect(told()).toEqual([2, first!.cents + second!.cents])
  receive(21, { id, turn_no })
  later(4)
  gifts(as(1))
  expect(told()).toEqual([2, first!.cents])
  later(8)
  gifts(as(1))
  expect(told()).toEqual([])
})

test('a gift is thanked for once nothing of it can go back, and only for what friends have', () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const umbrella = { id: 607, row: 607000 }
  Object.assign(findVariant(umbrella.id, umbrella.row, as(RICH)).item, { give_balance: '5', give_integral: '10' })
  const had = () => {
    const { balance, integral, card } = infoOf(people(as(RICH)).accounts.find(({ id }) => id === RICH)!, as(RICH))
    return [Number(balance) * 100, Number(integral), Number(card)] as const
  }
  const [balance, integral, cards] = had()
  const gift = send(2, {}, umbrella)
  const { cents } = gift.pieces[0]!
  receive(1, gift)
  const [{ id, detail: [{ goods_id, goods_attr_id, num }] }] = received(1) as [GiftUserOrder & { detail: [GiftGoods] }]
  later(4)
  gifts(as(RICH))
  expect(had()).toEqual([balance - cents, integral, cards])
  const shop = { mch_id: 0, goods_list: [{ id: goods_id, goods_attr_id, num, cat_id: 0 }], goods_form: {}, gift_user_order_id: id }
  const form_data = JSON.stringify({ list: [shop], send_type: 0, address_id: 1 })
  const { total_price } = ask<CheckoutPreview>(1, $api.gift.convert_preview, { form_data })
  ask(1, $api.gift.convert_submit, { form_data, total_price })
  expect(had()).toEqual([balance - cents + 5_00, integral + Math.floor(cents / 100) + 10, cards + 2])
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
  const states = friends.map((friend) => ask<{ list: GiftSummary[] }>(friend, $api.gift.list, { status: 2 }).list[0]!.status)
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
  expect(ask(21, $api.gift.view, { gift_id: gift.id, status: 1 })).toMatchObject({ status: '已转赠', address_status: 0 })
  const [passed] = received(1).filter((one) => one.gift_id === gift.id)
  expect(passed).toMatchObject({ status_num: 1, sendUser: { nickname: '好友21' } })
  expect(passed!.turn_no).not.toBe(mine!.turn_no)
  const senders = [21, 1].map((friend) => ask<{ nickname: string }>(friend, $api.gift.view, { gift_id: gift.id, status: 1 }).nickname)
  expect(senders).toEqual([`好友${RICH}`, '好友21'])

  const { id, detail } = passed!
  const goods_list = detail.map(({ goods_id, goods_attr_id, num }) => ({ id: goods_id, goods_attr_id, num, cat_id: 0 }))
  const convert = (num: number, token: string) => {
    const shop = { mch_id: 0, goods_list: [{ ...goods_list[0], num }], goods_form: {}, gift_user_order_id: id }
    const form_data = JSON.stringify({ list: [shop], send_type: 0, address_id: 1 })
    return ask<CheckoutReceipt>(1, $api.gift.convert_submit, { form_data, total_price: '0.00', token })
  }
  expect(() => convert(4, 'more')).toThrow('礼物有变动')
  convert(3, 'first')
  expect(() => convert(3, 'second')).toThrow('已经填写过地址')
  expect(() => receive(22, { id: gift.id, turn_no: passed!.turn_no })).toThrow('不能转赠')
  const [order, ...others] = ordersOf(1, as(1)).filter(({ gift_user_order_id }) => gift_user_order_id === id)
  expect(others).toEqual([])
  // What arrives broken is exchanged.
  const one = newRequest({ id: 99, line_id: order!.detail[0]!.id, type: RefundType.exchange })
  order!.after_sales.push(one)
  returned({ order: order!, one }, as(1))
  expect(one.is_confirm).toBe(1)
})
