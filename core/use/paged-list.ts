import { nextTick, reactive } from 'vue'
import { pause } from '@/core/base/pause'
import { isUnasked, unasked } from '@/core/base/unasked'
import type { ListPage } from '@/core/records/list'
import { isNearEnd, onPageScroll, onReachBottom, onShow, useCovered, usePage, type Page } from '@/core/screens/page'
import { restTaps, wasTold } from './action'
import type { Manner } from './load'

export interface PagedList<T> {
  list: T[]
  isLoading: boolean
  hasFailed: boolean
  /** Why it was refused, in the back end's words; "" for other failures. */
  refusal: string
  hasEnded: boolean
  /** The rows are those of an earlier choice; the answer to the present one has not come, or failed. */
  isStale: boolean
  /** When the rows were asked for that show; 0 before the first have come. */
  readAt: number
  /** How many rows there are with those to come, where that is known from the start. */
  total?: number
  /** Nothing came, and that is certain. */
  readonly isEmpty: boolean
  /** Starts anew at the first page; answers to earlier choices no longer count. */
  restart: () => Promise<void>
  /** Reads the rows again that are there already, and leaves everybody in their place. After a step of their own it isn't `quiet`. */
  refresh: (manner?: { quiet?: boolean }) => Promise<void>
  /** Loads the next page, or tries a failed one again. */
  more: () => Promise<void>
  /** Takes out a row that no longer belongs here, and leaves the others where they are. */
  remove: (row: T) => Promise<void>
}

interface Options<T> {
  pageSize?: number
  /** What tells rows apart, where that is not their `id`. */
  key?: keyof T
  /** The page scrolls back when the answer to another choice takes the place of its rows. */
  startsAtTop?: boolean
  /** Whether the list is drawn. Where a search or another tab has taken its place, the end in sight is not its own. */
  isDrawn?: () => boolean
}

/** The rows of a page that are not in the list yet. What moved down between two requests comes twice; holes are passed over. */
function newRows<T>(list: T[], rows: T[], key: keyof T): T[] {
  const known = new Set(list.map((row) => row[key]))
  return rows.filter((row) => row != null && (!row[key] || !known.has(row[key])))
}

/** Notes where the row in the middle of the screen lies, and brings it back there. Safari lets rows that come in above push it away. */
function holdPlace({ element, isTop }: Page): () => void {
  if (!element?.scrollTop || !isTop.value || CSS.supports('overflow-anchor', 'auto')) return () => {}
  // A page that has just come back lies under glass.
  const row = document.elementsFromPoint(innerWidth / 2, innerHeight / 2).find((one) => !one.matches('.page-glass')) ?? element
  const { top } = row.getBoundingClientRect()
  return () => void (row.isConnected && element.scrollBy(0, row.getBoundingClientRect().top - top))
}

const refusalOf = (reason: unknown) => (typeof reason === 'string' ? reason : '')

/**
 * A list that grows as the page is scrolled. `load` gets the page number, counting from 1, and is to be `quiet` where it
 * reads again. A page ends the list when it brings nothing new, is shorter than `pageSize`, or the last of the reply's page
 * count. Where rows have no key, a page that equals the one before brings nothing new.
 */
export function usePagedList<T>(
  load: (page: number, manner: Pick<Manner, 'quiet'>) => Promise<ListPage<T>>,
  { pageSize = 1, key = 'id' as keyof T, startsAtTop = false, isDrawn = () => true }: Options<T> = {},
): PagedList<T> {
  const page = usePage()
  const isCovered = useCovered()
  let loaded = 0
  let latest = 0
  /** The rows of the last page, to know them again. */
  let lastRows = ''
  /** After a failure, the next page is only asked for when somebody leaves the list's end and scrolls back to it. */
  let hasLeftEnd = false

  /** Adds the rows of some pages to those before them. */
  function take(pages: ListPage<T>[], askedAt: number, before: T[] = []) {
    if (!before.length) state.readAt = askedAt
    for (const { list, pagination } of pages) {
      // Some back ends write null for an empty list.
      const rows = list ?? []
      const text = JSON.stringify(rows)
      const added = loaded && text === lastRows ? [] : newRows(before, rows, key)
      lastRows = text
      before = [...before, ...added]
      loaded++
      // New rows on top push known ones into this page, though not into more pages than there were.
      const isRepeated = !added.length && !(pagination?.page_count && loaded * rows.length <= 2 * before.length)
      state.hasEnded = isRepeated || rows.length < pageSize || loaded >= (pagination?.page_count ?? Infinity)
      state.total = pagination?.total_count ?? (state.hasEnded && loaded === 1 ? before.length : undefined)
    }
    state.list = before
    state.isStale = false
  }

  /** How many pages to read again: where rows have left the back end's list, as many of those to come have moved up into them. */
  function pagesBack({ pagination }: ListPage<T>): number {
    const { total_count = Infinity, page_count = 0 } = pagination ?? {}
    const left = (state.total ?? 0) - total_count
    // Without a key, rows that are read again would come twice.
    return left > 0 && state.list.every((row) => row[key]) ? Math.min(loaded, Math.ceil((left * page_count) / total_count) || 0) : 0
  }

  async function more() {
    if (state.isLoading || state.hasEnded) return
    const mine = latest
    const askedAt = Date.now()
    const wasStale = state.isStale
    state.isLoading = true
    state.hasFailed = hasLeftEnd = false
    try {
      const next = await load(loaded + 1, { quiet: false })
      if (mine !== latest) return
      const back = pagesBack(next)
      const again = await Promise.all(Array.from({ length: back }, (_, index) => load(loaded - index, { quiet: true })))
      if (mine !== latest) return
      const before = wasStale ? [] : state.list
      loaded -= back
      take([...again.reverse(), next], askedAt, before)
    } catch (reason) {
      if (mine === latest) Object.assign(state, { hasFailed: true, refusal: refusalOf(reason) })
      if (!wasTold(reason)) throw reason
    } finally {
      if (mine === latest) state.isLoading = false
    }
    await nextTick()
    if (mine !== latest) return
    if (wasStale && startsAtTop) {
      page.element?.scrollTo({ top: 0, behavior: 'instant' })
      // The browser tells of it a moment later, and what stands at the top is in sight already.
      page.scrollTop = 0
    }
    await fill()
  }

  /** Where the list's end is in sight already, no scrolling asks for more. */
  async function fill() {
    if (isDrawn() && state.list.length && !state.hasFailed && isNearEnd(page)) await more()
  }

  const state: PagedList<T> = reactive({
    list: [],
    isLoading: false,
    hasFailed: false,
    refusal: '',
    hasEnded: false,
    isStale: false,
    readAt: 0,
    get isEmpty(): boolean {
      return state.hasEnded && state.list.length === 0
    },
    async restart() {
      latest++
      loaded = 0
      state.isLoading = false
      state.hasEnded = false
      state.isStale = state.list.length > 0
      await more()
    },
    async refresh({ quiet = true } = {}) {
      if (!loaded) return state.restart()
      const mine = ++latest
      const isAsked = !isUnasked
      const before = state.list
      const askedAt = Date.now()
      state.hasFailed = false
      // Under a whole list, nobody waits for more. And whoever scrolls on waits for no news.
      state.isLoading = isAsked && !state.hasEnded
      try {
        const pages = await Promise.all(Array.from({ length: loaded }, (_, index) => load(index + 1, { quiet })))
        // Somebody may be asked about a row by now, which would leave with what is typed there.
        const isHeld = !isAsked && isCovered()
        while (isHeld && mine === latest && isCovered()) await pause(300)
        if (mine !== latest) return
        // A row that was changed meanwhile is newer than this answer.
        const again = () => state.refresh({ quiet })
        if (isHeld || state.list !== before) return await (isAsked ? again() : unasked(again))
        loaded = 0
        const stay = holdPlace(page)
        take(pages, askedAt)
        void nextTick(stay)
        const isInSight = page.isTop.value && !isCovered()
        // After a step of their own, people are on their way to the next row.
        if ((!isAsked || !quiet) && isInSight && before.some((row, at) => row[key] !== state.list[at]?.[key])) restTaps(page)
      } catch (reason) {
        // What shows already stays. That there is nothing may be true no longer, so the list begins anew.
        if (mine === latest) {
          state.refusal = refusalOf(reason)
          if (isAsked && !state.list.length) {
            loaded = 0
            Object.assign(state, { hasFailed: true, hasEnded: false })
          }
        }
        if (!wasTold(reason)) throw reason
      } finally {
        if (isAsked && mine === latest) state.isLoading = false
      }
      await nextTick()
      if (mine === latest) await unasked(fill)
    },
    more,
    async remove(row) {
      state.list = state.list.filter((one) => one[key] !== row[key])
      if (state.hasEnded) return
      // The last loaded page is read again, because the first row of the next one has moved up into it.
      latest++
      lastRows = ''
      if (state.total) state.total--
      loaded = Math.max(0, loaded - 1)
      state.isLoading = false
      // Nobody waits for that row. Where it doesn't come, the list's end says so.
      await unasked(more)
    },
  }) as PagedList<T>

  // A page of rows that came while another page lay on top could not tell whether the list's end is in sight. And after a
  // sign-in, a list that had failed can load.
  onShow(() => nextTick(() => (state.hasFailed && isDrawn() ? more() : fill())))
  onPageScroll(() => (hasLeftEnd ||= state.hasFailed && !isNearEnd(page)))
  onReachBottom(() => (!isDrawn() || (state.hasFailed && !hasLeftEnd) ? undefined : more()))
  return state
}
