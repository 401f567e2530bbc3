import { expect, test } from 'vitest'
import { nextSort, sortMark } from './sort-keys'

test.each([
  [1, 1, 'plus', 2],
  [1, 5, 'default', 5],
  [2, 1, 'less', 1],
  [4, 3, 'less', 3],
])('at order %d the key from %d shows %s and asks for %d', (sort, first, mark, next) => {
  expect([sortMark(sort, first), nextSort(sort, first)]).toEqual([mark, next])
})
