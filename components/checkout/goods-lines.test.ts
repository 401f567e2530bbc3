import { expect, it } from 'vitest'
import type { CheckoutPreviewLine } from '@/core/records/checkout'
import { checkoutLinesOf, costText, discountText, piecesOf, weeklyPrice } from './goods-lines'

it.each([[-5, '-¥5.00'], ['-5', '-¥5.00'], [2.5, '+¥2.50'], [0, '¥0.00'], ['none', '¥0.00']])('writes a discount of %s as %s', (value, text) => {
  expect(discountText({ value })).toBe(text)
})

it('counts what is sold in bundles once, though the goods are listed a second time', () => {
  const goods_list = [{ num: 1 }, { num: 2 }] as CheckoutPreviewLine[]
  const bundle = { type: 1, goods_list, total_price: 9, composition_price: 1 }
  expect(piecesOf(checkoutLinesOf({ goods_list, composition_list: [bundle] }))).toBe(3)
  expect(piecesOf(checkoutLinesOf({ goods_list, composition_list: [] }))).toBe(3)
})

it('divides the price of periodic purchases by their issues', () => {
  expect(weeklyPrice({ total_original_price: 100, plugin: { week_number: 3 } })).toBe('33.33')
  expect(weeklyPrice({ total_original_price: 100 })).toBeUndefined()
})

it.each([['9.90', undefined, '￥9.90'], ['9.90', ['200积分'], '200积分+￥9.90'], ['0.00', ['200积分'], '200积分'], ['0.00', [], '￥0.00']])(
  'writes %s and %s as %s',
  (total_price, custom_currency, text) => expect(costText({ total_price, custom_currency })).toBe(text),
)
