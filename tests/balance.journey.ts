import { expect, test } from 'vitest'
import { ask, topPage, visit } from './mall'

test('a shopper recharges with a gift, sets a payment password, pays an order with it, and buys a level once', async () => {
  const { page, context, open, signIn, told, faults } = await visit()
  const top = topPage(page)
  const press = (name: string) => top.getByRole('button', { name, exact: true }).click()
  await signIn()
  await open('/pages/balance/balance')
  await top.getByText('500.00', { exact: true }).waitFor()
  // "fresh" takes the shopper's payment password away, so that the page asks for a new one.
  await ask({ page }, 'demo', 'payment', { fresh: 1 }, 'get')

  await press('充值')
  await top.getByRole('radio', { name: '500.00' }).click()
  // Whoever reads what a package brings has chosen it.
  await top.locator('.package-box', { hasText: '送10.00余额' }).getByRole('button', { name: '充值奖励' }).click()
  await top.getByRole('dialog').getByRole('button', { name: '立即充值' }).dblclick()
  // "提交订单" lies where the dialog's button was: a tap that follows at once would still belong to that.
  await page.waitForTimeout(300)
  const cashier = context.waitForEvent('page')
  await press('提交订单')
  await (await cashier).getByText('确认付款').click()
  await (await cashier).getByText('支付成功').waitFor()
  await (await cashier).close()
  await page.evaluate(() => dispatchEvent(new Event('focus')))
  await told('充值成功')
  await top.getByText('710.00').waitFor()
  await page.goBack()

  await press('设置密码')
  await top.getByPlaceholder('请输入密码').fill('24a680246')
  await top.getByPlaceholder('请确认密码').fill('246802')
  await press('确认')
  await top.getByText('余额支付密码设置成功').waitFor()

  await open('/pages/order/index/index?status=1')
  await press('去支付')
  await press('提交订单')
  for (const digit of '246802') await press(digit)
  await top.getByText('订单提交成功').waitFor()

  await open('/pages/balance/balance')
  await top.getByText('574.10', { exact: true }).waitFor()
  await top.getByText('充值赠送').waitFor()
  const lines = await top.locator('li').allInnerTexts()
  expect(lines.slice(0, 3).map((line) => line.split(/\s+/).at(-1))).toEqual(['-135.90', '+10.00', '+200.00'])
  await top.getByText('充值赠送').click()
  await top.getByText('￥710.00').waitFor()

  await open('/pages/member/upgrade/upgrade')
  await top.getByRole('button', { name: '立即升级' }).dblclick()
  await press('提交订单')
  for (const digit of '246802') await press(digit)
  await told('恭喜您成为金卡会员')
  await open('/pages/member/index/index')
  await top.getByText('金卡会员特权').waitFor()
  await top.getByText('￥475.10').waitFor()
  expect(faults).toEqual([])
})

test('a recharge that was paid while the phone had dropped its page is told of there', async () => {
  const { page, context, open, signIn, told } = await visit()
  const top = topPage(page)
  await signIn()
  await open('/pages/balance/recharge')
  await top.getByRole('radio', { name: '500.00' }).click()
  await top.getByRole('button', { name: '立即充值' }).click()
  const cashier = context.waitForEvent('page')
  await page.getByText('提交订单').click()
  await (await cashier).getByText('确认付款').waitFor()
  await page.reload()
  await top.getByText('我的账户').waitFor()
  await (await cashier).getByText('确认付款').click()
  await (await cashier).getByText('支付成功').waitFor()
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await told('充值成功')
})

test('a sum keeps its point, however a keyboard writes that', async () => {
  const { page, open, signIn } = await visit()
  await signIn()
  await open('/pages/balance/recharge')
  const field = topPage(page).getByLabel('手动输入')
  for (const typed of ['12。5', '１２．５', '12,5']) {
    await field.fill(typed)
    expect(await field.inputValue()).toBe('12.5')
  }
  // Whoever puts a sum right goes on where they are.
  await field.fill('120')
  await field.evaluate((input: HTMLInputElement) => input.setSelectionRange(2, 2))
  for (const sign of '。５') await page.keyboard.insertText(sign)
  expect(await field.inputValue()).toBe('12.50')
})
