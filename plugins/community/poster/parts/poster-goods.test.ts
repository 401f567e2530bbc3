import { expect, test } from 'vitest'
import { posterGoods } from './poster-goods'

test.each([[7, 6], [6, 6], [5, 6], [4, 4], [1, 1], [0, 0]])('%s goods fill %s places', (count, places) => {
  const shown = posterGoods(Array.from({ length: count }, (_, id) => ({ id })))
  expect(shown).toHaveLength(places)
  expect(shown.filter(({ id }) => id !== undefined)).toHaveLength(Math.min(count, 6))
})
