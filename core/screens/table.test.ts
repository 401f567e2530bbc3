import { expect, test } from 'vitest'
import { pageTable } from './table'

const sources = import.meta.glob<string>(['/{core,components,pages,plugins,demo}/**/*.{ts,vue}', '!**/*.test.ts'], {
  query: '?raw',
  import: 'default',
  eager: true,
})
const unknown = (routes: string[]) => routes.filter((route) => !pageTable.has(route))

// A move to a route outside the table does nothing, and a screen that lies elsewhere never opens.
test('routes in the code and the files of screens are in the table', () => {
  const named = Object.values(sources).flatMap((source) =>
    [...source.matchAll(/['"`](\/(?:pages|plugins)\/[\w/-]*\w)(?=['"`?])/g)].map(([, route]) => route!),
  )
  const screens = Object.keys(sources).filter((path) => /^\/(pages|plugins)\/(?!.*\/parts\/).*\.vue$/.test(path))
  expect(named.length).toBeGreaterThan(100)
  expect(unknown([...named, ...screens.map((path) => path.replace('.vue', ''))])).toEqual([])
  expect([...pageTable.keys()].filter((route) => /^\/(pages|plugins)\//.test(route) && !screens.includes(`${route}.vue`))).toEqual([])
})
