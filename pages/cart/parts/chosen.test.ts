import { expect, it } from 'vitest'
import type { CartItem, SendKind } from '@/core/records/cart'
import { cartTotal, isTooFew, purchaseOfCart, splitBySending } from './chosen'

const item = (id: number, price: string, num: number, send_kind: SendKind = 'express') =>
  ({ id, goods_id: id * 10, attr_id: id * 100, attr_list: [{ attr_id: 1, attr_group_id: 2, attr_name: '红' }], price, num, send_kind }) as CartItem
const groups = [
  { mch_id: 0, name: '', list: [item(1, '0.10', 3), item(2, '19.99', 1, 'city')] },
  { mch_id: 7, name: '', list: [item(3, '1.15', 2)] },
]

it('sums in cents', () => {
  // 0.1 * 3 and 1.15 * 100 are no whole cents for a computer.
  expect(cartTotal([item(1, '0.10', 3), item(2, '1.15', 1), item(3, '0.20', 1)])).toBe('1.65')
  expect(cartTotal([])).toBe('0.00')
})

it('splits the lines of all shops by how they are delivered', () => {
  const { express, city, offline } = splitBySending(groups)
  expect([express.number, express.price, express.list.map(({ mch_id }) => mch_id)]).toEqual([5, '2.60', [0, 7]])
  expect([city.number, city.price, offline.number]).toEqual([1, '19.99', 0])
})

it('ties each bought line to its line in the cart', () => {
  expect(purchaseOfCart(groups)[1]).toEqual({
    mch_id: 7,
    goods_list: [{ id: 30, attrs: [{ attr_id: 1, attr_group_id: 2 }], num: 2, cat_id: 0, goods_attr_id: 300, cart_id: 3 }],
  })
})

it('counts all variants of wholesale goods towards the least of one order', () => {
  const line = (num: number, more = {}) => ({ ...item(num, '1.00', num), goods_id: 5, rise_num: 10, invalid: '', ...more })
  const cart = [line(6), line(4), line(9, { goods_id: 6 }), line(9, { invalid: '已售罄' })]
  expect(cart.map((one) => isTooFew(one, cart))).toEqual([false, false, true, false])
  expect([isTooFew(cart[0]!, [cart[0]!]), isTooFew({ ...cart[0]!, rise_num: undefined }, [])]).toEqual([true, false])
})
