import type { CDPSession, Page } from 'playwright-core'
import { test } from 'vitest'
import { topPage, visit, type Visit } from './mall'

/** A middling phone on a slow connection. */
const SLOWER_PROCESSOR = 4
const network = { offline: false, latency: 150, downloadThroughput: 1_600_000 / 8, uploadThroughput: 750_000 / 8 }

const tell = (what: string, figure: string) => console.info(`${what.padEnd(58)}${figure.padStart(14)}`)
const ms = (value: number) => `${Math.round(value)} ms`
const kb = (bytes: number) => `${(bytes / 1024).toFixed(1)} KB`

async function slowPhone({ page, context }: Visit, connection = true): Promise<CDPSession> {
  const devtools = await context.newCDPSession(page)
  await devtools.send('Network.enable')
  if (connection) await devtools.send('Network.emulateNetworkConditions', network)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: SLOWER_PROCESSOR })
  return devtools
}

test('first load', async () => {
  const visitor = await visit()
  const { page, open } = visitor
  const devtools = await slowPhone(visitor)
  const sizes: Record<string, { count: number; bytes: number }> = {}
  const types = new Map<string, string>()
  devtools.on('Network.responseReceived', ({ requestId, type }) => types.set(requestId, type))
  devtools.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => {
    const type = types.get(requestId) ?? 'Other'
    sizes[type] ??= { count: 0, bytes: 0 }
    sizes[type].count++
    sizes[type].bytes += encodedDataLength
  })
  await open('/')
  await topPage(page).locator('.app-layout').waitFor()
  await page.waitForLoadState('networkidle')
  const paint = await page.evaluate(() => performance.getEntriesByName('first-contentful-paint')[0]?.startTime)
  const lastPicture = await page.evaluate(() =>
    Math.max(...performance.getEntriesByType('resource').map((entry) => (entry as PerformanceResourceTiming).responseEnd)),
  )
  for (const [type, { count, bytes }] of Object.entries(sizes)) tell(`First load: ${type}, ${count} requests`, kb(bytes))
  tell('First load: JavaScript and CSS', kb((sizes.Script?.bytes ?? 0) + (sizes.Stylesheet?.bytes ?? 0)))
  tell('First load: first paint', ms(paint))
  tell('First load: home page finished', ms(lastPicture))
})

/** Taps the element that holds a text and counts until another is drawn, without the way to the browser and back. */
const tapUntil = (page: Page, tapped: string, text: string, awaited: string) =>
  page.evaluate(
    ([tapped, text, awaited]) =>
      new Promise<number>((resolve, reject) => {
        const top = () => [...document.querySelectorAll<HTMLElement>('.page')].find((one) => one.offsetParent)
        const element = [...top()!.querySelectorAll<HTMLElement>(tapped)].find((one) => one.textContent!.includes(text))!
        const start = performance.now()
        element.click()
        const look = () => {
          const passed = performance.now() - start
          if (top()?.querySelector(awaited)?.getClientRects().length) resolve(passed)
          else if (passed < 20_000) requestAnimationFrame(look)
          else reject(new Error(`${awaited} was never drawn`))
        }
        requestAnimationFrame(look)
      }),
    [tapped, text, awaited] as const,
  )

test('from a card into the shop', async () => {
  const visitor = await visit()
  const { page, open } = visitor
  await slowPhone(visitor)
  await open('/')
  const ITEM = '重磅纯棉圆领短袖'
  await topPage(page).locator('.goods-card', { hasText: ITEM }).first().waitFor()
  await page.waitForLoadState('networkidle')
  // A shopper scrolls and looks around before the first tap.
  await topPage(page).dispatchEvent('pointerdown')
  await page.waitForTimeout(3000)
  tell('Tap on a card: picture, name and price', ms(await tapUntil(page, '.goods-card', ITEM, '.kq-info-price')))
  await page.goBack()
  await topPage(page).and(page.locator('[data-route="/pages/index/index"]')).waitFor()
  tell('Tap on a card: everything, ready to buy', ms(await tapUntil(page, '.goods-card', ITEM, '.goods-bar .bar-button')))

  await open('/pages/goods/goods?id=508')
  await topPage(page).locator('.goods-bar .bar-button').first().waitFor()
  await page.waitForLoadState('networkidle')
  tell('Opening the picker of 500 variants', ms(await tapUntil(page, '.goods-bar .bar-button', '立即购买', '.u-attr-panel')))
})

test('thirty pages opened and closed', async () => {
  const visitor = await visit()
  const { page, open } = visitor
  const devtools = await slowPhone(visitor, false)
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
  await turn(2) // What the pages' code itself takes stays.
  const before = await memory()
  const most = await turn(30)
  const after = await memory()
  tell('Memory: home page', kb(before.heap))
  tell('Memory: thirty pages open', kb(most.heap))
  tell('Memory: all closed again', kb(after.heap))
  tell('Page elements before and after', `${before.nodes} / ${after.nodes}`)
})

test('a home page with forty blocks and three hundred goods, scrolled from end to end', async () => {
  const visitor = await visit()
  const { page, open } = visitor
  const devtools = await slowPhone(visitor, false)
  await open('/pages/index/index?page_id=2')
  await topPage(page).getByText('第 1 层').waitFor()
  const drawnAfter = await page.evaluate(() => performance.now())
  await page.waitForLoadState('networkidle')
  await page.evaluate(() => {
    const frames: number[] = []
    Object.assign(window, { frames })
    let last = performance.now()
    requestAnimationFrame(function tick(now) {
      frames.push(now - last)
      last = now
      requestAnimationFrame(tick)
    })
  })
  for (let swipe = 0; swipe < 12; swipe++) {
    await devtools.send('Input.synthesizeScrollGesture', { x: 195, y: 600, yDistance: -2500, speed: 4000, gestureSourceType: 'touch' })
  }
  const { frames, cards } = await page.evaluate(() => ({
    frames: (window as unknown as { frames: number[] }).frames.sort((a, b) => a - b),
    cards: document.querySelectorAll('.goods-card').length,
  }))
  const at = (share: number) => frames[Math.floor((frames.length - 1) * share)]!
  tell(`Long home page: ${cards} goods, first blocks drawn`, ms(drawnAfter))
  tell('Long home page: frame time while scrolling, median', ms(at(0.5)))
  tell('Long home page: frame time while scrolling, 95 of 100', ms(at(0.95)))
  tell('Long home page: longest frame', ms(at(1)))
  if (process.env.FR) console.info(frames.slice(-8).map(Math.round).join(' '), frames.length)
})
