import { expect, test } from 'vitest'
import { splitInto } from './fxhb'

test.each([[[0, 0, 0]], [[0.999, 0.999, 0.999]], [[0.3, 0.9, 0.1]]])('shares come to the whole packet, whatever the chance: %j', (chances) => {
  const shares = splitInto(4, 2000, () => chances.pop()!)
  expect(shares.reduce((a, b) => a + b)).toBe(2000)
  expect(Math.min(...shares)).toBeGreaterThanOrEqual(10)
})
