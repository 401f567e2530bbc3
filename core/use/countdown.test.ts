import { expect, test } from 'vitest'
import { splitTime, timeOf } from './countdown'

const HOUR = 3600_000

test.each([
  [25 * HOUR + 61_000, [1, 1, 1, 1]],
  [500, [0, 0, 0, 1]],
  [0, [0, 0, 0, 0]],
  [-5000, [0, 0, 0, 0]],
  [NaN, [0, 0, 0, 0]],
])('%d milliseconds', (total, parts) => {
  const { days, hours, minutes, seconds } = splitTime(total)
  expect([days, hours, minutes, seconds]).toEqual(parts)
})

test('reads the back end\'s local times', () => {
  expect(timeOf('2026-01-31 09:00:00')).toBe(new Date(2026, 0, 31, 9).getTime())
  expect(timeOf('2019-8-30 10:00:00')).toBe(new Date(2019, 7, 30, 10).getTime())
  expect(timeOf('0000-00-00 00:00:00')).toBeNaN()
})
