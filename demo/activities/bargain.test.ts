import { expect, test } from 'vitest'
import { $api } from '@/core/backend/api'
import { checkoutKinds } from '@/core/backend/api/checkouts'
import { SendBy } from '@/core/records/order'
import '../orders/order-pages'
import { phoneOf, type Phone } from '../phone-of'
import './bargain'

test('each person cuts once, down to the lowest price and no further, and only the starter buys, once', () => {
  const starter = phoneOf({ mall: { id: 'test' } }, 1)
  const friend = phoneOf(starter.session, 2)
  const late = phoneOf(starter.session, 3)
  const start = () => starter.ask($api.bargain.start, { goods_id: 607, goods_attr_id: 607000 })!.id!
  const id = start()
  expect(start()).toBe(id)
  const cut = ({ ask }: Phone) => ask($api.bargain.cut, { id })!.info.price
  expect(cut(starter)).toBe(cut(starter))
  cut(friend)
  const { now_price, bargain_price_per, price } = friend.ask($api.bargain.activity, { id }).detail
  expect([price, now_price, bargain_price_per]).toEqual(['59.00', '19.90', 100])
  expect(() => cut(late)).toThrow('已经砍到底价了')

  const list = [{ mch_id: 0, bargain_id: id, goods_form: {}, goods_list: [{ id: 607, num: 1, cat_id: 0, goods_attr_id: 607000 }] }]
  const form_data = { list, send_type: SendBy.pickup, address_id: 0, name: '林小满', mobile: '13800000001' }
  const preview = ({ ask } = starter) => ask(checkoutKinds.bargain.preview, { form_data })
  expect(() => preview(friend)).toThrow('只有发起人')
  expect(preview().total_price).toBe('19.90')
  const submit = () => starter.ask(checkoutKinds.bargain.submit, { form_data, total_price: '19.90', token: 'x' })
  submit()
  submit()
  expect(preview).toThrow('已经下过单')
  const mine = starter.ask($api.bargain.order_list).list[0]!
  const endFor = ({ ask }: Phone) => ask($api.bargain.activity, { id }).detail.order_id
  expect([endFor(starter), endFor(friend)]).toEqual([mine.order_id, undefined])
  starter.ask($api.order.cancel, { id: mine.order_id })
  expect(preview().total_price).toBe('19.90')
})

test('three bargains can be started in a week', () => {
  const { ask } = phoneOf({ mall: { id: 'test' } }, 5)
  for (const row of [705000, 607000, 302000]) ask($api.bargain.start, { goods_id: Math.floor(row / 1000), goods_attr_id: row })
  const limitAt = (id: number) => ask($api.bargain.detail, { id }).goods.limit?.title
  expect(limitAt(805)).toBe('本周的砍价次数已经用完')
})
