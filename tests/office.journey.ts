import { expect, test } from 'vitest'
import { alongside, ask, holdBack, loseAnswer, payFromBalance, topPage, visit, type Visit } from './mall'

const press = ({ page }: Visit, name: string) => topPage(page).getByRole('button', { name, exact: true }).first().click()
const dialogOf = ({ page }: Visit) => topPage(page).getByRole('dialog')
/** Taps twice, as far apart as a finger does it, so that the answer may come in between. */
async function confirm(of: Visit) {
  // Nobody answers a question before having read it. A tap that follows at once would belong to the one that asked it.
  await of.page.waitForTimeout(300)
  await dialogOf(of).getByRole('button', { name: '确认' }).dblclick({ delay: 60 })
}

/** Fills in the parcel of the open shipping page and sends it. */
async function sendParcel(of: Visit, express_no: string) {
  await press(of, '快递公司 未选择')
  await dialogOf(of).getByRole('button', { name: '确定' }).click()
  await topPage(of.page).getByLabel('快递单号').fill(express_no)
  await topPage(of.page).getByRole('button', { name: '确认发货' }).dblclick({ delay: 60 })
}

/** The buyer's two orders, one with goods of the mall and one with a merchant's, that wait for one payment. */
async function buyFromTwoShops(shopper: Visit) {
  const line = (id: number, goods_attr_id: number) => ({ id, attrs: [], num: 1, cat_id: 0, goods_attr_id })
  const list = [{ mch_id: 0, goods_list: [line(101, 101000), line(302, 302000)] }, { mch_id: 1, goods_list: [line(102, 102000)] }]
  await shopper.open(`/pages/order-submit/order-submit?mch_list=${encodeURIComponent(JSON.stringify(list))}`)
  await topPage(shopper.page).getByText(/^去支付/).click()
  await shopper.page.getByRole('button', { name: '提交订单' }).waitFor()
}

test('the owner changes a price and sends in two parcels, a merchant sends the rest, and the shopper sees it all', async () => {
  const shopper = await visit()
  await shopper.signIn()
  const owner = await alongside(shopper, '13800000002')
  const merchant = await visit()
  await merchant.context.addCookies(await shopper.context.cookies())
  await buyFromTwoShops(shopper)

  await owner.open('/pages/app_admin/order/order')
  const row = topPage(owner.page).locator('article').first()
  await row.getByText('珐琅小茶壶').waitFor()
  await row.getByRole('button', { name: '修改价格' }).click()
  await dialogOf(owner).getByLabel('商品总价').waitFor()
  // The field is ready for it, and the old price gives way.
  await owner.page.keyboard.type('120.5')
  await dialogOf(owner).getByLabel('运费').fill('3')
  await dialogOf(owner).getByText('￥123.50').waitFor()
  const answer = await holdBack(owner, 'app_admin/order-price')
  await confirm(owner)
  // What is typed before the answer would be lost when the dialog closes.
  await dialogOf(owner).getByLabel('运费').focus()
  await owner.page.keyboard.type('9')
  await dialogOf(owner).getByText('￥123.50').waitFor()
  await answer()
  await row.getByText('￥123.50').waitFor()

  // The shopper's page still has the old price, so nothing is paid.
  await payFromBalance(shopper)
  await shopper.page.getByText('商家修改了订单价格').first().waitFor()
  for (const shown of ['￥123.50', '￥45.00']) {
    await shopper.open('/pages/order/index/index?status=1')
    await shopper.page.reload()
    await topPage(shopper.page).locator('article', { hasText: shown }).getByRole('button', { name: '去支付' }).click()
    await payFromBalance(shopper)
    await topPage(shopper.page).getByText('订单提交成功').waitFor()
  }

  await owner.open('/pages/app_admin/index/index')
  await topPage(owner.page).getByRole('button', { name: /待发货订单/ }).click()
  await row.getByText('￥123.50').waitFor()
  for (const [at, express_no] of ['SG2600600001', 'SG2600600002'].entries()) {
    await row.getByRole('button', { name: '发货' }).click()
    if (!at) await topPage(owner.page).getByRole('checkbox', { name: '珐琅小茶壶' }).click()
    await sendParcel(owner, express_no)
    await topPage(owner.page).getByRole('tab', { name: '待发货' }).waitFor()
    if (!at) await row.getByText('部分发货').waitFor()
  }

  // Nobody shops on the merchant's phone, although this mall wants everybody to sign in.
  await merchant.page.route('**/*r=index/config*', async (route) => {
    const response = await route.fetch()
    const reply = await response.json()
    reply.data.mall.setting.is_must_login = 1
    await route.fulfill({ response, json: reply })
  })
  const tokens: (string | undefined)[] = []
  merchant.page.on('request', (request) => request.url().includes('r=mch/') && tokens.push(request.headers()['x-access-token']))
  await merchant.open('/plugins/mch/mch/order/order')
  await topPage(merchant.page).getByPlaceholder('请输入商家账号').fill('13800000003')
  await topPage(merchant.page).getByPlaceholder('请输入密码').fill('demo1234')
  await press(merchant, '登录')
  await topPage(merchant.page).getByText('订单管理').click()
  const order = topPage(merchant.page).locator('article').first()
  await order.getByText('林小满').waitFor()
  await order.getByRole('button', { name: '发货' }).click()
  await confirm(merchant)
  await sendParcel(merchant, 'SG2600600003')
  await order.getByText('待收货').waitFor()
  expect(new Set(tokens)).toEqual(new Set([undefined]))

  await shopper.open('/pages/order/index/index?status=3')
  await shopper.page.reload()
  await topPage(shopper.page).locator('article', { hasText: '￥45.00' }).getByRole('link').click()
  await topPage(shopper.page).getByText('SG2600600003').waitFor()
  await shopper.page.goBack()
  await topPage(shopper.page).locator('article', { hasText: '￥123.50' }).getByRole('link').click()
  await topPage(shopper.page).getByText('订单改价').waitFor()
  await topPage(shopper.page).getByText(/多个包裹/).click()
  for (const express_no of ['SG2600600001', 'SG2600600002']) await topPage(shopper.page).getByText(express_no).waitFor()
  expect([...owner.faults, ...merchant.faults, ...shopper.faults]).toEqual([])
})

test('two colleagues with one order: what the first has done shows before the second does anything', async () => {
  const owner = await visit()
  await owner.signIn('13800000002')
  await owner.open('/pages/app_admin/order/order')
  const row = topPage(owner.page).locator('article', { hasText: '待付款' })
  await row.getByRole('button', { name: '修改价格' }).click()
  await ask(owner, 'app_admin', 'order-price', { id: 1024, price: '99', express_price: '0' })
  await confirm(owner)
  await owner.told('没有生效：订单刚刚变为待付款，￥99.00')
  await row.getByText('合计 ￥99.00').waitFor()
  await dialogOf(owner).waitFor({ state: 'detached' })

  // A colleague sends one of the two items meanwhile. The other stays chosen, with what was typed for its parcel.
  await owner.open('/pages/app_admin/send/send?id=1020&status=1')
  const [first, second] = ['云朵缓震跑鞋', '重磅纯棉圆领短袖'].map((name) => topPage(owner.page).getByRole('checkbox', { name }))
  const id = (await ask(owner, 'app_admin', 'send-data', { id: 1020, status: 1 })).lines[0].id
  await first!.waitFor()
  await ask(owner, 'app_admin', 'send', { id: 1020, status: 1, is_express: 1, express: '拾光速运', express_no: 'SG2600700001', detail_ids: [id] })
  await sendParcel(owner, 'SG2600700002')
  await owner.told('有商品已经发出，请核对')
  await expect.poll(() => first!.isDisabled()).toBe(true)
  expect([await second!.isChecked(), await topPage(owner.page).getByLabel('快递单号').inputValue()]).toEqual([true, 'SG2600700002'])
  await topPage(owner.page).getByRole('button', { name: '确认发货' }).click()
  await owner.told('发货成功')
})

test('whoever goes back before the answer finds the order sent all the same', async () => {
  const owner = await visit()
  await owner.signIn('13800000002')
  await owner.open('/pages/app_admin/order/order?status=1')
  const row = topPage(owner.page).locator('article', { hasText: '云朵缓震跑鞋' })
  await row.getByRole('button', { name: '发货' }).click()
  await owner.demand({ route: 'app_admin/send', delay: 1500 })
  await sendParcel(owner, 'SG2600600009')
  await owner.page.goBack()
  await row.getByRole('button', { name: '发货' }).waitFor()
  await row.getByText('待收货').waitFor()

  // An order's own page also goes on when its dialog was confirmed and somebody goes back before the answer.
  await owner.open('/pages/app_admin/order/order')
  const unpaid = topPage(owner.page).locator('article', { hasText: '待付款' })
  await unpaid.getByRole('link').click()
  await press(owner, '强制取消')
  const answer = await holdBack(owner, 'app_admin/order-cancel')
  await confirm(owner)
  await owner.page.goBack()
  await unpaid.getByRole('button', { name: '强制取消' }).waitFor()
  await answer()
  await unpaid.waitFor({ state: 'detached' })
}, 60_000)

test('after-sale requests are agreed to, paid back once although an answer was lost, and exchanged', async () => {
  const shopper = await visit()
  await shopper.signIn()
  const owner = await alongside(shopper, '13800000002')
  await owner.open('/pages/app_admin/order/order?refund=1')
  const rowOf = (name: string) => topPage(owner.page).locator('article', { hasText: name }).first()

  // The buyer keeps this item and only wants the money back.
  const ball = rowOf('五号训练足球')
  await ball.getByRole('button', { name: '同意' }).click()
  await dialogOf(owner).getByText('是否同意用户仅退款（无需退货）申请?').waitFor()
  await confirm(owner)
  await ball.getByRole('button', { name: '退款' }).click()
  const amount = dialogOf(owner).getByLabel('退款金额')
  await amount.fill('89.01')
  await confirm(owner)
  await owner.told('退款金额不能超过￥89.00')
  await amount.fill('80')
  await loseAnswer(owner.page, '**/*r=app_admin/refund-pay')
  const payments: string[] = []
  owner.page.on('request', (request) => request.url().includes('refund-pay') && payments.push(request.method()))
  await dialogOf(owner).getByRole('button', { name: '确认' }).click()
  await owner.told('网络')
  await confirm(owner)
  await ball.getByText('已退款').waitFor()
  expect(payments).toEqual(['POST'])

  // For goods that come back, the owner has to choose the address where they go.
  const plant = rowOf('窗台小绿植')
  await plant.getByRole('button', { name: '售后理由' }).click()
  await dialogOf(owner).getByText('叶子在路上折断了').waitFor()
  await confirm(owner)
  // "同意" lies where the dialog's button was: a tap that follows at once would still belong to that.
  await owner.page.waitForTimeout(300)
  await plant.getByRole('button', { name: '同意' }).click()
  await dialogOf(owner).getByRole('radio', { name: '拾光小集售后组' }).click()
  await confirm(owner)
  await plant.getByText('待寄回商品').waitFor()

  // The replacement of an exchange goes out as a parcel.
  const tea = rowOf('明前绿茶')
  await tea.getByRole('button', { name: '发货' }).click()
  await sendParcel(owner, 'SG2600600004')
  await tea.getByText('已换货').waitFor()

  await shopper.open('/pages/order/refund-detail/refund-detail?id=8')
  await topPage(shopper.page).getByText('￥80.00', { exact: true }).waitFor()
  await shopper.open('/pages/order/refund-detail/refund-detail?id=7')
  await topPage(shopper.page).getByText('仓前街道海创路 12 号 3 号库').waitFor()
  await shopper.open('/pages/order/refund-detail/refund-detail?id=4')
  await topPage(shopper.page).getByText('SG2600600004').waitFor()
})
