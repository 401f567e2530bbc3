import { expect, inject, test } from 'vitest'
import { topPage, visit } from './mall'

const routeOnTop = (page: import('playwright-core').Page) => topPage(page).getAttribute('data-route')

test('the browser\'s back, forward, reload and typed addresses lead where they should', async () => {
  const { page, open, faults } = await visit()
  await open('/')
  await topPage(page).locator('*').first().waitFor()
  expect(page.url()).toMatch(/\/\?#\/$/)

  await page.evaluate(() => (location.hash = '#/pages/cats/cats?id=1'))
  await expect.poll(() => routeOnTop(page)).toBe('/pages/cats/cats')
  expect(await page.locator('.page').count()).toBe(2)

  await page.reload()
  await expect.poll(() => routeOnTop(page)).toBe('/pages/cats/cats')
  await page.goBack()
  await expect.poll(() => routeOnTop(page)).toBe('/pages/index/index')
  await page.goForward()
  await expect.poll(() => routeOnTop(page)).toBe('/pages/cats/cats')
  expect(await page.title()).toBe('分类')
  await page.goBack()
  await expect.poll(() => page.locator('.page').count()).toBe(1)
  await expect.poll(() => page.title()).toBe('拾光小集')

  await page.evaluate(() => (location.hash = '#/no/such/page'))
  await expect.poll(() => routeOnTop(page)).toBe('/pages/index/index')
  expect(faults).toEqual([])
})

test('an address with a slash too many opens the mall', async () => {
  const { page } = await visit()
  await page.goto(`${inject('address')}/?#/pages/cats/cats`)
  await expect.poll(() => routeOnTop(page)).toBe('/pages/cats/cats')
})

test('a double tap on "back" closes one page', async () => {
  const { page, open } = await visit()
  await open('/')
  for (const id of [101, 102]) {
    await page.evaluate((goods) => (location.hash = `#/pages/goods/goods?id=${goods}`), id)
    await topPage(page).getByRole('button', { name: '立即购买' }).waitFor()
  }
  const back = topPage(page).getByRole('button', { name: '返回' })
  const { x, y } = (await back.boundingBox())!
  // The second tap comes as soon as the page below shows; sent from here, it could come late on a busy machine.
  const hit = page.evaluate(([x, y]) => new Promise((resolve) => {
    const count = () => document.querySelectorAll('.page').length
    const before = count()
    new MutationObserver((_, observer) => {
      if (count() === before) return
      observer.disconnect()
      requestAnimationFrame(() => resolve(document.elementFromPoint(x!, y!)?.closest('button, a, [tabindex]')))
    }).observe(document.body, { childList: true, subtree: true })
  }), [x + 5, y + 5])
  await back.click()
  expect(await hit).toBeNull()
  expect(await page.locator('.page').count()).toBe(2)
})

test('"back" closes an open sheet first and leaves the page after that', async () => {
  const { page, open } = await visit()
  await open('/')
  await page.evaluate(() => (location.hash = '#/pages/goods/goods?id=501'))
  const sheet = topPage(page).getByRole('dialog')
  for (const close of [() => page.goBack(), () => sheet.getByRole('button', { name: '关闭' }).click()]) {
    await topPage(page).getByRole('button', { name: '立即购买' }).click()
    await sheet.waitFor()
    await close()
    await sheet.waitFor({ state: 'hidden' })
    expect(await routeOnTop(page)).toBe('/pages/goods/goods')
  }
  await page.goBack()
  await expect.poll(() => routeOnTop(page)).toBe('/pages/index/index')
})
