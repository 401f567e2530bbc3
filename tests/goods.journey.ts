import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Goods } from '@/core/records/goods'
import { exampleGoods } from '../demo/goods/data/goods'
import { ask, freshPage, holdBack, topPage, typeSignIn, visit } from './mall'

const goodsPage = (id: number) => `/pages/goods/goods?id=${id}`
const button = (page: Page, name: string) => topPage(page).locator('.goods-bar').getByRole('button', { name, exact: true })
const picker = (page: Page) => page.getByRole('dialog', { name: '选择规格' })

/** What the top page's address hands to the checkout. */
const handedOver = (page: Page) => {
  const [route, query] = page.url().split('?#')[1]!.split('?')
  return { route, shops: JSON.parse(new URLSearchParams(query).get('mch_list') ?? 'null') }
}

test('what is highlighted is what is bought', async () => {
  const { page, open, signIn, faults } = await visit()
  await signIn()
  const reply = page.waitForResponse(/r=goods\/detail/)
  await open(goodsPage(exampleGoods.groups))
  const { goods } = (await (await reply).json()).data as { goods: Goods }

  // The line can be tapped once the shop is known to be open.
  await page.getByRole('button', { name: '种颜色可选' }).click()
  await picker(page).getByText('奶油白', { exact: true }).click()
  await picker(page).getByText('XL', { exact: true }).click()
  await picker(page).getByRole('button', { name: '关闭' }).click()
  await topPage(page).getByText('奶油白，XL', { exact: true }).waitFor()

  await button(page, '立即购买').click()
  await picker(page).getByRole('button', { name: '加入购物车' }).click()
  await topPage(page).getByRole('link', { name: '购物车' }).getByText('1', { exact: true }).waitFor()

  await button(page, '立即购买').click()
  await picker(page).getByRole('button', { name: '立即购买' }).click()
  await expect.poll(() => handedOver(page).route).toBe('/pages/order-submit/order-submit')
  const [line] = handedOver(page).shops[0].goods_list
  const row = goods.attr.find((one) => one.id === line.goods_attr_id)!
  expect(row.attr_list.map((value) => value.attr_name)).toEqual(['奶油白', 'XL'])
  expect(line).toMatchObject({ id: exampleGoods.groups, num: 1 })
  expect(faults).toEqual([])
})

test('goods that cannot be had open no picker, and limits hold', async () => {
  const { page, open, told } = await visit()
  await open(goodsPage(exampleGoods.soldOut))
  await topPage(page).getByRole('button', { name: '规格' }).click()
  await told('已售罄')
  expect(await picker(page).count()).toBe(0)

  await open(goodsPage(exampleGoods.noRight))
  await topPage(page).getByRole('button', { name: '仅限会员购买' }).click()
  await told('您暂无权限购买该商品')
  expect(await picker(page).count()).toBe(0)

  await open(goodsPage(exampleGoods.limited))
  await button(page, '立即购买').click()
  for (let tap = 0; tap < 3; tap++) await picker(page).getByRole('button', { name: '增加' }).click()
  await told('该商品每人限购2件')
  expect(await picker(page).getByRole('textbox').inputValue()).toBe('2')
})

test('a closed mall sells nothing, and a refused favourite goes back', async () => {
  const { page, open, demand, signIn } = await visit()
  await signIn()
  await open(goodsPage(exampleGoods.plain))
  await demand({ route: 'user/favorite-add', reply: { code: 1, msg: '收藏已满', data: null } })
  await button(page, '收藏').click()
  await page.getByText('收藏已满').waitFor()
  expect(await button(page, '收藏').getAttribute('aria-pressed')).toBe('false')

  await demand({ route: 'index/status', reply: { code: 0, msg: '', data: [{ mch_id: 0, name: '商城', is_open: 2, auto_open_text: '明早九点开门' }] } })
  await page.reload()
  await page.getByText('明早九点开门').waitFor()
  expect(await button(page, '立即购买').count()).toBe(0)

  await demand({ route: 'index/status', status: 500, times: 2 })
  await page.reload()
  await topPage(page).getByRole('button', { name: '重新加载' }).click()
  await button(page, '立即购买').waitFor()
})

test('a tapped card is on the goods page before its record', async () => {
  const { page, open } = await visit()
  await open(goodsPage(exampleGoods.groups))
  const card = topPage(page).locator('.recommend .goods-card').first()
  await expect.poll(async () => {
    await topPage(page).evaluate((element) => (element.scrollTop = element.scrollHeight))
    return card.count()
  }).toBe(1)
  const name = (await card.locator('.t-omit-two, .t-omit').first().textContent())!.trim()
  const answer = await holdBack({ page }, 'goods/detail')
  let asked = 0
  page.on('request', (request) => (asked += Number(request.url().includes('r=goods/detail'))))
  await card.click()
  const heading = topPage(page).getByRole('heading', { name, exact: true })
  await heading.waitFor()
  const before = await heading.boundingBox()
  await answer()
  await button(page, '立即购买').waitFor()
  expect(await heading.boundingBox()).toEqual(before)
  // The tap on the card has already asked for the record, and the page must not ask again.
  expect(asked).toBe(1)
})

test('a card in a list sells only what can be had, and its large pictures lie over everything', async () => {
  const { page, open, told } = await visit()
  await open('/pages/goods/list?cat_id=5')
  const cart = (name: RegExp) => topPage(page).locator('.goods-card', { hasText: name }).getByRole('button', { name: '购买' })
  await cart(/圆领短袖/).click()
  await picker(page).getByRole('button', { name: '查看樱花粉大图' }).click()
  await page.getByRole('dialog', { name: '商品图片' }).waitFor()
  const uppermost = () => page.evaluate(() => document.elementFromPoint(innerWidth / 2, innerHeight - 40)?.closest('[role=dialog]')?.ariaLabel)
  await expect.poll(uppermost).toBe('商品图片')
  await page.goBack()
  expect(await picker(page).getByRole('button', { name: '樱花粉', exact: true }).getAttribute('aria-pressed')).toBe('true')
  await page.goBack()

  await open('/pages/goods/list?cat_id=6')
  await cart(/石英腕表/).click()
  await told('您暂无权限购买该商品')
  await open('/pages/goods/list?cat_id=1')
  await cart(/高山蓝莓/).click()
  await told('已售罄')
  expect(await picker(page).count()).toBe(0)
})

test('a guest who is asked to sign in comes back to the picker, at the price of members, and need not wait for the cart', async () => {
  const { page, open, told, demand, faults } = await visit()
  const buy = topPage(page).locator('.goods-card', { hasText: /每日坚果/ }).getByRole('button', { name: '购买' })
  await open('/pages/goods/list?cat_id=2')
  await buy.click()
  await picker(page).getByText('一个月装').click()
  await picker(page).getByRole('button', { name: '增加' }).click()
  await picker(page).getByText('189.90').waitFor()
  await picker(page).getByRole('button', { name: '加入购物车' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '登录' }).click()
  await typeSignIn(page)
  await page.goBack()
  await picker(page).getByText('170.91').waitFor()
  await demand({ route: 'cart/add', delay: 3000 })
  await picker(page).getByRole('button', { name: '加入购物车' }).dblclick()
  await told('正在加入购物车')
  // Somebody who looks again taps once more, and means the same pieces; another variant follows them.
  await buy.click()
  await picker(page).getByRole('button', { name: '加入购物车' }).click()
  await buy.click()
  await picker(page).getByText('一周装').click()
  await picker(page).getByRole('button', { name: '加入购物车' }).click()
  const inCart = async () => {
    const [shop] = (await ask({ page }, 'cart', 'list', {}, 'get')).list
    return shop?.list.map((line: any) => [line.attr_id, line.num]).sort()
  }
  await expect.poll(inCart).toEqual([[203000, 1], [203001, 2]])
  expect(faults).toEqual([])
})

test('after a cut line only the card that was tapped last opens its picker', async ({ skip }) => {
  const { page, context, open, told } = await visit()
  await open('/pages/goods/list?cat_id=5')
  const buy = topPage(page).locator('.goods-card').getByRole('button', { name: '购买' })
  await buy.first().waitFor()
  await page.waitForLoadState('networkidle')
  await context.setOffline(true)
  await buy.nth(0).click()
  await told('网络不通，请重试')
  const gaveUp = page.waitForEvent('requestfailed', (request) => request.resourceType() === 'fetch')
  await buy.nth(1).click()
  await gaveUp
  // From then on the page looks out for the line.
  await page.waitForTimeout(300)
  await context.setOffline(false)
  await picker(page).or(freshPage(page)).first().waitFor()
  skip(await freshPage(page).isVisible(), 'this browser asks for no picker again')
  await page.waitForLoadState('networkidle')
  expect(await picker(page).count()).toBe(1)
})

test('customer service learns of the item, and what nobody expects in its record stays text', async () => {
  const { page, open } = await visit()
  const change = (route: RegExp, edit: (data: any) => void) =>
    page.route(route, async (asked) => {
      const response = await asked.fetch()
      const json = await response.json()
      edit(json.data)
      await asked.fulfill({ response, json })
    })
  await change(/r=index\/config/, ({ mall }) => Object.assign(mall.setting, { show_contact_type: 2, web_service_url: 'https://chat.example/?visiter_id=' }))
  await change(/r=goods\/detail/, ({ goods }) => {
    const script = { innerHTML: '<img src="x:" onerror="document.title = 1">', limit: '每人限购2件' }
    Object.assign(goods, { goods_marketing: script, goods_marketing_award: script })
  })
  await open(goodsPage(exampleGoods.plain))
  await topPage(page).getByText('每人限购2件').waitFor()
  expect(await page.locator('img[src="x:"]').count()).toBe(0)
  await button(page, '客服').click()
  const chat = await page.getByTitle('网页').getAttribute('src')
  expect(JSON.parse(new URL(chat!).searchParams.get('product')!)).toMatchObject({ pid: exampleGoods.plain })
  // Phones load pages anew while somebody looks at another app.
  await page.reload()
  expect(await page.getByTitle('网页').getAttribute('src')).toBe(chat)
})
