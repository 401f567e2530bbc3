import { expect, it } from 'vitest'
import { costText, discountText, weeklyPrice } from './goods-lines'

it.each([[-5, '-¥5.00'], ['-5', '-¥5.00'], [2.5, '+¥2.50'], [0, '¥0.00'], ['none', '¥0.00']])('writes a discount of %s as %s', (value, text) => {
  expect(discountText({ value })).toBe(text)
})

it('divides the price of periodic purchases by their issues', () => {
  expect(weeklyPrice({ total_original_price: 100, plugin: { week_number: 3 } })).toBe('33.33')
  expect(weeklyPrice({ total_original_price: 100 })).toBeUndefined()
})

it.each([['9.90', undefined, '￥9.90'], ['9.90', ['200积分'], '200积分+￥9.90'], ['0.00', ['200积分'], '200积分'], ['0.00', [], '￥0.00']])(
  'writes %s and %s as %s',
  (total_price, custom_currency, text) => expect(costText({ total_price, custom_currency })).toBe(text),
)
