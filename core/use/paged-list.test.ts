// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest'
import { pause } from '@/core/base/pause'
import { isUnasked, unasked } from '@/core/base/unasked'
import { pageKey } from '@/core/screens/page'
import { pages } from '@/core/screens/stack'
import { createApp, h } from 'vue'
import type { ListPage } from '@/core/records/list'
import { usePagedList, type PagedList } from './paged-list'

/** Runs a composable inside a component of a page, where a search shows its results. */
function inPage<T>(use: () => T, hooks = pageHooks()): T {
  let result!: T
  const page = { hooks, settings: {}, locks: { value: 0 }, layers: [() => {}] } as never
  pages.splice(0, pages.length, page)
  createApp({
    setup() {
      result = use()
      return () => h('i')
    },
  })
    .provide(pageKey, page)
    .mount(document.createElement('div'))
  return result
}

const pageHooks = () => ({
  show: new Set<() => unknown>(), hide: new Set(), bottom: new Set<() => unknown>(),
  pull: new Set(), scroll: new Set<() => unknown>(), leave: new Set(),
})

test('null for a list or its page count is an empty list', async () => {
  const list = inPage(() => usePagedList(async () => ({ list: null, pagination: null }) as never))
  await list.restart()
  expect(list).toMatchObject({ list: [], hasFailed: false, isEmpty: true })
})

test('a page that did not come is asked for again by whoever leaves the end of the list and comes back', async () => {
  const hooks = pageHooks()
  const load = vi.fn(async (page: number) => (load.mock.calls.length === 2 ? Promise.reject('refused') : { list: [{ id: page }] }))
  const list = inPage(() => usePagedList(load), hooks)
  const reachEnd = () => Promise.all([...hooks.bottom].map((run) => run()))
  await list.restart()
  await reachEnd()
  await reachEnd()
  expect(list).toMatchObject({ list: [{ id: 1 }], hasFailed: true })
  hooks.scroll.forEach((run) => run())
  await reachEnd()
  expect(list).toMatchObject({ list: [{ id: 1 }, { id: 2 }], hasFailed: false })
})

test('pages append until one is the last', async () => {
  const load = vi.fn(async (page: number) => ({ list: [page], pagination: { page_count: 2 } }))
  const list = inPage(() => usePagedList(load))
  await list.restart()
  await list.more()
  await list.more()
  expect(list.list).toEqual([1, 2])
  expect(load).toHaveBeenCalledTimes(2)
})

test('a row that moved to the next page stands once, and a hole not at all; a page without new rows ends the list', async () => {
  const pages = [[1, 2], [2, 3], [2, 3]].map((ids) => [...ids.map((id) => ({ id })), null])
  const list = inPage(() => usePagedList(async (page: number) => ({ list: pages[page - 1]! as { id: number }[] })))
  await list.restart()
  await list.more()
  expect(list).toMatchObject({ list: [{ id: 1 }, { id: 2 }, { id: 3 }], hasEnded: false })
  await list.more()
  expect(list).toMatchObject({ list: [{ id: 1 }, { id: 2 }, { id: 3 }], hasEnded: true })
})

test('a back end that answers all rows on each page is asked once more, also where its rows have no id', async () => {
  const load = vi.fn(async () => ({ list: [{ price: '5.00' }, { price: '5.00' }] }))
  const list = inPage(() => usePagedList(load))
  await list.restart()
  await list.more()
  expect(list).toMatchObject({ list: [{ price: '5.00' }, { price: '5.00' }], hasEnded: true })
})

test('under a search, neither the end of what was found nor whoever comes back asks for more of the list behind it', async () => {
  const hooks = pageHooks()
  let fails = false
  const load = vi.fn(async (page: number) => (fails ? Promise.reject('cut') : { list: [{ id: page }], pagination: { page_count: 5 } }))
  let isSearching = true
  const list = inPage(() => usePagedList(load, { isDrawn: () => !isSearching }), hooks)
  Object.assign(pages[0]!, { element: { clientHeight: 800, scrollHeight: 800, scrollTop: 0 } })
  await list.restart()
  await Promise.all([...hooks.bottom].map((run) => run()))
  expect(list.list).toHaveLength(1)
  fails = true
  await list.restart()
  hooks.show.forEach((run) => run())
  await pause(0)
  expect(load).toHaveBeenCalledTimes(2)
  isSearching = fails = false
  await list.restart()
  expect(list.list).toHaveLength(5)
})

test('what is new by the time a row leaves a short list doesn\'t push the next one away from the finger', async () => {
  const rows = [1, 2, 3].map((id) => ({ id }))
  const list = inPage(() => usePagedList(pagesOf(rows)))
  await list.restart()
  rows.splice(0, 1, { id: 4 })
  await list.remove({ id: 1 })
  expect(list.list).toEqual([{ id: 2 }, { id: 4 }])
})

test('a removed row leaves no gap where the next page begins, and what is read for that fails without a word', async () => {
  const rows = [1, 2, 3, 4, 5].map((id) => ({ id }))
  let fails = false
  const load = async (page: number) => {
    if (fails) throw isUnasked ? 'unasked' : 'asked'
    return { list: rows.slice(page * 2 - 2, page * 2), pagination: { page_count: Math.ceil(rows.length / 2) } }
  }
  const list = inPage(() => usePagedList(load))
  await list.restart()
  await list.more()
  fails = true
  await list.remove(rows.shift()!)
  expect(list).toMatchObject({ hasFailed: true, refusal: 'unasked' })
  fails = false
  await list.more()
  await list.more()
  expect(list).toMatchObject({ list: [{ id: 2 }, { id: 3 }, { id: 4 }, { id: 5 }], hasEnded: true })
})

/** A back end's list in pages of two. */
const pagesOf = (rows: unknown[]) => async (page: number) =>
  ({ list: rows.slice(page * 2 - 2, page * 2), pagination: { page_count: Math.ceil(rows.length / 2), total_count: rows.length } })

test('rows that have left the back end\'s list stay where they are, and leave no gap', async () => {
  const rows = [1, 2, 3, 4, 5, 6, 7].map((id) => ({ id }))
  const list = inPage(() => usePagedList(pagesOf(rows)))
  await list.restart()
  await list.more()
  rows.splice(0, 3)
  while (!list.hasEnded) await list.more()
  expect(list.list).toEqual([1, 2, 3, 4, 5, 6, 7].map((id) => ({ id })))
})

test('where a row has no key, none comes twice', async () => {
  const rows = [1, 2, 0, 4, 5, 6].map((id, at) => ({ id, at }))
  const list = inPage(() => usePagedList(pagesOf(rows)))
  await list.restart()
  await list.more()
  rows.splice(3, 1)
  while (!list.hasEnded) await list.more()
  expect(new Set(list.list).size).toBe(list.list.length)
})

test('as many new rows on top as a page holds are not its end, but a page that always comes again is', async () => {
  const rows = [1, 2, 3, 4].map((id) => ({ id }))
  const list = inPage(() => usePagedList(pagesOf(rows)))
  await list.restart()
  rows.unshift({ id: 5 }, { id: 6 })
  while (!list.hasEnded) await list.more()
  expect(list.list).toEqual([1, 2, 3, 4].map((id) => ({ id })))

  const load = vi.fn(async () => ({ list: [{ id: 1 }], pagination: { page_count: 99 } }))
  const same = inPage(() => usePagedList(load))
  await same.restart()
  while (!same.hasEnded) await same.more()
  expect(load).toHaveBeenCalledTimes(3)
})

test('rows that are read again come back changed, all of them, and a failure leaves what there was', async () => {
  let isChanged = false
  let fails = false
  const list = inPage(() =>
    usePagedList(async (page: number) => {
      if (fails) throw 'refused'
      return { list: [{ id: page, isChanged }], pagination: { page_count: 3 } }
    }),
  )
  await list.refresh()
  await list.more()
  fails = true
  await list.more()
  expect(list.hasFailed).toBe(true)
  fails = false
  isChanged = true
  const changed = { list: [{ id: 1, isChanged }, { id: 2, isChanged }], isStale: false, hasEnded: false, hasFailed: false, isLoading: false }
  await list.refresh()
  expect(list).toMatchObject(changed)
  fails = true
  await list.refresh()
  expect(list).toMatchObject(changed)
})

test('an empty list that could not be read again no longer says that there is nothing', async () => {
  const rows: { id: number }[] = []
  let fails = false
  const list = inPage(() => usePagedList(async () => (fails ? Promise.reject('refused') : { list: [...rows] })))
  await list.refresh()
  expect(list.isEmpty).toBe(true)
  fails = true
  rows.push({ id: 1 })
  await list.refresh()
  expect(list).toMatchObject({ isEmpty: false, hasFailed: true })
  fails = false
  await list.more()
  expect(list.list).toEqual([{ id: 1 }])
})

test('rows that come unasked take no tap that was meant for others, and what fails then leaves an empty list alone', async () => {
  let ids: number[] | undefined = [1]
  const load = async () => (ids ? { list: ids.map((id) => ({ id })), pagination: { page_count: 1 } } : Promise.reject('busy'))
  const list = inPage(() => usePagedList(load))
  const tapped = vi.fn()
  document.body.addEventListener('click', tapped)
  await list.restart()
  ids = [2, 1]
  // Somebody is asked about a row, which stays until that is answered.
  const [page] = pages
  page!.layers.push(() => {})
  const news = unasked(list.refresh)
  await pause(0)
  // While the answer is sent, nothing can close the dialog.
  page!.locks.value++
  page!.layers.pop()
  await pause(400)
  expect(list.list).toEqual([{ id: 1 }])
  page!.locks.value--
  await news
  document.body.click()
  expect([list.list.length, tapped.mock.calls.length]).toEqual([2, 0])
  // Whoever has gone on to another page means what shows there.
  pages.push({ ...page! })
  document.body.click()
  expect(tapped).toHaveBeenCalledOnce()
  pages.pop()
  for (ids of [[], undefined]) await unasked(list.refresh)
  expect(list).toMatchObject({ isEmpty: true, hasFailed: false })
})

test('rows of the same kind all stand, told apart by their own key', async () => {
  const list = inPage(() => usePagedList(async (page: number) => ({ list: [{ id: 7, own: page }], pagination: { page_count: 2 } }), { key: 'own' }))
  await list.restart()
  await list.more()
  expect(list.list).toHaveLength(2)
})

test('only the latest choice counts, and a failed page can be asked for again', async () => {
  const answers: ((page: ListPage<string>) => void)[] = []
  let fails = false
  const list: PagedList<string> = inPage(() =>
    usePagedList(() => (fails ? Promise.reject('refused') : new Promise((resolve) => answers.push(resolve)))),
  )
  const first = list.restart()
  const second = list.restart()
  answers[1]({ list: ['new'] })
  answers[0]({ list: ['old'] })
  await Promise.all([first, second])
  expect(list.list).toEqual(['new'])

  fails = true
  await list.more()
  expect(list).toMatchObject({ hasFailed: true, isLoading: false, list: ['new'] })
  fails = false
  const again = list.more()
  answers[2]({ list: [] })
  await again
  expect(list).toMatchObject({ hasFailed: false, hasEnded: true, list: ['new'] })
})
