import { expect, test } from 'vitest'
import { ask, drop, payFromBalance, topPage, visit } from './mall'

const orange = { id: 101, attrs: [], num: 1, cat_id: 0, goods_attr_id: 101000 }
const CHECKOUT = `/pages/order-submit/order-submit?mch_list=${JSON.stringify([{ mch_id: 0, goods_list: [orange] }])}`

test('a purchase goes on where the phone has dropped each of its pages, and is made once', async () => {
  const shopper = await visit()
  const { page, context, signIn, open, faults } = shopper
  await signIn()
  await open('/pages/cats/cats')
  await topPage(page).first().waitFor()
  await open(CHECKOUT)
  const top = topPage(page)
  await top.getByText('备注留言').click()
  await top.locator('textarea').fill('放门口')
  await top.locator('textarea').press('Enter')
  await top.getByText('翠苑街道').click()
  await top.getByText('愚园路').waitFor()
  await drop(page)
  await top.getByText('愚园路').click()
  await top.getByText('去支付').waitFor()
  for (const chosen of ['愚园路', '放门口']) expect(await top.innerText()).toContain(chosen)

  await drop(page)
  await top.getByText('去支付').click()
  await page.getByText('在线支付').click()
  const opened = context.waitForEvent('page')
  await page.getByText('提交订单').click()
  const cashier = await opened
  await drop(page)
  await top.getByText('订单已提交，等待付款').waitFor()
  await cashier.getByText('确认付款').click()
  await cashier.getByText('支付成功').waitFor()
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await top.getByText('订单提交成功').waitFor()

  const [order] = (await ask(shopper, 'order', 'list', { status: 0, page: 1 }, 'get')).list
  expect(order).toMatchObject({ is_pay: 1, address: expect.stringContaining('愚园路'), remark: '放门口' })
  expect(faults).toEqual([])
})

test.each([
  ['super member card', '/plugins/vip_card/buy/buy?id=1', '支付', '开通成功'],
  ['coupon of the points mall', '/plugins/integral_mall/coupon/coupon?id=3', '立即兑换', '兑换成功'],
])('whoever comes back after they have bought a %s still reads that they have it', async (_, url, button, words) => {
  const shopper = await visit()
  const { page } = shopper
  await shopper.signIn()
  await shopper.open(url)
  const top = topPage(page)
  await top.getByRole('button', { name: button, exact: true }).waitFor()
  // The card asks for a name.
  for (const field of await top.getByLabel('怎么称呼您').all()) await field.fill('满满')
  await top.getByRole('button', { name: button, exact: true }).click()
  await payFromBalance(shopper)
  await top.getByText(words).waitFor()
  await drop(page)
  await top.getByText(words).waitFor()
})
