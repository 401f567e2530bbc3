import { expect, test } from 'vitest'
import { topPage, visit, type Visit } from './mall'

/** Pays at the checkout and opens the order. */
async function pay({ page }: Visit, price: string) {
  const top = topPage(page)
  await top.getByRole('button', { name: `去支付 ￥${price}` }).click()
  await page.getByText('支付方式').waitFor()
  await page.getByRole('button', { name: '提交订单' }).last().click()
  for (const digit of '123456') await page.getByRole('button', { name: digit, exact: true }).click()
  await top.getByRole('button', { name: '查看订单' }).click()
}

test('eight variants are bought wholesale, and the same ones lie in the cart', async () => {
  const shopper = await visit()
  await shopper.signIn()
  await shopper.open('/plugins/wholesale/index/index')
  const top = topPage(shopper.page)
  await top.getByText('重磅纯棉圆领短袖').click()
  await top.getByRole('button', { name: '立即购买' }).click()
  const picker = shopper.page.getByRole('dialog')
  const type = async (size: string, number: string) => {
    const field = picker.getByRole('group', { name: size, exact: true }).getByRole('textbox')
    await field.fill(number)
    await field.press('Tab')
  }
  async function enter() {
    await picker.getByRole('button', { name: /^薄荷绿/ }).click()
    for (const size of ['S', 'M', 'L', 'XL']) await type(size, '1')
    await picker.getByRole('button', { name: /^海盐蓝/ }).click()
    for (const size of ['S', 'M', 'L', 'XL']) await type(size, '1')
  }
  await enter()
  await picker.getByRole('button', { name: '立即购买' }).click()
  await shopper.page.getByText('至少采购10件').last().waitFor()
  await type('XL', '3')
  await picker.getByRole('button', { name: '加入购物车' }).click()
  await shopper.page.getByText('添加成功').waitFor()
  await picker.waitFor({ state: 'hidden' })

  await top.getByRole('button', { name: '立即购买' }).click()
  await enter()
  await type('XL', '3')
  await picker.getByText('￥474.00').waitFor()
  await picker.getByRole('button', { name: '立即购买' }).click()
  await top.getByText('共10件').first().waitFor()
  expect(await top.getByText(/尺码：/).count()).toBe(8)
  await pay(shopper, '474.00')
  await top.getByText('474.00').first().waitFor()
  await shopper.open('/pages/cart/cart')
  await top.getByText('￥474.00').waitFor()
  expect(shopper.faults).toEqual([])
})
