import { expect, test } from 'vitest'
import { reservedTime } from './reserved-time'

const range = { day: 2, new_before: '12月28日', new_after: '12月30日', place_unit: '晚' }

test.each([
  [undefined, undefined],
  [{ ...range, day: 0 }, undefined],
  [{ ...range, is_alone: 1 }, '12月28日'],
  [{ ...range, is_alone: 0 }, '12月28日-12月30日   共2晚'],
  [range, '12月28日-12月30日   共2晚'],
  [{ ...range, is_alone: 2 }, ''],
])('the booked dates of %j', (value, expected) => {
  expect(reservedTime(value)).toBe(expected)
})
