import { expect, test } from 'vitest'
import { ask, startPaying, visit, type Visit } from './mall'

const balance = async (visitor: Visit) => (await ask(visitor, 'user', 'user_info', {}, 'get')).balance

async function type({ page }: Visit, password: string) {
  for (const digit of password) await page.getByRole('button', { name: digit, exact: true }).click()
}

async function openMall() {
  const shopper = await visit()
  await shopper.signIn()
  await shopper.open('/pages/cats/cats')
  await shopper.page.locator('.app-layout').waitFor()
  return shopper
}

test('a shopper pays from the balance, after a slip, and on the outside page', async () => {
  const shopper = await openMall()
  const { page, context, faults } = shopper
  await startPaying(shopper)
  await page.getByText('提交订单').click()
  await type(shopper, '654322')
  await page.getByText('支付密码错误，还可以输入4次').waitFor()
  expect(await balance(shopper)).toBe('500.00')
  await type(shopper, '123456')
  await expect.poll(() => page.title()).toBe('paid')
  expect(await balance(shopper)).toBe('480.10')

  await startPaying(shopper)
  await page.getByText('在线支付').click()
  const cashier = context.waitForEvent('page')
  await page.getByText('提交订单').click()
  await (await cashier).getByText('确认付款').click()
  await (await cashier).getByText('支付成功').waitFor()
  // Tabs of the test browser never lose the focus, so its coming back is told by hand.
  await page.evaluate(() => dispatchEvent(new Event('focus')))
  await expect.poll(() => page.title()).toBe('paid')
  expect(await balance(shopper)).toBe('480.10')
  expect(faults).toEqual([])
})

test('a payment whose reply got lost is neither given up nor made twice', async () => {
  const shopper = await openMall()
  const { page } = shopper
  await startPaying(shopper)
  await page.getByText('提交订单').click()
  await page.route(/payment\//, async (route) => {
    if (route.request().url().includes('payment/pay')) await route.fetch()
    await route.abort()
  })
  await type(shopper, '123456')
  await page.getByText('支付结果还没有确认').waitFor()
  expect(await page.getByRole('button', { name: '关闭' }).count()).toBe(0)
  expect(await page.title()).toBe('waiting')

  await page.unroute(/payment\//)
  await page.getByText('查询支付结果').click()
  await expect.poll(() => page.title()).toBe('paid')
  expect(await balance(shopper)).toBe('480.10')
})
