import type { Route } from 'playwright-core'
import { expect, test } from 'vitest'
import { leaveTyped, nextCalls, topPage, visit } from './mall'

test('a shopper cancels an order and gets the money back, follows a parcel, confirms and reviews it', async () => {
  const { page, open, signIn, told, faults } = await visit()
  await signIn()
  const changes: string[] = []
  page.on('request', (request) => request.method() === 'POST' && changes.push(/r=([^&]*)/.exec(request.url())?.[1] ?? ''))
  const press = (name: string) => topPage(page).getByRole('button', { name, exact: true }).first().click()
  const agree = (name = '确定') => page.getByRole('alertdialog').getByRole('button', { name }).click()
  await open('/pages/order/index/index?status=1')
  await topPage(page).getByText(/^请在 .* 内付款/).waitFor()
  await press('去支付')
  await page.getByRole('button', { name: '提交订单' }).click()
  for (const digit of '123456') await topPage(page).getByRole('button', { name: digit, exact: true }).click()
  await topPage(page).getByText('135积分').waitFor()
  await press('查看订单')
  await topPage(page).getByRole('link', { name: '待发货' }).first().click()
  await topPage(page).getByRole('button', { name: '申请退款' }).click()
  await agree('申请退款')
  await topPage(page).getByText(/商家同意后，￥135.90 退回账户余额/).waitFor()
  await page.request.post(new URL('/demo-desk', page.url()).href, { form: { section: '订单', agree: '1024' } })
  await open('/pages/user-center/user-center')
  await topPage(page).getByText('500.00').waitFor()

  await open('/pages/order/index/index')
  await press('搜索我的订单')
  await topPage(page).getByRole('searchbox').fill('耳机')
  await press('搜索')
  await topPage(page).getByText('没有更多了').waitFor()
  await topPage(page).getByRole('link', { name: '头戴式降噪耳机' }).click()
  await topPage(page).getByText('快递单号: SG2600417733').click()
  await topPage(page).getByText('运输中').waitFor()
  await page.goBack()
  // The list reads the order again. What it answers comes late, and tells of the time before the goods were confirmed.
  let release = () => {}
  const confirmed = new Promise<void>((resolve) => (release = resolve))
  const holdBack = async (call: Route) => {
    const response = await call.fetch()
    await confirmed
    await call.fulfill({ response })
  }
  await nextCalls(page, /r=order\/detail/, holdBack)
  await page.goBack()

  await press('确认收货')
  await agree()
  await told('已确认收货')
  await Promise.all([page.waitForResponse(/r=order\/detail/), release()])
  await press('评价')
  await topPage(page).getByLabel('评价内容').fill('地铁上终于安静了')
  await leaveTyped(page)
  await page.getByRole('button', { name: '继续填写' }).click()
  await press('提交评价')
  await topPage(page).getByText('评价成功').waitFor()
  await topPage(page).getByText('查看订单').click()
  await topPage(page).getByText('已收货').waitFor()
  await expect.poll(() => topPage(page).getByRole('button', { name: '评价', exact: true }).count()).toBe(0)
  await open('/pages/comments/comments?goods_id=701')
  await topPage(page).getByText('地铁上终于安静了').waitFor()
  expect(changes.filter((route) => route.startsWith('order/'))).toEqual(['order/pay-data', 'order/apply-refund', 'order/confirm', 'order/appraise'])
  expect(faults).toEqual([])
})
