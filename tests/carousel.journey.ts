import { expect, test } from 'vitest'
import { topPage, visit } from './mall'

test('the banner follows the finger all the way round; only a tap follows its link', async () => {
  const { page, context, open } = await visit()
  await open('/')
  const carousel = topPage(page).locator('.carousel').first()
  await carousel.waitFor()
  const { x, y, width, height } = (await carousel.boundingBox())!
  const middle = { x: x + width / 2, y: y + height / 2 }
  const shown = () => topPage(page).locator('.indicator').first().locator('i').evaluateAll((dots) => dots.findIndex((dot) => dot.classList.contains('indicator-current')))

  const finger = await context.newCDPSession(page)
  async function swipe(by: number) {
    for (let step = 0; step <= 5; step++) {
      const touchPoints = [{ x: middle.x + (by * step) / 5, y: middle.y }]
      await finger.send('Input.dispatchTouchEvent', { type: step ? 'touchMove' : 'touchStart', touchPoints })
    }
    await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
    await page.waitForTimeout(400)
  }

  await swipe(-120)
  expect(await shown()).toBe(1)
  await swipe(120)
  await swipe(120)
  expect(await shown()).toBe(2)
  expect(await page.locator('.page').count()).toBe(1)

  await page.waitForTimeout(1000) // Chromium takes a tap right after a swipe as the swipe's end.
  await page.touchscreen.tap(middle.x, middle.y)
  await expect.poll(() => page.locator('.page').count()).toBe(2)
})
