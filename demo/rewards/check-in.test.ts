/*
 * Checks the length of streakOf's row against a fixed day, 2026-03-01, so the results do not
 * depend on when the tests run.
 */
import { expect, test } from 'vitest'
import { streakOf } from './check-in'

test.each([
  ['nothing', [], 0],
  ['yesterday counts until today is over', ['2026-02-28', '2026-02-27'], 2],
  ['today included, over the end of a month', ['2026-03-01', '2026-02-28', '2026-02-26'], 2],
  ['a day left out ends it', ['2026-02-27', '2026-02-26'], 0],
])('days in a row: %s', (_, days, count) => {
  expect(streakOf(new Set(days), '2026-03-01')).toHaveLength(count)
})
