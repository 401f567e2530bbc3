// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest'
import { runHooks, topPage } from '@/core/screens/stack'
import { inPage } from '@/tests/in-page'
import { useSearch } from './search'

test('before the first word, the end of the page asks for nothing', () => {
  const load = vi.fn(async () => ({ list: [] }))
  const search = inPage(() => useSearch('goods', load))
  runHooks(topPage.value, 'bottom')
  expect(load).not.toHaveBeenCalled()
  search.search('茶壶')
  expect(load).toHaveBeenCalledWith('茶壶', 1)
})
