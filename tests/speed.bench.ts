import type { CDPSession, Locator, Page } from 'playwright-core'
import { afterAll, beforeAll, inject, test } from 'vitest'
import { toBase64 } from '../core/screens/address'
import { topPage, visit, type Visit } from './mall'
import { slowLine } from './slow-line'

/**
 * A middling phone on a slow connection with an empty cache. What is awaited is timed in several rounds, one after the
 * other, and told as the median of them. The page that draws one line with the same framework tells how busy this
 * machine is.
 */
const ROUNDS = Number(process.env.ROUNDS ?? 5)
const SLOWER_PROCESSOR = 4

let line: Awaited<ReturnType<typeof slowLine>>
beforeAll(async () => {
  line = await slowLine(inject('address'), { latency: 150, down: 1_600_000 / 8, up: 750_000 / 8 })
})
afterAll(() => line?.close())

const ITEM = { id: 101, name: '重磅纯棉圆领短袖' }
const SHARED = `/pages/index/index?scene=share&user_id=1&params=${toBase64(JSON.stringify({ id: ITEM.id, path: '/pages/goods/goods', user_id: 1 }))}`

const tell = (what: string, ...figures: string[]) => console.info(what.padEnd(40) + figures.map((figure) => figure.padStart(15)).join(''))
const ms = (value: number | undefined) => (value === undefined ? '–' : `${Math.round(value)} ms`)
const kb = (bytes = 0) => `${(bytes / 1024).toFixed(1)} KB`
const median = (values: number[]) => values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)]!

async function slowPhone({ page, context }: Visit): Promise<CDPSession> {
  const devtools = await context.newCDPSession(page)
  await devtools.send('Network.enable')
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: SLOWER_PROCESSOR })
  return devtools
}

interface Opening {
  /** Anything to see at all. */
  paint: number
  /** What the visitor came for. */
  content: number
  /** The largest picture or text. */
  largest: number
  /** How long the main thread could not have answered a finger. */
  blocked: number
  /** How far things jumped; 0.1 is much. */
  shift: number
}

/** Runs in the page before anything else. */
function watchOpening(awaited: string) {
  const opening: Opening = { paint: 0, content: 0, largest: 0, blocked: 0, shift: 0 }
  Object.assign(window, { opening })
  const watch = (type: string, take: (entry: any) => void) =>
    new PerformanceObserver((list) => list.getEntries().forEach(take)).observe({ type, buffered: true })
  watch('paint', ({ name, startTime }) => name === 'first-contentful-paint' && (opening.paint = startTime))
  watch('largest-contentful-paint', ({ startTime }) => (opening.largest = startTime))
  watch('longtask', ({ duration }) => (opening.blocked += duration - 50))
  watch('layout-shift', ({ value, hadRecentInput }) => (opening.shift += hadRecentInput ? 0 : value))
  const found = new MutationObserver(() => {
    if (!document.querySelector(awaited)?.getClientRects().length) return
    found.disconnect()
    requestAnimationFrame(() =>
      setTimeout(() => {
        opening.content = performance.now()
        console.info('content')
      }),
    )
  })
  found.observe(document, { childList: true, subtree: true })
}

interface Sizes {
  Script?: number
  Stylesheet?: number
}

async function openSlowly(address: string, awaited: string): Promise<Opening & { again: number; sizes: Sizes }> {
  const visitor = await visit()
  const { page, context } = visitor
  const devtools = await slowPhone(visitor)
  const sizes: Record<string, number> = {}
  const types = new Map<string, string>()
  devtools.on('Network.responseReceived', ({ requestId, type }) => types.set(requestId, type))
  devtools.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => {
    const type = types.get(requestId) ?? 'Other'
    sizes[type] = (sizes[type] ?? 0) + encodedDataLength
  })
  await page.addInitScript(watchOpening, awaited)
  async function open() {
    // The page reports by itself when the content shows, because looking into it from outside would take time.
    const isThere = page.waitForEvent('console', (message) => message.text() === 'content')
    await page.goto(line.address + address, { waitUntil: 'commit' })
    await isThere
    // What comes later is fetched ahead, once the line is quiet.
    const atContent = { ...sizes }
    await page.waitForLoadState('networkidle')
    return { ...(await page.evaluate(() => (window as unknown as { opening: Opening }).opening)), sizes: atContent }
  }
  const first = await open()
  await page.goto('about:blank')
  const { content: again } = await open()
  await context.close()
  return { ...first, again }
}

test('the first second', async () => {
  const openings = {
    'One line': ['tests/one-line.html', 'p'],
    'Home page': ['?#/', '.goods-card'],
    'Goods page from a shared link': [`?#${SHARED}`, '.kq-info-price'],
    'Cart, opened by itself': ['?#/pages/cart/cart', '[data-route="/pages/cart/cart"] .goods-card'],
    'User centre, opened by itself': ['?#/pages/user-center/user-center', '[data-route="/pages/user-center/user-center"] img'],
    'Coupons, opened by itself': ['?#/pages/coupon/list/list', '.centre li'],
    'Goods list, opened by itself': ['?#/pages/goods/list?cat_id=1', '.goods-card'],
    'Registering, opened by itself': ['?#/pages/registered/index', 'input'],
  }
  const seen = Object.entries(openings).map(([name, [address = '', awaited = '']]) => {
    return { name, address, awaited, rounds: [] as (Opening & { again: number })[], sizes: {} as Sizes }
  })
  for (let round = 0; round < ROUNDS; round++) {
    for (const one of seen) {
      const { sizes, ...opening } = await openSlowly(one.address, one.awaited)
      one.rounds.push(opening)
      one.sizes = sizes
    }
  }
  tell('', 'first paint', 'content', 'second visit', 'largest', 'blocked', 'shift', 'JS', 'CSS')
  for (const { name, rounds, sizes } of seen) {
    const of = (what: keyof Opening | 'again') => median(rounds.map((opening) => opening[what]))
    const waited = (['paint', 'content', 'again', 'largest', 'blocked'] as const).map((what) => ms(of(what)))
    tell(name, ...waited, of('shift').toFixed(3), kb(sizes.Script), kb(sizes.Stylesheet))
  }
})

/** A finger's way over the screen, in pixels. */
async function touch(devtools: CDPSession, ...way: { x: number; y: number }[]) {
  for (const [at, point] of way.entries()) {
    await devtools.send('Input.dispatchTouchEvent', { type: at ? 'touchMove' : 'touchStart', touchPoints: [point] })
  }
  await devtools.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
}

const bringInSight = (element: Locator) => element.evaluate((one) => one.scrollIntoView({ block: 'center' }))

/** Taps and counts until each of what is awaited has been painted. */
async function tapUntil(page: Page, devtools: CDPSession, tapped: Locator, ...awaited: string[]): Promise<number[]> {
  await bringInSight(tapped)
  const { x, y, width, height } = (await tapped.boundingBox())!
  const passed = page.evaluate((selectors) => {
    const tap = new Promise<number>((resolve) =>
      addEventListener('pointerup', ({ timeStamp }) => resolve(timeStamp), { capture: true, once: true }),
    )
    const drawn = async (selector: string) => {
      const start = await tap
      const isThere = () => [...document.querySelectorAll(selector)].some((one) => one.checkVisibility({ visibilityProperty: true }))
      while (!isThere()) {
        if (performance.now() - start > 20_000) throw new Error(`${selector} was never drawn`)
        await new Promise(requestAnimationFrame)
      }
      await new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)))
      return performance.now() - start
    }
    return Promise.all(selectors.map(drawn))
  }, awaited)
  await touch(devtools, { x: x + width / 2, y: y + height / 2 })
  return passed
}

const times = () => {
  const rounds = new Map<string, number[][]>()
  return {
    add: (what: string, passed: number[]) => void rounds.set(what, [...(rounds.get(what) ?? []), passed]),
    tell: () => rounds.forEach((all, what) => tell(what, ...all[0]!.map((_, at) => ms(median(all.map((passed) => passed[at]!)))))),
  }
}

const tabPage = (route: string, what: string) => `[data-route="${route}"] ${what}`

/** Two seconds after the goods are there, while their pictures still come. */
test('a tap on a home page that has just come: something there, usable', async () => {
  const passed = times()
  const taps: [string, (top: Locator) => Locator, ...string[]][] = [
    ['A card', (top) => top.locator('.goods-card', { hasText: ITEM.name }).first(), '.kq-info-price', '.goods-bar .bar-button'],
    ['Categories', (top) => top.getByRole('button', { name: '分类' }), tabPage('/pages/cats/cats', 'img')],
    ['Cart', (top) => top.getByRole('button', { name: '购物车' }), tabPage('/pages/cart/cart', '.cart-notice'), tabPage('/pages/cart/cart', '.cart-empty')],
    ['User centre', (top) => top.getByRole('button', { name: '我的' }), tabPage('/pages/user-center/user-center', '*'), tabPage('/pages/user-center/user-center', 'img')],
  ]
  for (let round = 0; round < ROUNDS; round++) {
    for (const [what, find, ...awaited] of taps) {
      const visitor = await visit()
      const { page, context } = visitor
      const devtools = await slowPhone(visitor)
      await page.goto(`${line.address}?#/`, { waitUntil: 'commit' })
      const tapped = find(topPage(page))
      await topPage(page).locator('.goods-card').first().waitFor()
      await bringInSight(tapped)
      await page.waitForTimeout(2000)
      passed.add(what, await tapUntil(page, devtools, tapped, ...awaited))
      await context.close()
    }
  }
  passed.tell()
})

test('from a tap to what it shows, once all has come', async () => {
  const passed = times()
  for (let round = 0; round < ROUNDS; round++) {
    const visitor = await visit()
    const { page, context } = visitor
    const devtools = await slowPhone(visitor)
    const top = topPage(page)
    const measure = async (what: string, tapped: Locator, awaited: string) => {
      // A shopper looks around before each tap.
      await page.waitForLoadState('networkidle')
      await page.waitForTimeout(1000)
      passed.add(what, await tapUntil(page, devtools, tapped, awaited))
    }
    await page.goto(`${line.address}?#/`)
    const card = top.locator('.goods-card', { hasText: ITEM.name }).first()
    await card.waitFor()
    await measure('A card: picture, name and price', card, '.kq-info-price')
    await page.goBack()
    await measure('The same card again: ready to buy', card, '.goods-bar .bar-button')
    await page.goBack()
    await measure('Another tab', top.getByRole('button', { name: '分类' }), tabPage('/pages/cats/cats', 'img'))
    await measure('Back to the home tab', top.getByRole('button', { name: '首页' }), tabPage('/pages/index/index', '.goods-card'))
    await page.goto(`${line.address}?#/pages/goods/goods?id=508`)
    const buy = top.locator('.goods-bar').getByRole('button', { name: '立即购买' })
    await buy.waitFor()
    await measure('The picker of 500 variants', buy, '[role=dialog]')
    await context.close()
  }
  passed.tell()
})

test('a home page with forty blocks and three hundred goods under the finger', async () => {
  const frames: number[][] = []
  let cards = 0
  for (let round = 0; round < ROUNDS; round++) {
    const visitor = await visit()
    const { page, context, open } = visitor
    const devtools = await slowPhone(visitor)
    await open('/pages/index/index?page_id=2')
    await topPage(page).getByText('第 1 层').waitFor()
    await page.waitForLoadState('networkidle')
    await page.evaluate(() => {
      const times: number[] = []
      Object.assign(window, { times })
      let last = performance.now()
      requestAnimationFrame(function tick(now) {
        times.push(now - last)
        last = now
        requestAnimationFrame(tick)
      })
    })
    for (let swipe = 0; swipe < 15; swipe++) {
      await touch(devtools, ...Array.from({ length: 12 }, (_, step) => ({ x: 195, y: 700 - step * 50 })))
      await page.waitForTimeout(300)
    }
    const seen = await page.evaluate(() => ({
      times: (window as unknown as { times: number[] }).times,
      scrolled: [...document.querySelectorAll<HTMLElement>('.page')].find((one) => one.getBoundingClientRect().width)!.scrollTop,
      cards: document.querySelectorAll('.goods-card').length,
    }))
    if (seen.scrolled < 5000) throw new Error(`Scrolled by only ${seen.scrolled} pixels`)
    frames.push(seen.times.sort((a, b) => a - b))
    cards = seen.cards
    await context.close()
  }
  const at = (share: number) => ms(median(frames.map((times) => times[Math.floor((times.length - 1) * share)]!)))
  tell(`Scrolling ${cards} goods: frame time`, `half ${at(0.5)}`, `95% ${at(0.95)}`, `longest ${at(1)}`)
})

test('thirty pages opened and closed', async () => {
  const visitor = await visit()
  const { page, open } = visitor
  const devtools = await slowPhone(visitor)
  const memory = async () => {
    await devtools.send('HeapProfiler.collectGarbage')
    const { metrics } = await devtools.send('Performance.getMetrics')
    const of = (name: string) => metrics.find((metric) => metric.name === name)!.value
    return { heap: of('JSHeapUsedSize'), nodes: of('Nodes') }
  }
  await devtools.send('Performance.enable')
  await open('/')
  await page.waitForLoadState('networkidle')
  const turn = async (count: number) => {
    for (let number = 0; number < count; number++) {
      await page.evaluate((id) => (location.hash = `#/pages/goods/goods?id=${101 + (id % 8)}`), number)
      await topPage(page).and(page.locator('[data-route="/pages/goods/goods"]')).locator(':scope > *').first().waitFor()
    }
    await page.waitForLoadState('networkidle')
    const most = await memory()
    await page.evaluate((steps) => history.go(-steps), count)
    await topPage(page).and(page.locator('[data-route="/pages/index/index"]')).waitFor()
    await page.waitForTimeout(500)
    return most
  }
  await turn(2) // The pages' code stays in memory, so it is loaded before the first measurement.
  const before = await memory()
  const most = await turn(30)
  const after = await memory()
  tell('Memory: home, thirty pages, all closed', kb(before.heap), kb(most.heap), kb(after.heap))
  tell('Page elements before and after', String(before.nodes), String(after.nodes))
})
