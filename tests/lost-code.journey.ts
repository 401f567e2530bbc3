import { expect, inject, test } from 'vitest'
import { freshPage, topPage, visit } from './mall'

const PICKER = /\/u-attr-[^/]*\.js$/

test('a picker whose code was lost on the way comes with the tap that asks for it', async () => {
  const { page, open, signIn } = await visit()
  await signIn()
  let lost = 0
  let isLineBack = false
  await page.route(PICKER, (route) => (isLineBack ? route.fallback() : route.abort().then(() => lost++)))
  await open('/pages/goods/goods?id=301')
  await expect.poll(() => lost).toBeGreaterThan(0)
  isLineBack = true
  const buy = topPage(page).getByRole('button', { name: '立即购买' })
  const picker = topPage(page).getByRole('dialog', { name: '选择规格' })
  await buy.click()
  await picker.or(freshPage(page)).waitFor()
  if (await freshPage(page).isVisible()) {
    await freshPage(page).click()
    await buy.click()
  }
  await picker.waitFor()
})

test('where no further try helps, the shopper is offered a fresh page and may stay', async () => {
  const { page, open, signIn } = await visit()
  await signIn()
  let lost = 0
  await page.route(PICKER, (route) => route.abort().then(() => lost++))
  await open('/pages/goods/goods?id=301')
  await expect.poll(() => lost).toBeGreaterThan(0)
  await topPage(page).getByRole('button', { name: '立即购买' }).click()
  const question = page.getByRole('alertdialog')
  await question.getByRole('button', { name: '稍后再说' }).click()
  await question.waitFor({ state: 'detached' })
  await topPage(page).getByRole('button', { name: '立即购买' }).click()
  await freshPage(page).click()
  await page.waitForLoadState('load')
})

test('where the mall\'s first files were lost, the host page offers to load it afresh', async () => {
  const { page } = await visit()
  // The mall must open without its price font.
  await page.route(/price[^/]*\.woff2$/, (route) => route.abort())
  const asked: string[] = []
  page.on('request', (request) => asked.push(request.url()))
  const first: [RegExp, body?: string][] = [[/siteinfo\.js$/], [/siteinfo\.js$/, 'window.siteInfo = { apiroot: '], [/\/(main\.ts|index-[^/]*\.js)$/]]
  for (const [file, body] of first) {
    await page.route(file, (route) => (body ? route.fulfill({ contentType: 'text/javascript', body }) : route.abort()))
    await page.goto(inject('address'))
    const again = page.getByRole('button', { name: '刷新页面' })
    await again.waitFor()
    await page.unroute(file)
    await again.click()
    await page.getByRole('navigation').first().waitFor()
  }
  // Without a readable site record nobody knows the back end, so no other host may be asked.
  expect(asked.filter((url) => !url.startsWith(inject('address')) && url.startsWith('http'))).toEqual([])
})
