import { expect, test } from 'vitest'
import { addressIn, alongside, ask, topPage, visit, type Visit } from './mall'

/** From the goods page to the checkout, with the fifteenth of each month. */
async function choose({ page }: Visit) {
  const top = topPage(page)
  await top.getByRole('button', { name: '立即购买' }).click()
  await top.getByRole('button', { name: '选择配送日期' }).click()
  await top.getByRole('button', { name: '15', exact: true }).click()
  await top.getByRole('dialog').getByRole('button', { name: '立即购买' }).click()
}

/** Pays what the checkout on top shows, and opens the order. */
async function payAndSee(shopper: Visit) {
  const { page } = shopper
  const top = topPage(page)
  await top.getByRole('button', { name: /^去支付/ }).click()
  await page.getByText('支付方式').waitFor()
  expect(await page.getByText('货到付款').count()).toBe(0)
  await page.getByRole('button', { name: '提交订单' }).last().click()
  for (const digit of '123456') await page.getByRole('button', { name: digit, exact: true }).click()
  await page.getByText('订单提交成功').waitFor()
  await top.getByRole('button', { name: '查看订单' }).click()
  await top.getByText('每日坚果').first().click()
  await top.getByText('配送周期').waitFor()
  return new URLSearchParams(page.url().split('?').at(-1)).get('id')!
}

test('somebody buys by the month, puts one delivery off, and has another confirmed', async () => {
  const shopper = await visit()
  const { page } = shopper
  await shopper.signIn()
  const top = topPage(page)
  await shopper.open('/plugins/weekly_buy/index/index')
  await top.getByText('每日坚果').first().click()
  await choose(shopper)
  await top.getByText('￥47.00x3期').waitFor()
  const id = await payAndSee(shopper)

  const owner = await alongside(shopper, '13800000002')
  await owner.open('/pages/index/index')
  await ask(owner, 'app_admin', 'send', { id, status: 1, is_express: 1, express: '拾光速运', express_no: 'SG2600500001', week_number: 1 })

  await top.getByText('第2期').click()
  await top.getByRole('button', { name: '顺延' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await top.getByText('已顺延', { exact: true }).waitFor()
  await top.getByRole('button', { name: '更多期次' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '第1期' }).click()
  await top.getByText('SG2600500001').waitFor()
  await top.getByRole('button', { name: '确认收货' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await top.getByText('已收货').waitFor()
  expect(shopper.faults).toEqual([])
})

test('each delivery that is picked up has a code of its own', async () => {
  const shopper = await visit()
  const { page } = shopper
  await shopper.signIn()
  const top = topPage(page)
  await shopper.open('/plugins/weekly_buy/goods/goods?id=203')
  await choose(shopper)
  await top.getByRole('tab', { name: '上门自提' }).click()
  await payAndSee(shopper)
  await top.getByText('第1期').click()
  await top.getByRole('button', { name: '核销码' }).click()
  const counterPage = await addressIn(page.getByAltText('核销二维码'))

  const clerk = await alongside(shopper, '13800000004')
  const counter = topPage(clerk.page)
  await clerk.open(counterPage)
  await counter.getByText('当前期数：第1期').waitFor()
  await counter.getByRole('button', { name: '核销订单' }).click()
  await counter.getByText('订单已核销').waitFor()

  await page.getByRole('button', { name: '关闭' }).click()
  await top.getByText('已收货').waitFor()
  await page.goBack()
  await top.getByText('已核销').waitFor()
  await top.getByText('第2期：待核销').waitFor()
  expect([...shopper.faults, ...clerk.faults]).toEqual([])
})
