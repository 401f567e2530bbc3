import { expect, test } from 'vitest'
import { bargainProgress } from './progress'

test.each([
  [4.99, 12, 'start', '已砍12', false],
  [5, '12.00', 'end', '已砍12.00', false],
  [60, 3.5, 'end', '已砍3.5', true],
  [2, 4, 'start', '已砍4', false],
  [100, 40, 'done', '已完成', false],
  [undefined, undefined, 'start', '已砍0', true],
])('%s per cent and %s yuan off', (bargain_price_per, bargain_price, at, label, isShort) => {
  expect(bargainProgress({ bargain_price_per, bargain_price })).toEqual({ width: bargain_price_per ?? 0, at, label, isShort })
})
