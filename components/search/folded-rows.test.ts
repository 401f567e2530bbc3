import { expect, it } from 'vitest'
import { countFolded } from './folded-rows'

it.each([
  ['two rows that just fit', [40, 50, 60, 30], 4],
  ['a third row, with room for the mark', [40, 50, 60, 50], 3],
  ['a third row, the mark taking the last place', [40, 50, 60, 30, 50], 3],
  ['a second row that one entry fills', [100, 100, 10], 1],
  ['nothing', [], 0],
])('shows %s', (_, widths, count) => {
  expect(countFolded(widths, { line: 100, gap: 10, mark: 20, rows: 2 })).toBe(count)
})
