import { computed, ref, shallowReactive, shallowRef, type Ref } from 'vue'
import { hideBarLoading, showBarLoading } from '@/core/base/dialogs'
import { inWechatMode } from '@/core/base/site'
import { inTab } from '@/core/base/storage'
import { buildAddress, HOME, plainAddress, readAddress, type Query, type QueryValue } from './address'
import type { PageSettings } from './table'

/*
 * The open pages lie on each other as their entries do in the browser's history, and each entry's mark tells whose it
 * is. The browser moves in its own time, so the stack is always in one of these states:
 *
 * - still: the browser stands on the entry of the page on top. Moves happen at once.
 * - at a layer: it stands on the top page's second entry, which takes up one "back" for what lies over the page.
 * - turning: it was sent back and has not answered yet. Moves wait; a second "back" is a double tap.
 * - relaunching: as turning, and one new page will take the place of all.
 * - owing: it has not answered in time. The stack goes on alone, on the entry where the browser stands, and sends it
 *   nowhere: two ways back would add up and leave the mall. A late answer changes nothing on the screen.
 * - learning: the table of pages is on its way for the first move. Further moves are double taps.
 *
 * Two things are no mistake: an entry whose page is not open (after a reload, or when the pages of somebody else were
 * closed) opens its page anew, and pages whose entries the browser has forgotten are closed by the stack alone.
 *
 * After a load nobody knows whether the page on top has a second entry below it. So the browser is only sent as far back
 * as is certain, and on from there when the mark that it finds says that this was not enough.
 */

export type PageHook = 'show' | 'hide' | 'bottom' | 'pull' | 'scroll' | 'leave' | 'answer'

/** One opened page. Two pages of the same route can lie in the stack, so each reads its own query here. */
export interface OpenPage {
  /** Tells the page's component from all others. */
  readonly key: symbol
  /** Names the page in the browser's history; one that has rested comes back under a new one. */
  id: number
  readonly route: string
  readonly query: Query
  readonly settings: PageSettings
  /** How many history entries lie below this page's. */
  depth: number
  readonly hooks: Record<PageHook, Set<(value: any) => unknown>>
  scrollTop: number
  /** The title that the page gave itself, such as the name of the goods that it shows. */
  readonly title: Ref<string>
  /** How many pop-ups keep the page from scrolling. */
  readonly locks: Ref<number>
  /** Closes what lies over the page, the uppermost last. */
  readonly layers: (() => void)[]
  /** Whether it is an earlier page anew: somebody has come back to its address, or it has started over. */
  isReopened?: boolean
  /** Whether a form goes on here that somebody had begun to fill in earlier. */
  isResumed?: boolean
  /** Whether a form is left here half filled in, to go on when the page is opened again. */
  isUnsent?: boolean
  /** Whether the page, once closed, stays drawn in case somebody comes back to it. */
  rests?: boolean
  /** The element that scrolls, once the page is drawn. */
  element?: HTMLElement
  /** What the page lends to the page that it opens. */
  lent?: Record<string, unknown>
  /** Hands what this page was opened for to its opener. */
  settle?: (result: unknown) => void
  result?: unknown
  /** From where somebody has come back, and with what, where nobody was left to wait: the phone had loaded both pages anew. */
  answer?: { from: string; result: unknown }
}

/** What a browser-history entry remembers of its page. */
interface Mark {
  depth: number
  id: number
  /** The second entry of a page over which something has opened; see `layOver`. */
  isLayer?: boolean
}

/** The open pages, the one on top last. Those below stay alive, hidden, as they were left. */
export const pages = shallowReactive<OpenPage[]>([])
export const topPage = computed(() => pages.at(-1))
/** The closed page that stays drawn, hidden, and is there at once when it is opened again: the home page behind another tab. */
export const restingPage = shallowRef<OpenPage>()

// Entries of an earlier load of the host page keep their ids, so new ones start far from them.
let lastId = Math.floor(Math.random() * 2 ** 50)

/** Settles when the browser has gone back, which takes its own time. Moves that are asked for meanwhile wait for it. */
let turning: Promise<void> | undefined
let turned: (() => void) | undefined
/** Whether the page on top is about to go. */
export const isTurning = ref(false)
/** The depth to which the browser was sent. */
let goal = 0
/** Whether the browser has not answered in time. */
let isOwing = false
/** The page that takes the place of all others once the browser is back at the stack's bottom. */
let relaunching: string | undefined
/** Whether the browser stands on the top page's second entry. */
let isAtLayer = false
/** The depth of the oldest entry that the browser still has: of more than some fifty it forgets the first. */
let lowest = 0
/**
 * The lowest entry that belongs to this load of the host page. In WeChat each load goes by way of its sign-in page; to what
 * lies below, the browser then turns only by loading the mall anew.
 */
const lowestHere = () => (inWechatMode() ? Math.max(lowest, pages[0].depth) : lowest)

/** The page at an address, new or rested. Whoever opens a page from itself wants it afresh. */
function makePage(url: string, { depth, id }: Mark): OpenPage {
  const { route, query } = readAddress(url)
  const address = buildAddress(route, query)
  const rested = restingPage.value
  if (rested?.route === route && topPage.value?.route !== route) {
    restingPage.value = undefined
    if (addressOfPage(rested) === address && !rested.layers.length) return Object.assign(rested, { depth, id })
  }
  return {
    key: Symbol(),
    depth,
    id,
    route,
    query,
    settings: settingsOf(route) ?? { title: '' },
    hooks: { show: new Set(), hide: new Set(), bottom: new Set(), pull: new Set(), scroll: new Set(), leave: new Set(), answer: new Set() },
    scrollTop: 0,
    title: ref(''),
    locks: ref(0),
    layers: [],
    isReopened: topPage.value && addressOfPage(topPage.value) === address,
  }
}

export function runHooks(page: OpenPage | undefined, hook: PageHook, value?: unknown) {
  page?.hooks[hook].forEach((run) => run(value))
}

export function drawPage(page: OpenPage, element: HTMLElement | undefined) {
  page.element = element
}

function close(page: OpenPage) {
  runHooks(page, 'leave')
  page.settle?.(page.result)
  // Nobody waits for a page that the browser's "forward" has opened. The one below takes the answer all the same.
  if (page.isReopened && !page.settle) runHooks(topPage.value, 'answer', answerOf(page))
  if (!page.rests || topPage.value?.route === page.route) return
  runHooks(page, 'hide')
  restingPage.value = page
}

/** Changes the stack in one step and tells the pages that go under or come back. */
function change(step: () => void) {
  const before = topPage.value
  step()
  const now = topPage.value
  if (before === now) return
  if (before && pages.includes(before)) runHooks(before, 'hide')
  runHooks(now, 'show')
}

const hostAddress = () => location.origin + location.pathname + (location.search || '?')

function write(method: 'pushState' | 'replaceState', url: string, page: OpenPage, isLayer = false) {
  const mark: Mark = { depth: page.depth, id: page.id, isLayer }
  isAtLayer = isLayer
  history[method](mark, '', `${hostAddress()}#${url}`)
  const known = method === 'pushState' ? page.depth + Number(isLayer) + 1 - history.length : Math.min(lowest, page.depth)
  lowest = Math.max(0, known)
}

/** The table of all pages; the home page alone needs none, so it comes with the list of the other pages' files. */
const table = shallowRef<Map<string, PageSettings>>()
export async function learnPages() {
  table.value ??= (await import('./all-files')).pageTable
}

/** What the table says of a page, once it has come. */
export const settingsOf = (route: string) => table.value?.get(route)

/** While the table can't be had, every route counts as one: its page then offers to try again. */
const isPage = (url: string) => table.value?.has(readAddress(url).route) ?? true

/** Whether an address leads to one of the mall's pages. */
export const canOpen = (url: string): Promise<boolean> =>
  learnPages()
    .catch(() => {})
    .then(() => isPage(url))

let isLearning = false

/** Makes a move to a page, at the latest when the table has come; one outside the table moves nothing. */
function moveTo(url: string, move: () => void): boolean {
  if (isLearning) return false // A second tap on the same thing.
  if (table.value || readAddress(url).route === HOME) {
    if (isPage(url)) whenStill(move)
    return isPage(url)
  }
  isLearning = true
  showBarLoading()
  void learnPages()
    .catch(() => {})
    .then(() => {
      isLearning = false
      hideBarLoading()
      if (isPage(url)) whenStill(move)
    })
  return true
}

function whenStill(step: () => unknown) {
  if (turning) void turning.then(() => whenStill(step))
  else step()
}

/** What a page hands back where nobody is left to wait for it, since the phone has loaded it anew. */
const answerOf = ({ settle, route, result }: OpenPage): OpenPage['answer'] => (settle ? undefined : { from: route, result })

/** Under this name the tab keeps the answer to a page for which the mall has to be loaded anew. */
const ANSWER = 'ANSWER'
const keepAnswer = (page: OpenPage) => inTab((storage) => storage.setItem(ANSWER, JSON.stringify(answerOf(page) ?? null)))
const takeAnswer = () =>
  inTab((storage) => {
    const text = storage.getItem(ANSWER)
    storage.removeItem(ANSWER)
    return (JSON.parse(text!) as OpenPage['answer'] | null) ?? undefined
  })

/** Settles once the moves that were asked for are made, and the page on top is the one that stays there. */
export const pagesSettled = () => new Promise<void>((resolve) => whenStill(resolve))

/**
 * Sends the browser back to the entry at a depth; with `opens`, one new page then takes the place of all. The browser may
 * not answer in time, so callers look afterwards which pages are still open.
 */
function turn(depth: number, opens?: string) {
  if (isOwing) {
    isAtLayer = false
    return
  }
  goal = depth
  relaunching = opens
  isTurning.value = true
  turning = new Promise<boolean>((resolve) => {
    turned = () => resolve(true)
    // A second in tenths: a phone that was too busy to answer was also too busy to count.
    const wait = (tenths: number) => void (tenths ? setTimeout(wait, 100, tenths - 1) : resolve(false))
    wait(depth < lowestHere() ? 100 : 10)
  }).then((hasTurned) => {
    turning = undefined
    isTurning.value = false
    relaunching = undefined
    isOwing = !hasTurned
    if (isOwing) isAtLayer = false
    // No load has come that would need the answer, and the next one must not find it.
    else takeAnswer()
  })
  if (depth < lowestHere()) keepAnswer(topPage.value!)
  history.go(depth - topPage.value!.depth - Number(isAtLayer))
}

/** Lays the entries of the pages from a depth on anew, from where the browser stands. */
function layAnew(from: number) {
  pages
    .filter(({ depth }) => depth >= from)
    .forEach((page, index) => {
      page.depth = from + index
      write(index ? 'pushState' : 'replaceState', addressOfPage(page), page)
    })
}

/** Closes the uppermost pages and puts another in their place, or shows the one below, all on the top page's entry. */
function closeHere(count: number, url?: string, depth = topPage.value?.depth ?? 0): void {
  if (isAtLayer) {
    turn(depth)
    return whenStill(() => closeHere(count, url))
  }
  const below = url ? undefined : pages.at(-count - 1)
  const page = below ?? makePage(url ?? HOME, { depth, id: 0 })
  // The new id keeps the page apart from its former entry, to which the browser may still come.
  page.id = ++lastId
  write('replaceState', url ?? addressOfPage(page), page)
  change(() => {
    const closed = pages.splice(-count)
    if (!below) pages.push(page)
    closed.reverse().forEach(close)
  })
}

/** Opens a page on top of the stack. A route outside the page table opens nothing. */
export function openPage(url: string, ready?: (page: OpenPage) => void): boolean {
  return moveTo(url, () => {
    const below = topPage.value
    // What still lies over the page below keeps its entry for the way back.
    const keepsLayer = isAtLayer && below!.layers.length > 0
    const page = makePage(url, { depth: (below?.depth ?? -1) + 1 + Number(keepsLayer), id: ++lastId })
    ready?.(page)
    write(isAtLayer && !keepsLayer ? 'replaceState' : 'pushState', url, page)
    change(() => pages.push(page))
  })
}

/** Puts a page in the place of the one on top, also when it is the same address: it then starts anew. */
export function replacePage(url: string): boolean {
  return moveTo(url, () => closeHere(1, url))
}

/** Closes all pages and opens one. */
export function relaunchPage(url: string): boolean {
  return moveTo(url, () => {
    const before = topPage.value
    if (before && before.depth > lowestHere()) turn(lowestHere(), url)
    whenStill(() => topPage.value === before && closeHere(Infinity, url))
  })
}

/** Closes the pages under the one on top. Going back opens them anew. */
export function closeBelow() {
  pages.splice(0, pages.length - 1).reverse().forEach(close)
  restingPage.value = undefined
}

export const canGoBack = () => pages.length > 1 || (topPage.value?.depth ?? 0) > lowest

/** Goes back; from a page that was opened directly the way back is the home page. */
export function goBack(delta = 1) {
  if (turning) return // A second tap on "back" means the same page.
  if (!canGoBack()) return void (topPage.value?.route !== HOME && replacePage(HOME))
  const { depth } = topPage.value!
  const last = pages.at(-delta)
  const target = last ? last.depth - 1 : Math.max(0, depth - delta)
  // The pages to leave are chosen before the browser turns: whoever waited for a page's result may open the next one meanwhile.
  const leaving = pages.filter((page) => page.depth > target)
  if (depth > lowest) turn(Math.max(lowest, target))
  whenStill(() => {
    const left = leaving.filter((page) => pages.includes(page)).length
    if (left) closeHere(left)
  })
}

/** What the back buttons on the screen do. Like the phone's own, they close first what lies over the page, or let it ask. */
export function tapBack() {
  const close = topPage.value?.layers.at(-1)
  if (close) close()
  else goBack()
}

/**
 * Lets "back" close what lies over a page before it leaves the page. For that the page gets a second history entry,
 * which stays when the layer is closed otherwise: the next page takes it over, or "back" passes it.
 * Returns what takes the layer away again.
 */
export function layOver(page: OpenPage, close: () => void): () => void {
  page.layers.push(close)
  // Browsers pass over pages that add entries untouched, so what opens by itself gets none.
  const isAsked = navigator.userActivation?.isActive ?? true
  whenStill(() => {
    if (isAsked && !isAtLayer && topPage.value === page && page.layers.includes(close)) write('pushState', location.hash.slice(1) || '/', page, true)
  })
  return () => {
    const at = page.layers.indexOf(close)
    if (at >= 0) page.layers.splice(at, 1)
  }
}

/** "Back" has left the second entry of a page. */
function closeLayer({ layers }: OpenPage) {
  if (layers.length > 1) history.go(1)
  if (layers.length) layers.at(-1)!()
  else history.go(-1)
}

/** Brings the stack in line with the history entry that the browser shows. */
async function followHistory() {
  const landed: Mark | null = history.state
  if (turning && landed && landed.depth > goal) return history.go(goal - landed.depth)
  if (relaunching) {
    isAtLayer = false
    closeHere(Infinity, relaunching, 0)
    return turned?.()
  }
  if (!table.value && readAddress(location.hash).route !== HOME) await learnPages().catch(() => {})
  const url = location.hash.slice(1) || '/'
  const mark: Mark | null = history.state
  const top = topPage.value
  const [wasAtLayer, wasOwing] = [isAtLayer, isOwing]
  isAtLayer = mark?.isLayer ?? false
  isOwing = false
  if (wasAtLayer && !isAtLayer && !turning && top?.id === mark?.id) return closeLayer(top!)
  const isClosed = mark && top && !pages.some(({ id }) => id === mark.id)
  if (isClosed && (wasOwing ? mark.depth <= top.depth : mark.depth === top.depth)) {
    // The stack had closed this page alone, and it stays closed.
    layAnew(mark.depth)
    if (!wasOwing) history.go(-1)
    return
  }
  change(() => {
    const depth = mark?.depth ?? (top?.depth ?? -1) + 1 + Number(wasAtLayer)
    while (pages.length && topPage.value!.depth > depth) close(pages.pop()!)
    // This comes before the hooks of a page that shows again, which may open another page at once.
    turned?.()
    if (mark && topPage.value?.id === mark.id) return
    // An entry whose page is not open: typed in, gone forward to, or left from an earlier load. The mark of a second
    // entry may then stand on the page's own: the browser drops what opens over a page that it is loading again.
    const own = mark?.isLayer ? undefined : mark
    const page = makePage(isPage(url) ? url : HOME, own ?? { depth, id: ++lastId })
    page.isReopened = Boolean(mark)
    if (!top) page.answer = takeAnswer()
    else if (depth < top.depth) page.answer = answerOf(top)
    if (topPage.value?.depth === depth) close(pages.pop()!)
    if (!own) write('replaceState', isPage(url) ? url : HOME, page)
    pages.push(page)
  })
}

/** Opens the page that the address names and follows the browser's back and forward from then on. */
export function startStack(): Promise<void> {
  addEventListener('popstate', followHistory)
  return followHistory()
}

/** Replaces the address of the page on top without touching the page. */
export function rewriteAddress(url: string) {
  if (topPage.value) write('replaceState', url, topPage.value, isAtLayer)
}

export const routeOf = (page: OpenPage | undefined) => page?.route ?? HOME

/** The escaped address of a page, which opens it again. */
export const addressOfPage = (page: OpenPage) => buildAddress(page.route, page.query)

/** The address of a page with decoded values, as configured tab entries are written. */
export const tabAddressOf = (page: OpenPage) => plainAddress(page.route, page.query)

export type { Query, QueryValue }
