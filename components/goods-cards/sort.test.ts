import { expect, it } from 'vitest'
import { nextSort } from './sort'

it('turns the price order around with each tap, and starts cheap after another order', () => {
  let now = { sort: 1, sort_type: -1 }
  const taps = [3, 3, 3, 4, 4, 3].map((sort) => (now = nextSort(now, sort)).sort_type)
  expect(taps).toEqual([1, 2, 1, -1, -1, 1])
  expect(nextSort({ sort: 4, sort_type: -1 }, 2)).toEqual({ sort: 2, sort_type: -1 })
})
