import { expect, test } from 'vitest'
import { $api } from '@/core/backend/api'
import { SendBy } from '@/core/records/order'
import '../orders/cart'
import '../orders/ways'
import { findGoods } from '../goods/goods'
import { phoneOf } from '../phone-of'
import './flash-sale'
import './miaosha'

const { ask } = phoneOf({ mall: { id: 'test' } }, 1)
function putIntoCart(id: number) {
  ask($api.cart.add, { goods_id: id, attr: id * 1000, num: 1 })
  return 'taken'
}
function priceOf(id: number, num = 1) {
  const list = [{ mch_id: 0, goods_list: [{ id, num, cat_id: 0, goods_attr_id: id * 1000 }], goods_form: {} }]
  return ask($api.order.preview, { form_data: { list, send_type: SendBy.express, address_id: 0 } }).total_price
}

/** What comes of a call, or why there is nothing. */
function outcome(call: () => unknown) {
  try {
    return call()
  } catch (refusal) {
    return (refusal as Error).message
  }
}

test.each([
  ['a seckill round that is over', 1_000_100, '活动已结束', '活动已结束'],
  ['the present one', 1_000_200, 'taken', '199.00'],
  ['the next one', 1_000_300, '活动未开始', '活动未开始'],
  ['a flash sale that is over', 2_000_100, '活动已结束', '活动已结束'],
  ['the present one', 2_000_200, 'taken', '319.20'],
  ['the next one, which fills carts already', 2_000_300, 'taken', '活动未开始'],
])('%s', (_, id, cart, price) => {
  expect([outcome(() => putIntoCart(id)), outcome(() => priceOf(id))]).toEqual([cart, price])
})

test('a flash sale has its own price, also for goods from which the mall takes a full reduction', () => {
  const [usual, umbrella] = [607, 2_000_201]
  expect([priceOf(usual, 5), priceOf(umbrella, 5)]).toEqual(['275.00', '245.00'])
})

test('a sale goes with what the owner does to the item, and never pays people for buying it', () => {
  const { ask, session } = phoneOf({ mall: { id: 'lowered' } }, 1)
  const umbrella = findGoods(607, session)
  const goods_list = [{ id: 2_000_201, num: 1, cat_id: 0, goods_attr_id: 2_000_201_000 }]
  const list = [{ mch_id: 0, goods_list, goods_form: {} }]
  const cost = () => ask($api.order.preview, { form_data: { list, send_type: SendBy.pickup } }).total_price
  expect(cost()).toBe('49.00')
  umbrella.attr[0]!.price = '6.00'
  expect(cost()).toBe('0.00')
  umbrella.give_balance = '5'
  expect(findGoods(2_000_201, session).give_balance).toBe('5')
  umbrella.is_finish_sell = true
  expect(cost).toThrow('商品已下架')
})
