// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import { backgroundPosition, backgroundRepeat, countOf, numberOf } from './look'

test('background codes, also as text; others fall back', () => {
  expect(['7', 3, 0, undefined].map(backgroundPosition)).toEqual(['left bottom', 'right top', 'center', 'center'])
  expect([4, '2', 0].map(backgroundRepeat)).toEqual(['repeat', 'repeat-x', 'no-repeat'])
})

test('a measure that is written empty is none, not 0', () => {
  expect(['', [], null, undefined, '0', 0].map((value) => numberOf(value, 80))).toEqual([80, 80, 80, 80, 0, 0])
})

test.each([['5', 5], [0, 3], ['', 3], ['many', 3], [undefined, 3], [2.5, 3]])('a count of %j is %d', (value, count) => {
  expect(countOf(value, 3)).toBe(count)
})
