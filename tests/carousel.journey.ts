import { expect, test } from 'vitest'
import { swipe, topPage, visit } from './mall'

test('the banner follows the finger all the way round; only a tap follows its link', async () => {
  const { page, open } = await visit()
  await open('/')
  const carousel = topPage(page).locator('.carousel').first()
  await carousel.waitFor()
  const { x, y, width, height } = (await carousel.boundingBox())!
  const middle = { x: x + width / 2, y: y + height / 2 }
  const shown = () => topPage(page).locator('.indicator').first().locator('i').evaluateAll((dots) => dots.findIndex((dot) => dot.classList.contains('indicator-current')))

  await swipe(page, middle, { x: -120 })
  expect(await shown()).toBe(1)
  await swipe(page, middle, { x: 120 })
  await swipe(page, middle, { x: 120 })
  expect(await shown()).toBe(2)
  expect(await page.locator('.page').count()).toBe(1)

  // Chromium takes a tap soon after a swipe as the swipe's end.
  await expect
    .poll(async () => {
      await page.waitForTimeout(1000)
      await page.touchscreen.tap(middle.x, middle.y)
      await page.waitForTimeout(500)
      return page.locator('.page').count()
    }, { timeout: 10_000 })
    .toBe(2)
})
