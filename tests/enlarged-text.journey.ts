import { expect, inject, test } from 'vitest'
import { topPage, visit } from './mall'

// What a phone does to the rem when its web views show large text, before and after the page opens.
test('the mall keeps to the screen where the phone enlarges text', async () => {
  const { page, open } = await visit({ bypassCSP: true })
  const enlarge = (growth: number) =>
    page.addStyleTag({ content: `html { font-size: calc(min(100vw, 480px) / 7.5 * ${growth} * var(--rem-scale, 1)) !important; }` })
  await open('/')
  const bar = topPage(page).locator('.app-tab-bar')
  await bar.waitFor()
  const height = (await bar.boundingBox())!.height
  for (const growth of [1.3, 0.9]) {
    await enlarge(growth)
    await expect.poll(async () => (await bar.boundingBox())!.height).toBeCloseTo(height, 0)
  }
})

/** Words in tight places, and the pages on which they stand. */
const labels = {
  '/pages/index/index': '立即领取',
  '/pages/user-center/user-center': '立即开通',
  '/pages/goods/goods': '满59元减10',
  '/pages/order/index/index': '确认收货',
  '/pages/order/refund/refund': '售后类型',
  '/pages/order/express-detail/express-detail': '复制',
  '/plugins/pt/detail/detail': '拼团须知',
}

/** Runs in the page: tells whether words stand in one line that nothing cuts and no button's edge crosses. */
function isWhole(element: Element) {
  const words = document.createRange()
  words.selectNodeContents(element)
  const [line, ...others] = words.getClientRects()
  // Above and below the signs a font leaves room of its own.
  const rim = line.height * 0.15
  for (let box: Element | null = element; box && !box.matches('.page'); box = box.parentElement) {
    if (getComputedStyle(box).overflow === 'visible' && !box.matches('button')) continue
    const { top, right, bottom, left } = box.getBoundingClientRect()
    if (line.top + rim < top || line.bottom - rim > bottom || line.left < left - 1 || line.right > right + 1) return false
  }
  return !others.length
}

// What WeChat sets on an iPhone for large text: fonts grow, lengths do not.
test('labels stay whole where only the text grows', async () => {
  const { page, open, signIn } = await visit({ bypassCSP: true })
  await signIn()
  const { examples } = (await (await fetch(`${inject('address')}demo-control`)).json()) as { examples: Record<string, Record<string, string>> }
  const broken: string[] = []
  for (const [route, words] of Object.entries(labels)) {
    await open(`${route}?${new URLSearchParams(examples[route])}`)
    const label = topPage(page).getByText(words, { exact: true }).first()
    await label.waitFor()
    const size = () => label.evaluate((element) => parseFloat(getComputedStyle(element).fontSize))
    const before = await size()
    await page.addStyleTag({ content: 'body { text-size-adjust: 150% !important; }' })
    await expect.poll(size).toBeCloseTo(before * 1.5, 0)
    if (!(await label.evaluate(isWhole))) broken.push(`${route} ${words}`)
    await page.goto('about:blank')
  }
  expect(broken).toEqual([])
})

test('prices and the buttons of a group stay whole where text is twice as large', async () => {
  const { page, open } = await visit({ bypassCSP: true })
  const enlarge = () => page.addStyleTag({ content: 'body { text-size-adjust: 200% !important; }' })
  const top = topPage(page)
  await open('/pages/goods/goods?id=203')
  const price = top.getByText('59.90-189.90').first()
  await price.waitFor()
  await enlarge()
  expect(await price.evaluate(({ parentElement: box }) => box!.scrollWidth - box!.clientWidth)).toBe(0)

  await open('/plugins/pt/goods/goods?goods_id=506')
  const words = top.getByText('单独购买')
  await words.waitFor()
  await enlarge()
  const { y, height } = (await words.boundingBox())!
  expect(y + height).toBeLessThan(page.viewportSize()!.height)
})

test('names under icons stay apart where only the text grows', async () => {
  const { page, open } = await visit({ bypassCSP: true })
  await open('/')
  const names = topPage(page).locator('.icons-grid .icon-cell > span')
  await names.first().waitFor()
  const size = () => names.first().evaluate((name) => parseFloat(getComputedStyle(name).fontSize))
  const before = await size()
  await page.addStyleTag({ content: 'body { text-size-adjust: 150% !important; }' })
  await expect.poll(size).toBeCloseTo(before * 1.5, 0)
  const row = await names.evaluateAll((spans) =>
    spans.slice(0, 5).map((span) => {
      const words = document.createRange()
      words.selectNodeContents(span)
      const { left, right } = words.getBoundingClientRect()
      return { left, right }
    }),
  )
  const gaps = row.slice(1).map(({ left }, at) => left - row[at]!.right)
  expect(Math.min(...gaps)).toBeGreaterThan(2)
})
