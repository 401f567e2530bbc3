import { expect, test, vi } from 'vitest'
import { answers } from './frame'

const set = vi.spyOn(answers, 'set')
await import('./server')

// Of two answers to one route, only the later one would count, whichever that is.
test('every route is answered in one place', () => {
  const served = set.mock.calls.map(([route]) => route)
  expect(served.length).toBeGreaterThan(50)
  expect(served.filter((route, at) => served.indexOf(route) !== at)).toEqual([])
})
