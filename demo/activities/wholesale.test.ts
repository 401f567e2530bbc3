import { expect, test } from 'vitest'
import { $api } from '@/core/backend/api'
import { checkoutKinds } from '@/core/backend/api/checkouts'
import { SendBy } from '@/core/records/order'
import { findGoods } from '../goods/goods'
import { cartOf } from '../orders/cart'
import '../orders/ways'
import { phoneOf } from '../phone-of'
import './wholesale'

const shirt = (size: number, number: number, more = {}) => ({ id: 3_000_501_000 + size, goods_id: 3_000_501, number, ...more })

test('the cart takes all variants or none, once, whatever price is sent', () => {
  const { session, ask } = phoneOf({ mall: { id: 'test' } }, 1)
  const put = (token: string, ...rows: object[]) => ask($api.wholesale.cart, { attr: JSON.stringify(rows), token })
  expect(() => put('a', shirt(0, 2), shirt(1, 4000))).toThrow('库存不足')
  expect(cartOf(1, session)).toEqual([])
  put('b', shirt(0, 2, { price: 1 }), shirt(1, 8))
  put('b', shirt(0, 2, { price: 1 }), shirt(1, 8))
  expect(cartOf(1, session).map(({ num }) => num)).toEqual([2, 8])
})

test('an order has the least number of pieces, of all variants together', () => {
  const { ask } = phoneOf({ mall: { id: 'test' } }, 1)
  for (const { preview } of [checkoutKinds.wholesale, checkoutKinds.plain]) {
    const priceOf = (...pieces: number[]) => {
      const goods_list = pieces.map((num, size) => ({ id: 3_000_501, num, cat_id: 0, goods_attr_id: 3_000_501_000 + size }))
      return ask(preview, { form_data: { list: [{ mch_id: 0, goods_form: {}, goods_list }], send_type: SendBy.pickup } }).total_price
    }
    expect(() => priceOf(4, 5)).toThrow('至少采购10件')
    expect(priceOf(4, 6)).toBe('474.00')
  }
})

test('a variant that the owner takes out is sold out until it is back, and the others keep their own prices', () => {
  const { session, ask } = phoneOf({ mall: { id: 'test' } }, 1)
  const offered = () => ask($api.wholesale.detail, { id: 3_000_204 }).goods.attr.map(({ price, stock }) => stock && price)
  expect(offered()).toEqual(['36.00', '36.00', '39.00'])
  const { attr } = findGoods(204, session)
  const taken = attr.shift()!
  expect(offered()).toEqual([0, '36.00', '39.00'])
  attr.unshift(taken)
  expect(offered()).toEqual(['36.00', '36.00', '39.00'])
})
