import { expect, test } from 'vitest'
import { brakeTo, turnedAfter } from './turning'

test('the light stops on the drawn field, from wherever it is, and never runs back or jumps', () => {
  for (const from of [0, 3.7, 41.25]) {
    for (let target = 0; target < 8; target++) {
      const { duration, at } = brakeTo(from, target, 8)
      expect(at(duration) % 8).toBeCloseTo(target, 6)
      expect(at(duration + 500)).toBe(at(duration))
      expect(duration).toBeLessThan(4200)
      let before = at(0)
      expect(before).toBe(from)
      for (let time = 16; time <= duration; time += 16) {
        const step = at(time) - before
        expect(step).toBeGreaterThanOrEqual(0)
        expect(step).toBeLessThanOrEqual(turnedAfter(16) + 1e-9)
        before = at(time)
      }
    }
  }
})
