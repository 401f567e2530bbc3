import { expect, test } from 'vitest'
import { isNamed, roundTop, shortNumber } from './scale'

test.each([[0, 1], [0.3, 0.4], [1, 1], [9, 10], [41, 50], [386.5, 400], [799, 800], [12999, 20000]])('%d fits under %d', (highest, top) => {
  expect(roundTop(highest)).toBeCloseTo(top)
})

test('numbers beside the chart stay short', () => {
  expect([0, 0.5, 800, 15000, 200000].map(shortNumber)).toEqual(['0', '0.5', '800', '1.5万', '20万'])
})

test('of thirty names every fifth stands, the last among them', () => {
  const named = Array.from({ length: 30 }, (_, at) => at).filter((at) => isNamed(at, 30, 7))
  expect(named).toEqual([4, 9, 14, 19, 24, 29])
  expect([0, 1, 2].filter((at) => isNamed(at, 3, 7))).toEqual([0, 1, 2])
})
