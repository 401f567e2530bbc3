import { expect, it } from 'vitest'
import { splitPriceText } from './price-text'

it.each([
  ['￥19.90', ['￥', '19', '.90', true]],
  ['定金￥100', ['定金￥', '100', '', true]],
  ['￥9.90起', ['￥', '9', '.90起', true]],
  ['价格面议', ['', '价格面议', '', false]],
  ['100积分+5.00元', ['', '100积分+5.00元', '', false]],
])('splits %s', (text, parts) => {
  const { label, amount, rest, isSplit } = splitPriceText(text)
  expect([label, amount, rest, isSplit]).toEqual(parts)
})
