import { expect, test } from 'vitest'
import { swipe, topPage, visit } from './mall'

test('the banner follows the finger all the way round; only a tap follows its link', async () => {
  const { page, open } = await visit()
  await open('/')
  const carousel = topPage(page).locator('.carousel').first()
  await carousel.waitFor()
  const { x, y, width, height } = (await carousel.boundingBox())!
  const middle = { x: x + width / 2, y: y + height / 2 }
  /** Drags past a third of a slide, which turns it even when a busy machine makes the drag too slow for a flick. */
  const drag = (far: number) => swipe(page, { ...middle, x: middle.x - far / 2 }, { x: far })
  const shown = () => topPage(page).locator('.indicator').first().locator('i').evaluateAll((dots) => dots.findIndex((dot) => dot.classList.contains('indicator-current')))

  await drag(-200)
  await expect.poll(shown).toBe(1)
  await drag(200)
  await expect.poll(shown).toBe(0)
  await drag(200)
  await expect.poll(shown).toBe(2)
  expect(await page.locator('.page').count()).toBe(1)

  // Chromium takes a tap soon after a swipe as the swipe's end, and on a busy machine a slow one as a long press.
  const opened = page.locator('.page').nth(1)
  await expect
    .poll(async () => {
      await page.touchscreen.tap(middle.x, middle.y)
      return opened.waitFor({ state: 'attached', timeout: 3000 }).then(() => true, () => false)
    })
    .toBe(true)
})

test('a finger on a fading banner of a mini program learns where that opens', async () => {
  const { page, open, demand, told } = await visit()
  const banner = { pic_url: '/static/image/logo.png', open_type: 'app', page_url: '/?username=gh_1&path=pages/index' }
  await demand({ route: 'user/center', reply: { code: 0, data: { data: [{ id: 'banner', data: { effect: 2, banners: [banner] } }] } } })
  await open('/pages/user-center/user-center')
  await topPage(page).locator('.fade-swiper').tap()
  await told('请在微信中打开该小程序')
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
