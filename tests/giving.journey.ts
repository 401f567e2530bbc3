import { expect, test } from 'vitest'
import { alongside, topPage, visit } from './mall'

test('a shopper takes a coupon in the centre, finds it, and spends it once', async () => {
  const { page, open, signIn, faults } = await visit()
  await signIn()
  await open('/pages/coupon/index/index')
  const top = topPage(page)
  await top.getByRole('button', { name: '去领几张吧' }).click()
  const welcome = top.getByRole('listitem').filter({ hasText: '新人见面礼' })
  await welcome.getByText('立即领取').dblclick()
  await welcome.getByText('已领取').waitFor()
  await welcome.getByText('满59可用').click()
  await top.getByText('立即使用').click()
  await top.getByText('山谷脐橙').first().waitFor()

  const line = { id: 101, attrs: [], num: 2, cat_id: 0, goods_attr_id: 101000 }
  await open(`/pages/order-submit/order-submit?mch_list=${JSON.stringify([{ mch_id: 0, goods_list: [line] }])}`)
  await page.getByText('1张可用').click()
  await top.getByRole('checkbox', { name: '选择新人见面礼' }).click()
  await page.getByRole('button', { name: '关闭' }).click()
  await page.getByText('去支付 ￥69.80').click()
  await page.getByRole('button', { name: '提交订单' }).click()
  for (const digit of '123456') await page.getByRole('button', { name: digit, exact: true }).click()
  await page.getByText('订单提交成功').waitFor()

  await open('/pages/coupon/index/index')
  await top.getByText('还没有可用的优惠券').waitFor()
  await top.getByRole('tab', { name: '已使用' }).click()
  await top.getByText('新人见面礼').waitFor()
  expect(faults).toEqual([])
})

test('a card goes to a friend by a link that works once, and a clerk writes it off once', async () => {
  const giver = await visit()
  await giver.signIn()
  await giver.context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await giver.open('/pages/card/index/index')
  await topPage(giver.page).getByText('手冲咖啡十杯卡').click()
  await topPage(giver.page).getByRole('button', { name: '转赠' }).click()
  await giver.page.getByText('发送给朋友').click()
  await giver.told('链接已复制')
  const link = await giver.page.evaluate(() => navigator.clipboard.readText())

  const friend = await alongside(giver, '13800000003')
  await friend.page.goto(link)
  await topPage(friend.page).getByRole('button', { name: '领取', exact: true }).dblclick()
  await friend.page.getByText('领取成功').waitFor()
  await friend.page.getByRole('button', { name: '我知道了' }).click()
  const code = await topPage(friend.page).getByAltText('核销二维码').getAttribute('src')

  // Whoever opens the link later learns that the card is gone; the giver sees who has taken it.
  const clerk = await alongside(giver, '13800000004')
  await clerk.page.goto(link)
  await topPage(clerk.page).getByRole('button', { name: '已被领走', exact: true }).click()
  await clerk.page.getByText('来晚了一步').waitFor()
  await giver.page.reload()
  await topPage(giver.page).getByText('已转赠给：果园商家').waitFor()
  expect(await topPage(giver.page).getByAltText('核销二维码').count()).toBe(0)

  await clerk.page.goto(new URL(code!, link).searchParams.get('text')!)
  await clerk.page.reload()
  await topPage(clerk.page).getByRole('button', { name: '核销卡券' }).click()
  await clerk.page.getByLabel('本次核销次数').fill('2')
  await clerk.page.getByRole('button', { name: '确定' }).dblclick({ delay: 60 })
  await clerk.page.getByText('核销成功，本次核销2次，剩余5次').waitFor()
  await clerk.page.getByRole('button', { name: '确认' }).click()

  // The page reads the card again when the friend looks at the phone again.
  await friend.page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await topPage(friend.page).getByText('剩余次数：5次').waitFor()
  await topPage(friend.page).getByRole('button', { name: '查看历史' }).click()
  await expect.poll(() => friend.page.getByText('核销员：店员小陈').count()).toBe(3)
  expect([...giver.faults, ...friend.faults, ...clerk.faults]).toEqual([])
})
