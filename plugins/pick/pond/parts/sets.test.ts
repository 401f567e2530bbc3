import { expect, it } from 'vitest'
import { missingPieces, setsPrice } from './sets'

it.each([
  [0, 0, '0.00'],
  [1, 2, '99.90'],
  [3, 0, '99.90'],
  [4, 2, '199.80'],
  [6, 0, '199.80'],
])('counts sets of three: %i pieces need %i more, at ￥%s', (pieces, missing, price) => {
  const rule = { rule_num: 3, rule_price: '99.90' }
  expect([missingPieces(pieces, rule), setsPrice(pieces, rule)]).toEqual([missing, price])
})
