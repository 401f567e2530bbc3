import { expect, test } from 'vitest'
import { timeOf, timeText } from './time'

test('reads and writes the back end\'s local times', () => {
  expect(timeOf('2026-01-31 09:00:00')).toBe(new Date(2026, 0, 31, 9).getTime())
  expect(timeOf('2019-8-30 10:00:00')).toBe(new Date(2019, 7, 30, 10).getTime())
  expect(timeText(timeOf('2026-01-31 09:05:00'))).toBe('2026-01-31 09:05:00')
  expect(timeOf('0000-00-00 00:00:00')).toBeNaN()
})
