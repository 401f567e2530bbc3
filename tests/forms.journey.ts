import { expect, test } from 'vitest'
import { topPage, visit, type Visit } from './mall'

async function payFromBalance({ page }: Visit) {
  await page.getByRole('button', { name: '提交订单' }).click()
  for (const digit of '123456') await page.getByRole('button', { name: digit, exact: true }).click()
}

test('a train made to measure costs what its form says, on every page, and the order keeps the answers', async () => {
  const shopper = await visit()
  const { page, open, signIn, told, faults } = shopper
  const top = topPage(page)
  const press = (name: string) => top.getByRole('button', { name, exact: true }).first().click()
  await signIn()
  await open('/pages/goods/goods?id=808')
  await press('立即购买')
  const picker = page.getByRole('dialog', { name: '选择规格' })
  await picker.getByText('原木').click()
  await picker.getByRole('button', { name: '增加' }).click()
  await picker.getByRole('button', { name: '下一步' }).click()

  await top.getByText('￥196', { exact: true }).waitFor()
  await top.getByText('要', { exact: true }).click()
  await top.getByLabel('贺卡上写什么').fill('生日快乐')
  await top.getByText('小树').click()
  await top.getByText('请完整阅读').click()
  const agree = page.getByRole('button', { name: '同意', exact: true })
  await agree.click({ force: true })
  await page.getByText('一、定制商品').evaluate((text) => text.scrollTo(0, text.scrollHeight))
  await agree.click()
  await top.getByLabel('孩子的名字').fill('xiaoman')
  // Nobody is led to the till with another number than the one that was typed.
  await top.getByPlaceholder('2 - 10').fill('70')
  await press('提交并结算')
  await told('请输入2到10之间的整数')
  await top.getByPlaceholder('2 - 10').fill('7')
  // What is typed last counts, though its field was never left: (98 + 7 × 6 + 8 + 20) × 2.
  await top.getByRole('button', { name: '提交并结算' }).dblclick()
  await top.getByText('暂无可用', { exact: true }).waitFor()
  await top.getByText(/去支付 ￥336\.00/).click()
  await payFromBalance(shopper)
  await top.getByText('订单提交成功').waitFor()
  await press('查看订单')
  await top.locator('.order-card', { hasText: '积木火车' }).first().getByRole('link').first().click()
  await top.getByText('￥336.00').first().waitFor()
  await press('定制积木火车')
  for (const answer of ['xiaoman', '生日快乐', '礼盒', '￥336']) await top.getByText(answer, { exact: true }).first().waitFor()
  expect(faults).toEqual([])
})

test('forms of decoration pages are sent once, paid for by their own prices, and refused in words when they are full', async () => {
  const shopper = await visit()
  const { page, open, signIn, faults } = shopper
  const top = topPage(page)
  await signIn()
  await open('/pages/index/index?page_id=9')
  await top.getByLabel('预订人').fill('林小满')
  await top.getByRole('button', { name: '预订', exact: true }).click()
  await page.getByText('名额已经订满').waitFor()
  await page.getByRole('button', { name: '确定', exact: true }).click()

  await open('/pages/index/index?page_id=8')
  await top.getByLabel('联系人').fill('林小满')
  await top.getByRole('button', { name: '下个月' }).click()
  for (const day of ['10', '12']) await top.getByRole('button', { name: new RegExp(`-${day}$`) }).click()
  await top.getByRole('radio', { name: '儿童票' }).click()
  await top.getByRole('button', { name: '增加' }).click()
  await top.getByText('￥354', { exact: true }).waitFor()
  await top.getByRole('button', { name: '去支付' }).dblclick()
  await top.getByText(/去支付 ￥354\.00/).click()
  // Given up at the till, and tried again.
  await page.getByRole('button', { name: '关闭' }).click()
  await top.getByText('提交失败').waitFor()
  await top.getByRole('button', { name: '重新提交' }).click()
  await top.getByRole('button', { name: '去支付' }).click()
  await top.getByText(/去支付 ￥354\.00/).click()
  await payFromBalance(shopper)
  await top.getByText('提交成功!').waitFor()
  await top.getByText('100积分').waitFor()

  await open('/plugins/diy/list/list')
  await top.getByRole('button', { name: '查看详情' }).first().waitFor()
  expect(await top.getByText('果园采摘日').count()).toBe(1)
  await top.getByRole('button', { name: '查看详情' }).first().click()
  await top.getByText('已成功支付354.00元').waitFor()
  expect(faults).toEqual([])
})
