import { expect, inject, test } from 'vitest'
import { signInMerchant, visit } from './mall'

const routes = Object.keys(import.meta.glob(['/pages/**/*.vue', '/plugins/**/*.vue', '!**/parts/**'])).map((file) =>
  file.replace(/\.vue$/, ''),
)
routes.push('/preview-image', '/choose-location', '/open-location', '/scan-code')

const LANES = 6

/** Whose pages are not the shopper's. */
const hosts: [RegExp, string][] = [
  [/^\/pages\/(app_admin|goods-edit)\//, '13800000002'],
  [/^\/plugins\/community\//, '13800000016'],
  [/^\/(plugins|pages\/order)\/clerk\//, '13800000004'],
]

/** Opens every page that is built, with its example query, as a signed-in shopper; back offices as those who work there. */
test('every page opens without a fault', { timeout: 600_000 }, async () => {
  const reply = await fetch(`${inject('address')}demo-control`)
  const { examples } = (await reply.json()) as { examples: Record<string, Record<string, string>> }
  const waiting = [...routes]
  const broken: string[] = []

  async function lane() {
    for (let route = waiting.shift(); route; route = waiting.shift()) {
      const visitor = await visit()
      const { page, context, faults, open, signIn } = visitor
      const [, who] = hosts.find(([rooms]) => rooms.test(route!)) ?? []
      await signIn(who)
      if (route.startsWith('/plugins/mch/mch/')) await signInMerchant(visitor)
      page.on('response', async (response) => {
        if (!response.url().includes('/api?')) return
        const reply = await response.json().catch(() => ({ code: 'no answer' }))
        if (reply.code) faults.push(`refused: ${response.url()} ${reply.code} ${reply.msg}`)
      })
      const query = new URLSearchParams(examples[route]).toString().replace(/\+/g, '%20')
      await open(query ? `${route}?${query}` : route)
      await page.waitForLoadState('networkidle')
      await page
        .waitForFunction(() => {
          const top = [...document.querySelectorAll<HTMLElement>('.page')].find((element) => element.getBoundingClientRect().width)
          return top?.innerText.trim() || top?.querySelector('img, canvas, svg, video, input')
        }, undefined, { timeout: 10_000 })
        .catch(() => faults.push('empty page'))
      if (faults.length) broken.push(`${route}\n  ${faults.join('\n  ')}`)
      await context.close()
    }
  }
  await Promise.all(Array.from({ length: LANES }, lane))
  expect(broken.join('\n')).toBe('')
})
