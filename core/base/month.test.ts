import { expect, test } from 'vitest'
import { monthName, movedMonth } from './month'

test.each([
  ['2026-01', -1, '2025-12', '2025年12月'],
  ['2025-12', 1, '2026-01', '2026年1月'],
  ['2026-10', -1, '2026-09', '2026年9月'],
])('%s moved by %i', (month, by, moved, name) => {
  expect([movedMonth(month, by), monthName(moved)]).toEqual([moved, name])
})
