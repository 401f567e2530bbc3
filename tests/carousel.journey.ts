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

test('the banner shows the slide whose link the keyboard reaches, in its place', async () => {
  const { page, open } = await visit()
  await open('/')
  const carousel = topPage(page).locator('.carousel').first()
  await carousel.waitFor()
  const left = (await carousel.locator('.carousel-current').boundingBox())!.x
  const link = carousel.getByRole('link', { includeHidden: true }).nth(1)
  await link.focus()
  await expect.poll(async () => (await link.boundingBox())!.x).toBeCloseTo(left, 0)
  await carousel.locator('.carousel-current').getByRole('link').and(page.locator(':focus')).waitFor()
})
