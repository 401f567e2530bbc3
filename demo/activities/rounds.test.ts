import { beforeEach, expect, test } from 'vitest'
import { $api } from '@/core/backend/api'
import { routeText } from '@/core/backend/api/route'
import type { CheckoutPreview } from '@/core/records/checkout'
import { people, signIn } from '../account/users'
import { answers, type Session } from '../frame'
import '../orders/cart'
import '../orders/ways'
import './flash-sale'
import './miaosha'

let session: Session
beforeEach(() => {
  session = { mall: { id: 'test' }, token: '' } as Session
  session.token = signIn(session, people(session).accounts[0]!)
})

/** What the back end says to a request. */
function ask<Reply>(url: string, data: object): Reply | string {
  try {
    return answers.get(routeText(url))!(data, session) as Reply
  } catch (refusal) {
    return (refusal as Error).message
  }
}
const putIntoCart = (id: number) => ask($api.cart.add, { goods_id: id, attr: id * 1000, num: 1 })
function buy(id: number, num = 1) {
  const list = [{ mch_id: 0, goods_list: [{ id, num, cat_id: 0, goods_attr_id: id * 1000 }], goods_form: {} }]
  const bill = ask<CheckoutPreview>($api.order.preview, { form_data: JSON.stringify({ list, send_type: 0, address_id: 0 }) })
  return typeof bill === 'string' ? bill : bill.total_price
}

test.each([
  ['a seckill round that is over', 1_000_100, '活动已结束', '活动已结束'],
  ['the present one', 1_000_200, 'taken', '199.00'],
  ['the next one', 1_000_300, '活动未开始', '活动未开始'],
  ['a flash sale that is over', 2_000_100, '活动已结束', '活动已结束'],
  ['the present one', 2_000_200, 'taken', '319.20'],
  ['the next one, which fills carts already', 2_000_300, 'taken', '活动未开始'],
])('%s', (_, id, cart, price) => {
  const answer = putIntoCart(id)
  expect([typeof answer === 'string' ? answer : 'taken', buy(id)]).toEqual([cart, price])
})

test('a flash sale has its own price, also for goods from which the mall takes a full reduction', () => {
  const [usual, umbrella] = [607, 2_000_201]
  expect([buy(usual, 5), buy(umbrella, 5)]).toEqual(['275.00', '245.00'])
})
