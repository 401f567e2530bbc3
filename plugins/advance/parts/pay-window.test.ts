import { expect, test } from 'vitest'
import { windowText } from './pay-window'

test.each([
  ['2026-06-20 10:00:00', 7, '6月20日 10:00 至 6月27日 10:00'],
  ['2026-06-20 09:05:00', -1, '6月20日 09:05 起'],
  ['2026-06-20 09:05:00', undefined, '6月20日 09:05 起'],
  ['', 7, ''],
])('the rest of a pre-sale until %s is paid within %i days', (end_prepayment_at, pay_limit, text) => {
  expect(windowText({ end_prepayment_at, pay_limit })).toBe(text)
})
