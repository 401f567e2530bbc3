import { expect, test } from 'vitest'
import { gapOf, iconPages, shortName } from './icon-rows'

const ten = Array.from({ length: 10 }, (_, index) => index)

test.each([
  ['all on one page', 4, -1, false, [10]],
  ['swiped pages', 4, 2, true, [8, 2]],
  ['a single page leaves out the rest', 4, 2, false, [8]],
])('%s', (_, columns, rows, scroll, sizes) => {
  expect(iconPages(ten, columns, rows, scroll).map((page) => page.length)).toEqual(sizes)
})

test('a sideways row fills the width, or shows that there is more', () => {
  expect([4, 5, 9].map(gapOf)).toEqual([70, 60, 0])
})

test('names are cut to the room they have', () => {
  expect(shortName('生鲜水果特卖', 5)).toBe('生鲜水果特')
  expect(shortName('生鲜水果特卖', 6)).toBe('生鲜水果')
})
