import { reactive, watch } from 'vue'
import { announce } from '@/core/base/dialogs'
import { hasOwn } from '@/core/base/since-2021'
import { $storage } from '@/core/base/storage'
import type { ListPage } from '@/core/records/list'
import { SEARCHED } from '@/core/store/person'
import { usePagedList, type PagedList } from './paged-list'

const KEPT = 30

/** The words with a new one in front; a word that comes again moves there. */
const withWord = (words: string[], word: string) => [word, ...words.filter((one) => one !== word)].slice(0, KEPT)

export interface Search<T> {
  /** What stands in the field. */
  keyword: string
  /** Results show; before a search the history does. */
  isSearch: boolean
  /** Earlier words, newest first. */
  history: string[]
  results: PagedList<T>
  /** Searches for a word, or for what stands in the field; blanks are no search. */
  search: (word?: string) => void
  /** Empties the field and shows the history again. */
  clear: () => void
  forget: () => void
}

/** Says that a search has found something, and how much. */
export function useFoundSaid(found: Pick<PagedList<unknown>, 'list' | 'total' | 'isEmpty'>) {
  watch(() => (found.isEmpty ? '没有找到结果' : !found.list.length ? '' : found.total ? `找到${found.total}个结果` : '已找到结果'), announce)
}

/** A search with its words and results. Each `kind` of search remembers its own words. */
export function useSearch<T>(kind: string, load: (keyword: string, page: number) => Promise<ListPage<T>>): Search<T> {
  const all = () => $storage.getStorageSync<Record<string, string[]>>(SEARCHED) || {}
  const remembered = () => (hasOwn(all(), kind) ? all()[kind]! : [])
  const remember = (words: string[]) => $storage.setStorageSync(SEARCHED, { ...all(), [kind]: words })
  let searched = ''
  const results = usePagedList((page) => load(searched, page), { isDrawn: () => state.isSearch })
  useFoundSaid(results)

  const state: Search<T> = reactive({
    keyword: '',
    isSearch: false,
    history: remembered(),
    results,
    search(word = state.keyword) {
      searched = word.trim()
      if (!searched) return
      state.keyword = searched
      state.isSearch = true
      // Another page may have searched meanwhile.
      state.history = withWord(remembered(), searched)
      remember(state.history)
      results.list = []
      void results.restart()
    },
    clear() {
      state.keyword = ''
      state.isSearch = false
    },
    forget() {
      state.history = []
      remember([])
    },
  }) as Search<T>
  return state
}
