import { nextTick, reactive } from 'vue'
import type { ListPage } from '@/core/records/list'
import { isNearEnd, onReachBottom, useOpenPage } from '@/core/screens/page'
import { wasTold } from './action'

export interface PagedList<T> {
  list: T[]
  isLoading: boolean
  hasFailed: boolean
  hasEnded: boolean
  /** Nothing came, and that is certain. */
  readonly isEmpty: boolean
  /** Starts anew at the first page; answers to earlier choices no longer count. */
  restart: () => Promise<void>
  /** Loads the next page, or tries a failed one again. */
  more: () => Promise<void>
}

/**
 * A list that grows as the page is scrolled. `load` gets the page number, counting from 1. A page ends the list
 * when it is empty, shorter than `pageSize`, or the last of the reply's page count.
 */
export function usePagedList<T>(load: (page: number) => Promise<ListPage<T>>, { pageSize = 1 } = {}): PagedList<T> {
  const page = useOpenPage()
  let loaded = 0
  let latest = 0

  async function more() {
    if (state.isLoading || state.hasEnded) return
    const mine = latest
    state.isLoading = true
    state.hasFailed = false
    try {
      const { list, pagination } = await load(loaded + 1)
      if (mine !== latest) return
      loaded++
      state.list = loaded === 1 ? list : [...state.list, ...list]
      state.hasEnded = list.length < pageSize || (pagination !== undefined && loaded >= pagination.page_count)
    } catch (reason) {
      if (mine === latest) state.hasFailed = true
      if (!wasTold(reason)) throw reason
    } finally {
      if (mine === latest) state.isLoading = false
    }
    // A short first page may leave the end in sight, where no scrolling asks for more.
    if (mine === latest && !state.hasFailed && !state.hasEnded) {
      await nextTick()
      if (isNearEnd(page)) await more()
    }
  }

  const state: PagedList<T> = reactive({
    list: [],
    isLoading: false,
    hasFailed: false,
    hasEnded: false,
    get isEmpty(): boolean {
      return state.hasEnded && state.list.length === 0
    },
    async restart() {
      latest++
      loaded = 0
      state.isLoading = false
      state.hasEnded = false
      await more()
    },
    more,
  }) as PagedList<T>

  onReachBottom(() => (state.hasFailed ? undefined : more()))
  return state
}
