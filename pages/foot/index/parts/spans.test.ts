import { expect, test } from 'vitest'
import { chosenSpan, presetSpans } from './spans'

test('preset spans count today', () => {
  expect(presetSpans('2026-03-01').map(({ start, end }) => `${start} ${end}`)).toEqual([
    '2026-03-01 2026-03-01',
    '2026-02-28 2026-02-28',
    '2026-02-23 2026-03-01',
    '2026-01-31 2026-03-01',
  ])
})

test.each([
  { one: [2026, 2, 30], other: [2026, 3, 5], start: '2026-02-28', end: '2026-03-05' },
  { one: [2028, 2, 31], other: [2028, 2, 1], start: '2028-02-01', end: '2028-02-29' },
  { one: [2025, 12, 31], other: [2026, 4, 31], start: '2025-12-31', end: '2026-04-30' },
])('$one to $other is $start to $end', ({ one, other, start, end }) => {
  expect(chosenSpan(one, other)).toEqual({ start, end })
})
