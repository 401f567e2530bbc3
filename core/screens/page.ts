import { computed, inject, onBeforeUnmount, onMounted, type ComputedRef, type InjectionKey, type Ref } from 'vue'
import { unasked } from '@/core/base/unasked'
import { buildAddress, type Query, type QueryValue } from './address'
import { drawPage, goBack, openPage, pages, relaunchPage, replacePage, topPage, type OpenPage, type PageHook } from './stack'
import type { Move, Route } from './table'

export const pageKey: InjectionKey<OpenPage> = Symbol('page')

/** An open page, as its components see it. */
export interface Page extends OpenPage {
  /** Whether the page lies on top of the stack. */
  readonly isTop: ComputedRef<boolean>
  /** Names the page after what it shows, in place of the title that its route has. */
  setTitle(title: string): void
  /** Opens a page on top. This and the other moves do nothing once the page is covered or left, so that
   *  neither a double tap nor a late reply leads anywhere. */
  open<To extends string>(route: Move<To>, query?: Record<string, QueryValue>): boolean
  replace<To extends string>(route: Move<To>, query?: Record<string, QueryValue>): boolean
  relaunch<To extends string>(route: Move<To>, query?: Record<string, QueryValue>): boolean
  back(delta?: number): void
  /** Opens a page and waits for what it hands back: the record it `finish`es with, or undefined. */
  openForResult<T>(route: string, query?: Record<string, QueryValue>, offer?: Record<string, unknown>): Promise<T | undefined>
  /** Hands a result to the page that waits for it, and goes back. */
  finish(result: unknown): void
  /** Lends records to the page that this one opens; that page reads them with `offered`. */
  offer(records: Record<string, unknown>): void
  offered<T>(name: string): T | undefined
}

function movesOf(page: OpenPage): Omit<Page, keyof OpenPage> {
  const isTop = computed(() => topPage.value === page)
  const whenTop = <T>(move: () => T, none: T): T => (isTop.value ? move() : none)
  const below = () => pages[pages.indexOf(page) - 1]
  return {
    isTop,
    setTitle: (title) => void (page.title.value = title),
    open: (route, query) => whenTop(() => openPage(buildAddress(route, query)), false),
    replace: (route, query) => whenTop(() => replacePage(buildAddress(route, query)), false),
    relaunch: (route, query) => whenTop(() => relaunchPage(buildAddress(route, query)), false),
    back: (delta) => whenTop(() => goBack(delta), undefined),
    openForResult<T>(route: string, query?: Record<string, QueryValue>, offer?: Record<string, unknown>) {
      return new Promise<T | undefined>((resolve) => {
        const opened = whenTop(
          () =>
            openPage(buildAddress(route, query), (next) => {
              next.settle = (result) => {
                // The records are taken back, or a page that the browser's "forward" opens again would work on them for nobody.
                if (page.lent === offer) page.lent = undefined
                resolve(result as T | undefined)
              }
            }),
          false,
        )
        if (opened && offer) page.lent = offer
        if (!opened) resolve(undefined)
      })
    },
    finish(result) {
      if (!isTop.value) return
      page.result = result
      goBack()
    },
    offer(records) {
      page.lent = { ...page.lent, ...records }
    },
    offered: <T>(name: string) => below()?.lent?.[name] as T | undefined,
  }
}

const known = new WeakMap<OpenPage, Page>()

/** The open page that a component belongs to. */
export function usePage(): Page {
  const page = inject(pageKey, undefined) ?? topPage.value
  if (!page) throw new Error('No page is open')
  if (!known.has(page)) known.set(page, Object.assign(page, movesOf(page)))
  return known.get(page)!
}

/**
 * Asks another page for something, and `take` gets what it hands back, or undefined. The phone may drop both pages
 * meanwhile and load them anew: the answer then comes to this one as soon as it is opened again.
 */
export function useAnswer<Answer>(route: Route, take: (answer: Answer | undefined) => unknown) {
  const page = usePageHook('answer', ({ from, result }: Answered) => from === route && take(result as Answer))
  const { answer } = page
  if (answer?.from === route) {
    page.answer = undefined
    onMounted(() => take(answer.result as Answer))
  }
  return async (query?: Record<string, QueryValue>) => take(await page.openForResult<Answer>(route, query))
}

type Answered = NonNullable<OpenPage['answer']>

function usePageHook(hook: PageHook, run: (value: any) => unknown) {
  const page = usePage()
  page.hooks[hook].add(run)
  onBeforeUnmount(() => page.hooks[hook].delete(run))
  return page
}

/** Runs once, after the page's frame is made, with the page's query. */
export function onLoad(run: (query: Query) => unknown) {
  const page = usePage()
  onMounted(() => run(page.query))
}

/** Runs when the page shows for the first time and each time it comes back to the top. */
export function onShow(run: () => unknown) {
  const page = usePageHook('show', run)
  onMounted(() => {
    if (topPage.value === page) run()
  })
}

/**
 * Runs when the phone is looked at again while the page is on top, also under an open dialog, and tells where it fails. For
 * mere news there is `keepFresh`.
 */
export function onWake(run: () => unknown) {
  const page = usePage()
  const wake = () => void (document.hidden || topPage.value !== page || run())
  onMounted(() => document.addEventListener('visibilitychange', wake))
  onBeforeUnmount(() => document.removeEventListener('visibilitychange', wake))
}

/**
 * Tells whether something lies over what is set up now, such as a question about one of its rows. The search that it belongs
 * to doesn't. A dialog that waits for its answer can't be closed, and is no layer, but still keeps the page from scrolling.
 */
export function useCovered(): () => boolean {
  const { layers, locks } = usePage()
  const below = [...layers]
  return () => locks.value > 0 || layers.some((layer) => !below.includes(layer))
}

/**
 * Brings news to whoever looks at the phone again. Many phones have no line yet: until it is back, what shows stays, without a
 * word. It also stays under an open dialog or picker: the row that somebody is asked about might leave the list, and goods
 * whose answer was lost would be added twice, for a cart that was read counts as seen. A list of `usePagedList` can be read
 * `underDialogs`: it keeps its news until they have closed.
 */
export function keepFresh(look: () => unknown, { underDialogs = false } = {}) {
  const page = usePage()
  const isCovered = useCovered()
  /** The phone was looked at again while something lay over this page. */
  let isOwed = false
  const wake = () => {
    if (document.hidden) return
    isOwed = topPage.value !== page || (!underDialogs && isCovered())
    if (!isOwed) unasked(look)
  }
  const events = ['visibilitychange', 'online']
  onMounted(() => events.forEach((name) => addEventListener(name, wake, true)))
  onBeforeUnmount(() => events.forEach((name) => removeEventListener(name, wake, true)))
  // Most pages look anyway when they show again.
  onShow(() => isOwed && !page.hooks.show.has(look) && wake())
}

/** Runs when another page covers this one. */
export const onHide = (run: () => unknown) => void usePageHook('hide', run)

/** Lets an area scroll in the place of a page that stands still itself. */
export function useScrollArea(area: Ref<HTMLElement | undefined>) {
  const page = usePage()
  onMounted(() => drawPage(page, area.value))
}

const REACH_BOTTOM = 50

/** Whether the end of the page is in sight. */
export function isNearEnd(page: OpenPage): boolean {
  const { element, settings } = page
  if (topPage.value !== page || !element?.clientHeight) return false
  return element.scrollHeight - element.scrollTop - element.clientHeight <= (settings.onReachBottomDistance ?? REACH_BOTTOM)
}

/** Runs when the page is scrolled near its end. */
export const onReachBottom = (run: () => unknown) => void usePageHook('bottom', run)

/** Runs when the page is pulled down; the loading sign stays until the returned promise settles. */
export const onPullDown = (run: () => unknown) => void usePageHook('pull', run)

export const onPageScroll = (run: (scrollTop: number) => unknown) => void usePageHook('scroll', run)

/** Runs when the page is closed, also if it stays drawn. */
export const onLeave = (run: () => unknown) => void usePageHook('leave', run)
