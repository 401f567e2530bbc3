// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import { backgroundPosition, backgroundRepeat, countOf } from './look'

test('background codes, also as text; others fall back', () => {
  expect(['7', 3, 0, undefined].map(backgroundPosition)).toEqual(['left bottom', 'right top', 'center', 'center'])
  expect([4, '2', 0].map(backgroundRepeat)).toEqual(['repeat', 'repeat-x', 'no-repeat'])
})

test.each([['5', 5], [0, 3], ['', 3], ['many', 3], [undefined, 3], [2.5, 3]])('a count of %j is %d', (value, count) => {
  expect(countOf(value, 3)).toBe(count)
})
