import { expect, test } from 'vitest'
import { alongside, topPage, visit, type Visit } from './mall'

async function pay({ page }: Visit) {
  await topPage(page).getByRole('button', { name: /^去支付/ }).click()
  await page.getByText('支付方式').waitFor()
  await page.getByRole('button', { name: '提交订单' }).last().click()
  for (const digit of '123456') await page.getByRole('button', { name: digit, exact: true }).click()
  await page.getByText('订单提交成功').waitFor()
}

test('somebody opens a group and shares it, a friend joins, and both orders go on', async () => {
  const leader = await visit()
  await leader.signIn()
  await leader.context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await leader.open('/plugins/pt/index/index')
  const top = topPage(leader.page)
  await top.getByText('山谷脐橙').click()
  await top.getByRole('button', { name: '2人拼团' }).click()
  await leader.page.getByRole('dialog').getByRole('button', { name: '立即开团' }).click()
  await pay(leader)
  await top.getByRole('button', { name: '查看订单' }).click()
  await top.getByRole('button', { name: '邀请好友' }).click()
  await leader.page.getByText('发送给朋友').click()
  await leader.told('链接已复制')
  const link = await leader.page.evaluate(() => navigator.clipboard.readText())

  const friend = await alongside(leader, '13800000003')
  const theirs = topPage(friend.page)
  await friend.page.goto(link)
  await theirs.getByRole('button', { name: '我要参团' }).click()
  await friend.page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await theirs.getByRole('tab', { name: '上门自提' }).click()
  await theirs.getByPlaceholder('请填写姓名').fill('果园商家')
  await pay(friend)
  await theirs.getByRole('button', { name: '查看订单' }).click()
  await theirs.getByText('已成团').waitFor()

  await leader.open('/plugins/pt/order/order')
  await top.getByRole('article').filter({ hasText: '山谷脐橙' }).getByText('拼团成功').waitFor()
  await leader.open('/pages/order/index/index?status=2')
  await top.getByText('山谷脐橙').first().waitFor()
  expect([...leader.faults, ...friend.faults]).toEqual([])
})
