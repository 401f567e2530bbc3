import { expect, test } from 'vitest'
import { signInMerchant, topPage, visit, type Visit } from './mall'
import { promised } from './promised'

/** Optional, because only some records have them, or have them under this name. */
const inSome = [
  'goods_info', 'name', 'pic_url', 'num', 'cover_pic', 'status_cn', 'refund_status_cn', 'code',
  'identity', 'is_admin', 'action_status', 'is_show_apply', 'is_show_refund', 'is_show_confirm', 'is_goods_audit', 'is_show_express',
  'seller_remark',
]

/** Somebody at work for a back end that answers no more than it must. */
async function atWork(mobile: string) {
  const worker = await visit()
  await worker.signIn(mobile)
  await worker.page.route(/\/api\?/, async (route) => {
    const name = new URL(route.request().url()).searchParams.get('r')!
    const reply = await (await route.fetch()).json()
    const data: any = promised(name, reply.data, inSome)
    // An item in its editor may leave out whatever it doesn't have, so every field is optional.
    if (name.endsWith('/goods-edit')) data.form = reply.data.form
    // Only lists call an after-sale request's state so, and say whether an order's freight shows.
    if (name === 'app_admin/refund-detail') data.detail.refund_status_cn = null
    if (name === 'app_admin/order-detail') data.is_show_express = null
    await route.fulfill({ json: { ...reply, data } })
  })
  return worker
}
const top = ({ page }: Visit) => topPage(page)
const press = (of: Visit, name: string | RegExp) => top(of).getByRole('button', { name, exact: true }).first().click()
const answer = (of: Visit, name: string) => top(of).getByRole('dialog').last().getByRole('button', { name, exact: true }).click()

test('offices work with replies that hold the required fields alone', async () => {
  const merchant = await atWork('13800000003')
  await signInMerchant(merchant)
  await merchant.open('/plugins/mch/mch/order/order')
  const order = top(merchant).locator('article').first()
  await order.getByRole('button', { name: '发货' }).click()
  await answer(merchant, '确认')
  await press(merchant, '快递公司 未选择')
  await answer(merchant, '确定')
  await top(merchant).getByLabel('快递单号').fill('SG2600800001')
  await press(merchant, '确认发货')
  await order.getByText('待收货').waitFor()
  await merchant.open('/plugins/mch/mch/goods/goods')
  const onSale = await top(merchant).locator('article').first().getByRole('heading').innerText()
  await press(merchant, `更多操作：${onSale}`)
  await press(merchant, '编辑')
  await press(merchant, '保存')
  await answer(merchant, '确认')
  await merchant.told('保存成功')
  await top(merchant).getByRole('heading', { name: onSale }).waitFor()

  const owner = await atWork('13800000002')
  await owner.open('/pages/app_admin/goods/goods')
  const item = top(owner).locator('article').first()
  await item.getByRole('button', { name: '更多操作' }).click()
  await press(owner, '编辑')
  await press(owner, /^商品名称/)
  await top(owner).getByPlaceholder('请输入商品名称').fill('刻字积木火车')
  await press(owner, '上架')
  await answer(owner, '确认')
  await owner.told('商品已上架')
  await item.getByText('刻字积木火车').waitFor()
  await owner.open('/pages/app_admin/order/order?refund=1')
  const ball = top(owner).locator('article', { hasText: '五号训练足球' })
  await ball.getByRole('button', { name: '同意' }).click()
  await answer(owner, '确认')
  await ball.getByRole('link').click()
  await press(owner, '退款')
  await answer(owner, '确认')
  await owner.told('已退款')
  await owner.page.goBack()
  await ball.getByText('已退款').waitFor()
  await owner.open('/pages/app_admin/order/order?status=1')
  const unsent = top(owner).locator('article').first()
  await unsent.getByRole('link').click()
  await press(owner, '备注')
  await top(owner).getByPlaceholder(/备注内容/).fill('易碎')
  await answer(owner, '确认')
  await owner.page.goBack()
  await unsent.getByText('商家备注 易碎').waitFor()
  expect(await unsent.innerText()).toContain('含运费')

  const clerk = await atWork('13800000004')
  await clerk.open('/plugins/clerk/order/order?status=1')
  await top(clerk).locator('article', { hasText: '珐琅小茶壶' }).getByRole('button', { name: '核销' }).click()
  await press(clerk, '核销订单')
  await top(clerk).getByText('订单已核销').waitFor()
  await clerk.open('/plugins/clerk/order/order?status=2')
  const card = top(clerk).locator('article', { hasText: '手冲咖啡十杯卡' }).first()
  await card.getByRole('button', { name: '核销' }).click()
  await press(clerk, '核销卡券')
  await answer(clerk, '确定')
  await answer(clerk, '确认')
  await clerk.page.goBack()
  await card.getByText('剩余9次').waitFor()
  expect([...merchant.faults, ...owner.faults, ...clerk.faults]).toEqual([])
})
