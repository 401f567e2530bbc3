import { readFileSync } from 'node:fs'
import type { Page } from 'playwright-core'
import { expect, inject, test } from 'vitest'
import { signInMerchant, visit, type Visit } from './mall'

const files = import.meta.glob(['/pages/**/*.vue', '/plugins/**/*.vue', '!**/parts/**'])
const own = ['/preview-image', '/choose-location', '/open-location', '/scan-code']
/** All pages that are built, or some: PAGES=/order/ npm run journeys all-pages. */
const routes = [...Object.keys(files).map((file) => file.replace(/\.vue$/, '')), ...own].filter((route) => route.includes(process.env.PAGES ?? ''))

const LANES = 6

/** Pages that need somebody other than the shopper, and who that is. */
const hosts: [RegExp, string][] = [
  [/^\/plugins\/mch\/mch\//, 'merchant'],
  [/^\/pages\/(app_admin|goods-edit)\//, '13800000002'],
  [/^\/plugins\/community\//, '13800000016'],
  [/^\/(plugins|pages\/order)\/clerk\//, '13800000004'],
]

/** Runs in the page: whether the one on top shows something, and all of it. */
function hasOpened() {
  const top = [...document.querySelectorAll<HTMLElement>('.page')].find((element) => element.getBoundingClientRect().height)
  return Boolean(top?.innerText.trim() || top?.querySelector('img, canvas, svg, video, input')) && !top!.querySelector('[aria-label=加载中]')
}

const axe = readFileSync('node_modules/axe-core/axe.min.js', 'utf8')

/**
 * Colours that are hard to read on some ground and yet fixed: by the mall's theme and settings, as the colour of the
 * owner's back office, or by a screen's design.
 */
const FIXED = `
  #ff4544 #dfa245 #e2a15e #446dfd
  #999999 #bbbbbb #cdcdcd #25ae5f #25bb3e #3fc24c #418bfb #5292ed #e9ad33 #f39800 #ff2755 #ff5a5a #ff812d
`.trim().split(/\s+/)

/** Runs in the page, with axe: what is in the way of those who listen to it, use its keys or see little. */
async function findBarriers(fixed: string[]) {
  // Browsers let the Tab key reach an area that scrolls by themselves.
  const rules = { 'scrollable-region-focusable': { enabled: false } }
  const { violations } = await (window as any).axe.run({ iframes: false, preload: false, resultTypes: ['violations'], rules })
  return violations.flatMap(({ id, nodes }: any) =>
    nodes.flatMap(({ html, target, any: [{ data } = {} as any] }: any) => {
      // Under a clear bar it looks past the picture that scrolls there.
      const isKnown = data?.fgColor && (fixed.includes(data.fgColor) || fixed.includes(data.bgColor) || document.querySelector(target[0])?.closest('.nav-bar-fixed'))
      return isKnown ? [] : `${id}: ${html.slice(0, 200)} ${data?.fgColor ?? ''} ${data?.bgColor ?? ''}`
    }),
  )
}

/** Tells what is wrong with an opened page, besides its errors. Whatever all pages should keep to is asked here. */
async function look(page: Page): Promise<string[]> {
  const found: string[] = []
  await page.waitForFunction(hasOpened).catch(() => found.push('empty, or loads for ever'))
  await page.evaluate(axe)
  found.push(...await page.evaluate(findBarriers, FIXED))
  return found
}

/** Signs somebody in on a phone of their own, which notes what the back end refuses. */
async function enter(who = '13800000001') {
  const visitor = await visit()
  const { page, faults, signIn } = visitor
  await signIn(who === 'merchant' ? undefined : who)
  if (who === 'merchant') await signInMerchant(visitor)
  page.on('response', async (response) => {
    if (!response.url().includes('/api?')) return
    // Once a page was left, the answers to its calls can't be read any more.
    const reply = await response.json().catch(() => undefined)
    if (reply?.code) faults.push(`refused: ${response.url()} ${reply.code} ${reply.msg}`)
  })
  return visitor
}

/** Opens every page with its example query, as a signed-in shopper; back offices as those who work there. */
test('every page opens without a fault', { timeout: 600_000 }, async () => {
  const reply = await fetch(`${inject('address')}demo-control`)
  const { examples } = (await reply.json()) as { examples: Record<string, Record<string, string>> }
  expect(routes, `no route holds "${process.env.PAGES}"`).not.toEqual([])
  const waiting = [...routes]
  const broken: string[] = []

  async function lane() {
    const visitors = new Map<string | undefined, Visit>()
    for (let route = waiting.shift(); route; route = waiting.shift()) {
      const who = hosts.find(([rooms]) => rooms.test(route!))?.[1]
      if (!visitors.has(who)) visitors.set(who, await enter(who))
      const { page, faults, open } = visitors.get(who)!
      const query = new URLSearchParams(examples[route]).toString().replace(/\+/g, '%20')
      await open(query ? `${route}?${query}` : route)
      await page.waitForLoadState('networkidle')
      const found = [...await look(page), ...faults]
      if (found.length) broken.push([route, ...found].join('\n  '))
      // Each page is loaded afresh, and its last errors are not the next one's.
      await page.goto('about:blank')
      faults.length = 0
    }
  }
  await Promise.all(Array.from({ length: LANES }, lane))
  expect(broken.join('\n')).toBe('')
})
