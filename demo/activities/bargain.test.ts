import { beforeEach, expect, test } from 'vitest'
import { $api } from '@/core/backend/api'
import { routeText } from '@/core/backend/api/route'
import type { BargainDetail, BargainGoods, BargainResult } from '@/core/records/bargain'
import type { CheckoutPreview, CheckoutReceipt } from '@/core/records/checkout'
import { people, signIn } from '../account/users'
import { answers, type Session } from '../frame'
import '../orders/order-pages'
import './bargain'

let session: Session
let tokens: string[]
/** Asks as one of the mall's people. */
const ask = <Reply>(who: number, url: string, data: object = {}) =>
  answers.get(routeText(url))!(data, { ...session, token: tokens[who]! }) as Reply

beforeEach(() => {
  session = { mall: { id: 'test' }, token: '', host: '' } as Session
  tokens = people(session).accounts.map((user) => signIn(session, user))
})

test('each person cuts once, down to the lowest price and no further, and only the starter buys, once', () => {
  const [starter, friend, late] = [0, 1, 2]
  const start = () => ask<{ id: number }>(starter, $api.bargain.start, { goods_id: 607, goods_attr_id: 607000 })
  const { id } = start()
  expect(start().id).toBe(id)
  const cut = (who: number) => ask<BargainResult>(who, $api.bargain.cut, { id: String(id) }).info.price
  expect(cut(starter)).toBe(cut(starter))
  cut(friend)
  const { now_price, bargain_price_per, price } = ask<{ detail: BargainDetail }>(friend, $api.bargain.activity, { id: String(id) }).detail
  expect([price, now_price, bargain_price_per]).toEqual(['59.00', '19.90', 100])
  expect(() => cut(late)).toThrow('已经砍到底价了')

  const list = [{ mch_id: 0, bargain_id: id, goods_form: {}, goods_list: [{ id: 607, num: 1, cat_id: 0, goods_attr_id: 607000 }] }]
  const form = { list, send_type: 1, address_id: 0, name: '林小满', mobile: '13800000001' }
  const preview = (who = starter) => ask<CheckoutPreview>(who, $api.bargain.order_preview, { form_data: JSON.stringify(form) })
  expect(() => preview(friend)).toThrow('只有发起人')
  expect(preview().total_price).toBe('19.90')
  const submit = () => ask<CheckoutReceipt>(starter, $api.bargain.order_submit, { form_data: JSON.stringify(form), total_price: '19.90', token: 'x' })
  submit()
  submit()
  expect(preview).toThrow('已经下过单')
  const mine = ask<{ list: { order_id: number }[] }>(starter, $api.bargain.order_list).list[0]!
  const endFor = (who: number) => ask<{ detail: BargainDetail }>(who, $api.bargain.activity, { id: String(id) }).detail.order_id
  expect([endFor(starter), endFor(friend)]).toEqual([mine.order_id, undefined])
  ask(starter, $api.order.cancel, { id: String(mine.order_id) })
  expect(preview().total_price).toBe('19.90')
})

test('three bargains can be started in a week', () => {
  for (const row of [705000, 607000, 302000]) ask(4, $api.bargain.start, { goods_id: Math.floor(row / 1000), goods_attr_id: row })
  const limitAt = (id: string) => ask<{ goods: BargainGoods }>(4, $api.bargain.detail, { id }).goods.limit?.title
  expect(limitAt('805')).toBe('本周的砍价次数已经用完')
})
