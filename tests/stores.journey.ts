/*
 * Walks through the list of stores and the choice of a place for an address, first in a form
 * without a map, then on a map. Each journey begins with its own `visit`, gives the browser a
 * position before a page can ask for it, works on the uppermost page through `topPage`, and ends
 * by checking that `faults` stayed empty. The two address journeys sign in first and reach the
 * place field by the same route; they differ in whether `siteinfo.js` names map tiles.
 */
import { expect, test } from 'vitest'
import { swipe, topPage, visit } from './mall'

test('a store is searched, found again in the whole list, and shown on the map', async () => {
  const { page, context, open, faults } = await visit()
  await context.grantPermissions(['geolocation'])
  await context.setGeolocation({ latitude: 30.2084, longitude: 120.2119 })
  await open('/pages/store/store')
  const screen = topPage(page)
  const rows = screen.getByRole('listitem')
  // This wait has to come before the count: once a distance shows, the rows and the position have
  // both arrived. A count taken earlier might be of an unfinished list, and the comparison after
  // emptying the field would fail.
  await rows.filter({ hasText: '滨江店' }).getByText('距离: 0m').waitFor()
  const all = await rows.count()

  const field = screen.getByRole('searchbox')
  // The spaces around the word must not keep the store from being found.
  await field.fill(' 滨江 ')
  await field.press('Enter')
  await expect.poll(() => rows.count()).toBe(1)
  // The keyboard is gone; the field still knows its word and can be emptied.
  expect(await field.evaluate((element) => element === document.activeElement)).toBe(false)
  await screen.getByRole('button', { name: '清空' }).click()
  await expect.poll(() => rows.count()).toBe(all)

  await rows.filter({ hasText: '滨江店' }).getByText('一键导航').click()
  await expect.poll(() => page.url()).toContain('/open-location')
  await page.goBack()
  await rows.getByText('滨江店').click()
  await topPage(page).getByText('江南大道 228 号').waitFor()
  expect(faults).toEqual([])
})

test('without a map, a place has the position of the phone only where the visitor says so', async () => {
  const { page, context, open, signIn, faults } = await visit()
  await signIn()
  await context.grantPermissions(['geolocation'])
  await context.setGeolocation({ latitude: 30.275, longitude: 120.13 })
  const screen = topPage(page)

  /** Saves an address whose place was chosen in these steps, and gives the latitude that was sent. */
  async function save(...steps: { name: string; answer: string }[]) {
    await open('/pages/address/address-edit?type=1')
    await screen.getByPlaceholder('请填写姓名').fill('林小满')
    await screen.getByPlaceholder('请填写手机号码').fill('13800000001')
    await screen.getByPlaceholder('请输入具体门牌号').fill('1 号')
    for (const { name, answer } of steps) {
      await screen.locator('.form-place').click()
      await screen.getByLabel('地点名称').fill(name)
      await screen.getByRole('button', { name: answer }).click()
      // The form must show the new name before the next step clicks the same field, or that click
      // could meet the dialog that is still closing.
      await screen.locator('.form-place', { hasText: name }).waitFor()
    }
    // Listening starts before the click, so a request that leaves at once is not missed. Awaiting
    // it here would block the click that causes it.
    const sent = page.waitForRequest(/address\/save/)
    await screen.getByRole('button', { name: '保存地址' }).click()
    // The body is read as form data; a missing latitude would give null, which differs from the
    // '0' expected for a place without a position.
    const latitude = new URLSearchParams((await sent).postData()!).get('latitude')
    await screen.getByRole('button', { name: '保存地址' }).waitFor({ state: 'detached' })
    return latitude
  }
  const home = { name: '翠苑三区', answer: '我在这里' }
  expect(await save({ name: '广州塔', answer: '我不在这里' })).toBe('0')
  // The first step takes 30.275 from the phone, the second keeps it under the same name. The next
  // call shows that a new spelling may keep it too, and the last that answering “not here” for
  // another place drops it to '0'.
  expect(await save(home, { name: home.name, answer: '沿用保存的位置' })).toBe('30.275')
  expect(await save(home, { name: '翠苑 3 区', answer: '沿用保存的位置' })).toBe('30.275')
  expect(await save(home, { name: '广州塔', answer: '我不在这里' })).toBe('0')
  expect(faults).toEqual([])
})

test('on a map, a place lies where the pin was put among streets, however late the phone is found', async () => {
  const { page, context, open, signIn, faults } = await visit()
  await signIn()
  await context.route('**/siteinfo.js', async (route) => {
    const response = await route.fetch()
    const tiles = "window.siteInfo.mapTiles = 'static/image/summary-map.png?{z}/{x}/{y}'"
    // The line is added after the real content, so its assignment wins. Zoom, column and row stand
    // only in the query: every tile loads the same picture, yet can be found by its `src`.
    await route.fulfill({ response, body: `${await response.text()}\n${tiles}` })
  })
  await context.addInitScript(() => {
    const coords = { latitude: 30.275, longitude: 120.13 } as GeolocationCoordinates
    // Keeps the page's callback instead of answering, so the journey decides when the phone is
    // found. Each new request replaces `findPhone`, which therefore answers the latest one and
    // exists only after a first request.
    navigator.geolocation.getCurrentPosition = (tell) => Object.assign(window, { findPhone: () => tell({ coords } as GeolocationPosition) })
  })
  const findPhone = async () => {
    await page.evaluate('findPhone()')
    await screen.getByText('拖动地图').waitFor()
  }
  const screen = topPage(page)
  const leftOf = async (tile: string) => (await screen.locator(`.leaflet-tile[src*="?${tile}"]`).boundingBox())!.x
  async function drag() {
    await swipe(page, { x: 150, y: 200 }, { x: 90, y: 60 })
    // A swipe lets the map glide on; positions measured before the glide ends would not be final.
    await screen.locator('.leaflet-pan-anim').waitFor({ state: 'detached' })
  }

  await open('/pages/address/address-edit?type=1')
  await screen.locator('.form-place').click()
  await screen.locator('.leaflet-tile').first().waitFor()
  // Zoom, column and row, as in the query of a tile. The column holds the phone's longitude:
  // (120.13 + 180) / 360 × 2^17 is about 109273.998.
  const street = '17/109273/53960'
  const locate = () => screen.getByRole('button', { name: '定位到当前位置' }).click()
  // On the map of the country, nothing was pointed out yet.
  await drag()
  await screen.getByLabel('地点名称').fill('翠苑三区')
  const done = screen.getByRole('button', { name: '确定' })
  expect(await done.isEnabled()).toBe(false)
  // Whoever has come as near as a town has, but the phone still knows better.
  while (!(await done.isEnabled())) {
    await page.mouse.dblclick(150, 200)
    // Gives the zoom time to finish before the button is looked at and the next double click
    // comes.
    await page.waitForTimeout(400)
  }
  await findPhone()
  const found = await leftOf(street)
  // This request stays unanswered while the map is dragged. The answer that follows must then
  // leave the map where the visitor put it.
  await locate()
  await drag()
  const pointed = await leftOf(street)
  await findPhone()
  // The swipe goes 60 pixels to the left, so the street must have moved clearly; otherwise the
  // next check would pass even if the late answer had moved the map back.
  expect(Math.abs(pointed - found)).toBeGreaterThan(20)
  // A precision of -1 allows a difference of less than 5 pixels.
  expect(await leftOf(street)).toBeCloseTo(pointed, -1)
  // Asked for again and not followed by a drag, the phone's position counts, and the street
  // returns to where it was first found.
  await locate()
  await findPhone()
  expect(await leftOf(street)).toBeCloseTo(found, -1)
  expect(faults).toEqual([])
})
