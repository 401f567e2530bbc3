import { expect, test } from 'vitest'
import { topPage, visit } from './mall'

const route = (page: import('playwright-core').Page) => topPage(page).getAttribute('data-route')
const calls = (page: import('playwright-core').Page) => {
  const seen: string[] = []
  page.on('request', (request) => {
    const name = new URL(request.url()).searchParams.get('r')
    if (name) seen.push(name)
  })
  return seen
}

test('a shared link opens its page on top of the home page, once, and records who shared it', async () => {
  const { page, open } = await visit()
  const seen = calls(page)
  const shared = { id: 101, path: '/pages/goods/goods', user_id: 2 }
  await open(`/pages/index/index?scene=share&user_id=2&params=${btoa(JSON.stringify(shared))}`)
  await expect.poll(() => route(page)).toBe('/pages/goods/goods')
  expect(page.url()).toContain('id=101')
  // What the host page has asked for ahead is not asked for again.
  await topPage(page).getByRole('button', { name: '立即购买' }).waitFor()
  expect(['index/config', 'goods/detail'].map((name) => seen.filter((one) => one === name).length)).toEqual([1, 1])
  // The home page below waits. A moment later its record is asked for the mall's clock.
  expect(seen.slice(0, seen.indexOf('goods/detail'))).not.toContain('index/tpl-index')
  expect(await page.evaluate(() => localStorage.getItem('tempParentId_1_mobile'))).toContain('2')

  await page.goBack()
  await topPage(page).getByText('今日推荐').waitFor()
  expect(page.url()).toMatch(/#\/pages\/index\/index\?user_id=2$/)
  await topPage(page).locator('[aria-current=page]', { hasText: '首页' }).waitFor()
  await page.reload()
  await topPage(page).getByText('今日推荐').waitFor()
  expect(await route(page)).toBe('/pages/index/index')
})

test('within ten minutes the home page shows without being asked for; an older one shows and is replaced', async () => {
  const { page, open, faults } = await visit()
  await open('/')
  await topPage(page).getByText('今日推荐').waitFor()
  // The front-end stores the home page once the phone has nothing else to do.
  await page.waitForFunction(() => localStorage.getItem('INDEX_MALL_1_mobile'))

  const seen = calls(page)
  await page.reload()
  await topPage(page).getByText('今日推荐').waitFor()
  await page.waitForLoadState('networkidle')
  expect(seen).toContain('index/index-wechat')
  expect(seen).not.toContain('index/tpl-index')

  await page.evaluate(() => {
    const key = 'INDEX_MALL_1_mobile'
    const record = JSON.parse(localStorage.getItem(key)!)
    record.time = '2020-01-01 10:00:00'
    record.home_pages.title = '旧首页'
    localStorage.setItem(key, JSON.stringify(record))
  })
  let answer = () => {}
  await page.route(/tpl-index/, async (call) => {
    await new Promise<void>((resolve) => (answer = resolve))
    await call.continue()
  })
  await page.reload()
  await topPage(page).getByText('旧首页').waitFor()
  answer()
  await topPage(page).getByText('拾光小集', { exact: true }).waitFor()
  expect(faults).toEqual([])
})

test('what the host page has asked for ahead, its page does not ask for again', async () => {
  const { page, open, signIn } = await visit()
  await signIn()
  const seen = calls(page)
  for (const [url, ...asked] of [
    ['/pages/cart/cart', 'cart/list', 'goods/new-recommend'],
    ['/pages/cats/cats', 'cat/list'],
    ['/pages/coupon/list/list', 'coupon/list'],
    ['/pages/goods/list?cat_id=1&is_member=1', 'goods/list'],
    ['/pages/order/order-detail/order-detail?id=1020', 'order/detail'],
    ['/pages/user-center/user-center', 'user/center'],
  ]) {
    await page.goto('about:blank')
    seen.length = 0
    await open(url!)
    await page.waitForLoadState('networkidle')
    expect(seen.filter((name) => asked.includes(name)).sort()).toEqual(asked)
  }
})

test('a home page that only leads on is replaced; one that does not load can be tried again', async () => {
  const { page, open, demand } = await visit()
  await open('/pages/index/index?page_id=3')
  await expect.poll(() => route(page)).toBe('/pages/cats/cats')
  expect(await page.locator('.page').count()).toBe(1)

  await demand({ route: 'index/tpl-index', reply: { code: 1, msg: '稍后再试', data: null } })
  await open('/')
  await topPage(page).getByRole('button', { name: '重新加载' }).click()
  await topPage(page).getByText('今日推荐').waitFor()
})

/** Answers the request for a home page with the mall's own record, changed. */
const change = (page: import('playwright-core').Page, edit: (home: any, pageId: string) => void) =>
  page.route(/tpl-index/, async (call) => {
    const reply = await call.fetch()
    const json = await reply.json()
    edit(json.data.home_pages, new URL(call.request().url()).searchParams.get('page_id')!)
    await call.fulfill({ response: reply, json })
  })

test('homes that lead to each other show after all, and so does one that leads nowhere; a missing page has a way out', async () => {
  const { page, open } = await visit()
  await change(page, (home, pageId) => {
    home.title = `首页${pageId}`
    home.link = { new_link_url: { 1: '/pages/index/index?page_id=2', 2: '/pages/index/index?page_id=1' }[pageId] ?? '/pages/nowhere/nowhere' }
  })
  await open('/pages/index/index?page_id=1')
  await topPage(page).getByText('首页1', { exact: true }).waitFor()
  await open('/pages/index/index?page_id=5')
  await topPage(page).getByText('首页5', { exact: true }).waitFor()
  await page.unroute(/tpl-index/)

  await open('/pages/index/index?page_id=99')
  await topPage(page).getByText('页面不存在').waitFor()
  await topPage(page).getByRole('button', { name: '回到首页' }).click()
  await topPage(page).getByText('今日推荐').waitFor()
})

test('holes in a record are passed over, and coupons wear the marks of whoever looks', async () => {
  const { page, open, faults } = await visit()
  await change(page, (home) => {
    const blocks = home.navs[0].template.data
    const of = (id: string) => blocks.find((block: any) => block?.id === id).data
    home.navs.push(null)
    blocks.unshift(null, { id: 'map', data: { latitude: '', longitude: null } }, { id: 'video', data: { url: '' } }, { id: 'goods', data: null })
    for (const list of [of('banner').banners, of('nav').navs, of('coupon').coupons]) list.unshift(null)
    for (const coupon of of('coupon').coupons) if (coupon) coupon.is_receive = 1
  })
  await open('/')
  await topPage(page).getByText('今日推荐').waitFor()
  expect(await topPage(page).getByText('立即领取').count()).toBeGreaterThan(3)
  expect(await topPage(page).getByText('已领取').count()).toBe(0)
  expect(faults).toEqual([])
})

test('the keyboard reaches a goods card and opens it', async () => {
  const { page, open } = await visit()
  await open('/')
  await topPage(page).getByRole('link', { name: '抱抱小熊' }).first().focus()
  await page.keyboard.press('Enter')
  await expect.poll(() => route(page)).toBe('/pages/goods/goods')
})
