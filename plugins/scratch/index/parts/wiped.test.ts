import { expect, test } from 'vitest'
import { wipedArea } from './wiped'

test('a stroke over half the field wipes half of it, and wiping again adds nothing', () => {
  const wipe = wipedArea(300, 120, 20)
  const half = wipe(0, 30, 300, 30)
  expect(half).toBeGreaterThan(0.28)
  expect(half).toBeLessThan(0.4)
  expect(wipe(300, 30, 0, 30)).toBe(half)
  for (let y = 0; y <= 120; y += 20) wipe(-40, y, 340, y)
  expect(wipe(0, 0, 0, 0)).toBe(1)
})
