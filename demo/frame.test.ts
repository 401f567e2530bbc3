import { expect, test } from 'vitest'

const sources = import.meta.glob<string>(['./**/*.ts', '!./**/*.test.ts'], { query: '?raw', import: 'default', eager: true })

// The later one would answer, whichever that is.
test('every route is answered in one place', () => {
  const served = Object.values(sources).flatMap((source) => [...source.matchAll(/\bserve\(\s*(\$api[\w.]+)/g)].map(([, route]) => route))
  expect(served.length).toBeGreaterThan(50)
  expect(served.filter((route, at) => served.indexOf(route) !== at)).toEqual([])
})
