import { expect, test } from 'vitest'
import { untilStart } from './until-start'

const MINUTE = 60_000
test.each([
  [2 * 1440 * MINUTE + 5 * MINUTE, '2天5分'],
  [61 * MINUTE, '1时1分'],
  [3 * 1440 * MINUTE - 1000, '3天'],
  [20_000, '1分'],
  [0, ''],
])('%s ms read "%s"', (total, text) => {
  expect(untilStart({ total })).toBe(text)
})
