import { expect, test } from 'vitest'
import { goalText } from './goal-text'

test.each([
  [1, 10, 7, '还差3人成团，已参团7人'],
  [2, 20, 25, '已成团，已团25件'],
  [2, 20, undefined, '还差20件商品成团，已团0件'],
] as const)('condition %s of %s, reached %s', (condition, num, condition_count, text) => {
  expect(goalText({ condition, num, condition_count })).toBe(text)
})
