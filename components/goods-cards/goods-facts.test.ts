import { expect, it } from 'vitest'
import { couponTag } from '@/components/coupons/coupon-texts'
import type { Coupon } from '@/core/records/coupon'
import type { Goods } from '@/core/records/goods'
import { infoPrices } from './goods-facts'

/** "members' price * | others' price | crossed out" */
function shown(goods: Partial<Goods>) {
  const { main, isMemberPrice, plain, list } = infoPrices(goods)
  return [`${main.min ?? main.defaultPrice}${isMemberPrice ? ' *' : ''}`, plain?.min, list].map((price) => price ?? '').join(' | ')
}

it.each<[string, Partial<Goods>, string]>([
  ['a price under its list price', { price: '10.00', price_min: '10.00', price_max: '12.00', original_price: '15.00' }, '10.00 |  | 15.00'],
  ['no list price that saves nothing', { price: '10.00', price_min: '10.00', price_max: '12.00', original_price: '12.00' }, '10.00 |  | '],
  ['a member price beside the others\'', { level_show: 1, price_min: '10.00', price_max: '10.00', price_member_min: '9.00', price_member_max: '9.00' }, '9.00 * | 10.00 | '],
  ['what is free', { price: '0.00', price_min: '0.00', price_max: '0.00', original_price: '9.90' }, '免费 |  | 9.90'],
  ['no price where none is known', { price: '', price_max: '' }, ' |  | '],
  ['as much as a list tells', { price: 8 }, '8 |  | '],
])('shows %s', (_, goods, expected) => {
  expect(shown(goods)).toBe(expected)
})

it.each<[Partial<Coupon>, string]>([
  [{ type: 1, discount: 8.5, min_price: 100 }, '满100元享8.5折'],
  [{ type: '2', sub_price: 20, min_price: 199 }, '满199元减20'],
  [{ type: 2, sub_price: 3, min_price: 0 }, '无门槛减3'],
])('names the coupon %o', (coupon, tag) => {
  expect(couponTag(coupon as Coupon)).toBe(tag)
})
