import { expect, test } from 'vitest'
import { ask, holdBack, payFromBalance, topPage, visit, type Visit } from './mall'

async function enter(route: string) {
  const shopper = await visit()
  await shopper.signIn()
  await shopper.open(route)
  await shopper.page.locator('.app-layout').waitFor()
  return shopper
}

const orange = { id: 101, attrs: [], num: 1, cat_id: 0, goods_attr_id: 101000 }
const checkoutOf = (mch_id: number, ...goods_list: object[]) => `/pages/order-submit/order-submit?mch_list=${JSON.stringify([{ mch_id, goods_list }])}`

/** Changes what the back end answers on a route before the page reads it. */
const rewrite = ({ page }: Visit, url: RegExp, change: (data: any) => void) =>
  page.route(url, async (route) => {
    const response = await route.fetch()
    const reply = await response.json()
    change(reply.data)
    await route.fulfill({ response, json: reply })
  })

const newOrders = async (shopper: Visit) => (await ask(shopper, 'order', 'list', { status: 0, page: 1 }, 'get')).list.filter((order: any) => Date.parse(order.created_at) > Date.now() - 600_000)

test('a shopper buys from two shops with a coupon, and every screen tells the same sum', async () => {
  const shopper = await enter('/pages/cart/cart')
  const { page, faults } = shopper
  await ask(shopper, 'coupon', 'receive', { coupon_id: 1 })
  await ask(shopper, 'cart', 'add', { goods_id: 101, attr: 101000, num: 1 })
  await ask(shopper, 'cart', 'add', { goods_id: 102, attr: 102001, num: 1 })
  await page.reload()

  await page.getByRole('button', { name: '增加' }).last().click()
  await page.getByText('￥164.80').waitFor()
  await page.getByText('去结算').click()

  // Two cases of oranges and two boxes of strawberries: 79.80 and 85.00, both without freight.
  await page.getByText('去支付 ￥164.80').waitFor()
  await page.getByText('1张可用').click()
  await topPage(page).getByRole('checkbox', { name: /选择新人见面礼/ }).click()
  await page.getByRole('button', { name: '关闭' }).click()
  await page.getByText('翠苑街道').click()
  await page.getByText('愚园路').click()
  await page.getByText('愚园路').waitFor()
  await page.getByText('去支付 ￥154.80').dblclick()

  await page.getByText('154.80', { exact: true }).waitFor()
  await payFromBalance(shopper)
  await page.getByText('订单提交成功').waitFor()
  await topPage(page).getByText('￥154.80').waitFor()

  const placed = await newOrders(shopper)
  expect(placed.map((order: any) => [order.total_pay_price, order.is_pay, order.address.includes('愚园路')]).sort()).toEqual([
    ['69.80', 1, true],
    ['85.00', 1, true],
  ])
  expect((await ask(shopper, 'cart', 'list', {}, 'get')).list).toEqual([])
  expect((await ask(shopper, 'user', 'user_info', {}, 'get')).balance).toBe('345.20')
  expect(faults).toEqual([])
})

test.each(['cart/list', 'goods/new-recommend'])('nothing in the cart jumps when %s answers late', async (route) => {
  const shopper = await enter('/pages/cart/cart')
  const { page } = shopper
  await ask(shopper, 'cart', 'add', { goods_id: 101, attr: 101000, num: 1 })
  await page.addInitScript(() => {
    const jumps: unknown[] = []
    new PerformanceObserver((list) => jumps.push(...list.getEntries())).observe({ type: 'layout-shift', buffered: true })
    Object.assign(window, { jumps })
  })
  await shopper.demand({ route, delay: 600 })
  await page.reload()
  await topPage(page).locator('.recommend .goods-card').first().waitFor()
  await page.waitForTimeout(300)
  const far = await page.evaluate(() => (window as any).jumps.reduce((sum: number, { value }: { value: number }) => sum + value, 0))
  expect(far).toBeLessThan(0.01)
})

test('the cart shows a new number at once, sends the last one, and takes back what was refused', async () => {
  const shopper = await enter('/pages/cart/cart')
  const { page, told } = shopper
  await ask(shopper, 'cart', 'add', { goods_id: 101, attr: 101000, num: 1 })
  await page.reload()
  const more = page.getByRole('button', { name: '增加' })
  await more.waitFor()

  let answer = await holdBack(shopper, 'cart/edit')
  for (let tap = 0; tap < 4; tap++) await more.click()
  await page.getByText('￥199.50').waitFor()
  await answer()
  const kept = async () => (await ask(shopper, 'cart', 'list', {}, 'get')).list[0].list[0].num
  await expect.poll(kept).toBe(5)

  await shopper.demand({ route: 'cart/edit', reply: { code: 1, msg: '库存不足', data: null } })
  answer = await holdBack(shopper, 'cart/edit')
  await more.click()
  await page.getByText('￥239.40').waitFor()
  await answer()
  await told('库存不足')
  await page.getByText('￥199.50').waitFor()
  expect(await kept()).toBe(5)

  // The line is deleted on another phone.
  const { id } = (await ask(shopper, 'cart', 'list', {}, 'get')).list[0].list[0]
  await ask(shopper, 'cart', 'delete', { ids: [id] })
  await more.click()
  await page.getByText('购物车还是空的哦').waitFor()
})

test('a submit whose reply got lost makes one order, also when it is sent again', async () => {
  const shopper = await enter(checkoutOf(0, orange))
  const { page } = shopper
  await page.route(/order\/submit/, async (route) => {
    await route.fetch()
    await route.abort()
  })
  await page.getByText('去支付 ￥47.90').click()
  // The page can't know whether the order was placed, and offers to look.
  await page.getByText('查看订单是否已提交').waitFor()
  await page.unroute(/order\/submit/)
  // The next person on the same phone is not asked about that order; the buyer is, even after a reload.
  await shopper.signIn('13800000002')
  await page.reload()
  await page.getByText('去支付 ￥47.90').waitFor()
  await shopper.signIn()
  await page.reload()
  await page.getByText('查看订单是否已提交').click()
  await expect.poll(() => page.url()).toMatch(/\/pages\/order\/index\/index$/)
  // Only whoever has seen the list knows what has become of the order.
  await topPage(page).getByText('山谷脐橙').first().waitFor()

  await page.goBack()
  await page.getByText('去支付 ￥47.90').click()
  await page.getByText('支付方式').waitFor()
  await page.getByRole('button', { name: '关闭' }).click()
  await page.getByText('查看待付款订单').click()
  await expect.poll(() => page.url()).toContain('/pages/order/index/index?status=1')
  expect(await newOrders(shopper)).toHaveLength(1)
})

test('a cart is bought once, whatever happens while it is paid', async () => {
  const shopper = await enter('/pages/cart/cart')
  const { page } = shopper
  await ask(shopper, 'cart', 'add', { goods_id: 101, attr: 101000, num: 1 })
  await page.reload()
  await page.getByText('去结算').click()
  const address = page.url()
  await page.getByText('去支付 ￥47.90').click()
  await page.getByText('支付方式').waitFor()
  await page.reload()
  await page.getByText('查看待付款订单').click()
  await expect.poll(() => page.url()).toContain('/pages/order/index/index?status=1')
  await topPage(page).getByText('山谷脐橙').first().waitFor()
  // Nobody leaves the list before the phone has noted what they saw there.
  await page.waitForFunction(() => Object.values(localStorage).some((text) => text.includes('"isSeen":true')))
  await page.goto(address)
  await page.getByText('可能已经下单').waitFor()
  expect(await newOrders(shopper)).toHaveLength(1)

  // The payment arrives, its answer does not, and the phone drops the page.
  await shopper.open(checkoutOf(0, orange))
  await page.getByText('去支付 ￥47.90').click()
  await page.getByText('支付方式').waitFor()
  await page.route(/payment\/open/, (route) => route.abort())
  await page.route(/payment\/pay/, async (route) => {
    await route.fetch()
    await route.abort()
  })
  await payFromBalance(shopper)
  await expect.poll(async () => (await newOrders(shopper))[0].is_pay).toBe(1)
  await page.reload()
  await page.getByText('订单提交成功').waitFor()
})

test('an order that was cancelled or paid on another phone says so under its open pay sheet', async () => {
  const shopper = await enter('/pages/cart/cart')
  const { page, told } = shopper
  await ask(shopper, 'cart', 'add', { goods_id: 101, attr: 101000, num: 1 })
  await page.reload()
  await page.getByText('去结算').click()
  await page.getByText('去支付 ￥47.90').click()
  await page.getByText('支付方式').waitFor()
  const [{ id }] = await newOrders(shopper)
  await ask(shopper, 'order', 'cancel', { id })
  await payFromBalance(shopper)
  await told('订单已取消，没有产生扣款')

  async function payElsewhere() {
    const [again] = await newOrders(shopper)
    const { pay_id } = await ask(shopper, 'order', 'pay-data', { id: again.id })
    const { trade_no } = await ask(shopper, 'payment', 'open', { id: pay_id })
    await ask(shopper, 'payment', 'pay', { id: pay_id, trade_no, pay_type: 'balance', pay_password: '123456' })
  }
  await page.getByText('去支付 ￥47.90').click()
  await page.getByText('支付方式').waitFor()
  await payElsewhere()
  await page.getByRole('button', { name: '关闭' }).click()
  await page.getByText('订单提交成功').waitFor()
  expect((await ask(shopper, 'user', 'user_info', {}, 'get')).balance).toBe('452.10')

  await shopper.open(checkoutOf(0, orange))
  await page.getByText('去支付 ￥47.90').click()
  await page.getByText('支付方式').waitFor()
  await page.reload()
  await page.getByText('查看待付款订单').waitFor()
  await payElsewhere()
  await page.getByText('查看待付款订单').click()
  await page.getByText('订单提交成功').waitFor()
})

test('the checkout keeps an address for each way of delivery, and waits for pictures', async () => {
  const shopper = await enter(checkoutOf(0, orange))
  const { page, open, told } = shopper
  const top = topPage(page)
  await top.getByText('翠苑街道').click()
  await top.getByText('愚园路').click()
  await top.getByText('愚园路').waitFor()
  await top.getByRole('tab', { name: '上门自提' }).click()
  await top.getByText('提货人').waitFor()
  await top.getByRole('tab', { name: '快递配送' }).click()
  await top.getByText('愚园路').waitFor()

  await open(checkoutOf(2, { ...orange, id: 306, goods_attr_id: 306000 }))
  await top.getByText('展开其余').click()
  const upload = await holdBack(shopper, 'upload/file')
  const chooser = page.waitForEvent('filechooser')
  await top.getByText('上传图片').click()
  const picture = await page.screenshot({ clip: { x: 0, y: 0, width: 40, height: 40 } })
  await (await chooser).setFiles({ name: 'wish.png', mimeType: 'image/png', buffer: picture })
  await top.getByText('去支付 ￥68.00').click()
  await told('还有图片没有上传完成')
  await upload()
  await top.getByLabel('上传中').waitFor({ state: 'detached' })
  await top.getByText('去支付 ￥68.00').click()
  await top.getByText('请填写交货日期').first().waitFor()
  await top.getByText('最晚哪天拿到').click()
  await top.getByText('确定', { exact: true }).click()
  await top.getByText('上午', { exact: true }).click()
  await top.getByText('去支付 ￥68.00').click()
  await page.getByText('支付方式').waitFor()
  const [order] = await newOrders(shopper)
  expect(order.order_form.find(({ key }: any) => key === 'img_upload').value).toHaveLength(1)
})

test('what was sold, spent or packed meanwhile leaves a way on', async () => {
  const shopper = await enter('/pages/cart/cart')
  const { page, open, told } = shopper
  const top = topPage(page)
  await ask(shopper, 'cart', 'add', { goods_id: 101, attr: 101000, num: 5 })
  await rewrite(shopper, /cart\/list/, ({ list }) => (list[0].list[0].stock = 2))
  await page.reload()
  await top.getByRole('button', { name: '减少' }).click()
  await top.getByText('￥79.80').waitFor()

  await ask(shopper, 'coupon', 'receive', { coupon_id: 1 })
  await open(checkoutOf(0, { ...orange, num: 2 }))
  await top.getByText('1张可用').click()
  const elsewhere = { mch_id: 0, goods_list: [{ ...orange, num: 3 }], user_coupon_id: 1, goods_form: {} }
  const form_data = { list: [elsewhere], send_type: 0, address_id: 0 }
  const { address, total_price } = await ask(shopper, 'order', 'preview', { form_data })
  await ask(shopper, 'order', 'submit', { form_data: { ...form_data, address_id: address.id }, total_price, token: 'elsewhere' })
  await top.getByRole('checkbox', { name: /选择新人见面礼/ }).click()
  await told('已失效')
  await top.getByText('可用优惠券(0)').first().waitFor()
  await top.getByRole('button', { name: '关闭' }).click()

  await shopper.demand({ route: 'order/preview', reply: { code: 1, msg: '山谷脐橙 库存不足', data: null } })
  await top.getByRole('tab', { name: '同城配送' }).click()
  await top.getByRole('alert').getByText('库存不足').waitFor()
  await top.getByRole('button', { name: '返回' }).last().click()
  await expect.poll(() => page.url()).toContain('/pages/cart/cart')

  await rewrite(shopper, /order\/preview/, ({ mch_list: [shop] }) => {
    shop.composition_list = [{ type: 1, total_price: '39.90', composition_price: '5.00', goods_list: shop.goods_list }]
    delete shop.goods_list
  })
  await open(checkoutOf(0, orange))
  await top.getByText('固定套餐').waitFor()
  await top.getByText('去支付 ￥47.90').waitFor()
})

test.each([
  ['没有读到要结算的商品', 'mch_list=%7B%'],
  ['这个活动暂时无法结算', 'preview_url=https%3A%2F%2Felsewhere.example%2Fapi&submit_url=https%3A%2F%2Felsewhere.example%2Fapi&mch_list=[{"mch_id":0,"goods_list":[{"id":101}]}]'],
])('tells "%s" and calls nothing', async (text, query) => {
  const { page } = await enter('/pages/cats/cats')
  const called: string[] = []
  page.on('request', (request) => /r=.*preview|elsewhere/.test(request.url()) && called.push(request.url()))
  await page.evaluate((query) => (location.hash = `#/pages/order-submit/order-submit?${query}`), query)
  await page.getByText(text).waitFor()
  await topPage(page).locator('.app-button', { hasText: '返回' }).click()
  await expect.poll(() => page.url()).toContain('/pages/cats/cats')
  expect(called).toEqual([])
})
