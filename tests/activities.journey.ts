import { expect, test } from 'vitest'
import { alongside, payFromBalance, topPage, visit } from './mall'

async function enter(route: string) {
  const shopper = await visit()
  await shopper.signIn()
  await shopper.open(route)
  await shopper.page.locator('.app-layout').waitFor()
  return shopper
}

test('a deposit is paid, then the rest, and that makes an order', async () => {
  const shopper = await enter('/plugins/advance/index/index')
  const { page, faults } = shopper
  await page.getByText('轻羊毛短外套').click()
  await page.getByText('当前9.5折').waitFor()
  await topPage(page).getByRole('button', { name: '支付定金' }).click()
  await page.getByRole('button', { name: '燕麦', exact: true }).click()
  await page.getByRole('button', { name: 'M', exact: true }).click()
  await page.getByRole('button', { name: '支付定金￥20.00' }).dblclick()
  await payFromBalance(shopper)

  const orders = topPage(page).getByRole('article')
  const mine = orders.filter({ hasText: '燕麦，M' })
  await mine.getByText('已付定金').waitFor()
  expect(await orders.count()).toBe(6)
  // A search looks through all orders, whichever step was chosen before.
  await topPage(page).getByRole('button', { name: '全部' }).click()
  await topPage(page).getByRole('button', { name: '已付定金' }).click()
  await topPage(page).getByRole('button', { name: '搜索' }).click()
  await page.keyboard.type('围巾')
  await page.keyboard.press('Enter')
  await orders.filter({ hasText: '羊绒混纺围巾' }).waitFor()
  await page.request.post(new URL('/demo-desk', page.url()).href, { form: { section: '预售', end: '503' } })
  await page.reload()
  await mine.getByText('￥319.05').waitFor()
  await mine.getByRole('button', { name: '去支付尾款' }).click()
  // The mall's full reduction takes another 20 yuan off.
  await page.getByText('去支付 ￥299.05').dblclick()
  await payFromBalance(shopper)
  await page.getByText('订单提交成功').waitFor()

  await shopper.open('/plugins/advance/order/order')
  await mine.getByText('已完成').waitFor()
  await mine.getByText('轻羊毛短外套').click()
  await topPage(page).getByText('￥299.05').first().waitFor()
  expect(faults).toEqual([])
})

test('a friend cuts a price once, and the goods are bought at it', async () => {
  const shopper = await enter('/plugins/bargain/index/index')
  const { page, faults } = shopper
  await page.getByText('晴雨两用折叠伞').click()
  await topPage(page).getByRole('button', { name: '发起砍价' }).click()
  await page.getByRole('button', { name: '开始砍价' }).dblclick()
  await page.getByText('你一出手就帮自己砍掉了').waitFor()
  await page.getByRole('button', { name: '关闭' }).click()
  await topPage(page).getByText(/已砍\d/).waitFor()

  const friend = await alongside(shopper, '13800000003')
  await friend.open(page.url().split('#')[1]!)
  await friend.page.getByText('你一出手就帮林小满').waitFor()
  // A reload gives the friend no second cut.
  await friend.page.reload()
  await friend.page.getByText('已完成').waitFor()
  expect(await topPage(friend.page).getByRole('listitem').count()).toBe(2)

  await page.reload()
  await page.getByRole('button', { name: '立即购买' }).click()
  // Orders below 59 yuan pay 8 yuan of freight.
  await page.getByText('去支付 ￥27.90').click()
  await payFromBalance(shopper)
  await page.getByText('订单提交成功').waitFor()
  await shopper.open('/plugins/bargain/order-list/order-list')
  await page.getByRole('link', { name: '晴雨两用折叠伞' }).getByText('成交价').waitFor()
  expect([...faults, ...friend.faults]).toEqual([])
})

test('a day is booked at the nearest store and used with a code', async () => {
  const shopper = await visit()
  const { page, context, told, faults } = shopper
  await context.setGeolocation({ latitude: 30.285, longitude: 120.02 })
  await shopper.signIn()
  await shopper.open('/plugins/book/index/index')
  await page.getByText('周末花艺课').click()
  // The stores show as soon as the visitor allows the position; the page need not be opened again.
  await told('请开启位置权限')
  await context.grantPermissions(['geolocation'])
  await page.getByText('拾光小集 城西店').waitFor()
  await topPage(page).getByRole('button', { name: '立即预约' }).first().click()
  const book = topPage(page).getByRole('dialog').getByRole('button', { name: '立即预约' })
  await book.click()
  await told('请选择预约日期')
  await page.locator('.booking [role=gridcell]:not([aria-disabled=true]), .booking button:not([disabled])').last().click()
  await book.click()
  await page.getByText('去支付 ￥168.00').click()
  await payFromBalance(shopper)
  await page.getByText('订单提交成功').waitFor()

  await shopper.open('/plugins/book/reservationList/reservationList')
  await page.getByRole('tab', { name: '待使用' }).click()
  await page.getByRole('article').filter({ hasText: '周末花艺课' }).getByRole('button', { name: '核销码' }).click()
  await page.getByAltText('核销二维码').waitFor()
  expect(faults).toEqual([])
})

test('a guest with the link to a bargain signs in, comes back and has helped', async () => {
  const { page, open, faults } = await visit()
  await open('/plugins/bargain/activity/activity?id=3')
  await page.getByRole('button', { name: '帮好友砍一刀' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '登录' }).click()
  await topPage(page).getByRole('button', { name: '密码登入' }).click()
  await topPage(page).getByPlaceholder('请输入手机号').fill('13800000003')
  await topPage(page).getByPlaceholder('请输入密码').fill('demo1234')
  await topPage(page).getByRole('button', { name: '登入', exact: true }).click()
  await topPage(page).getByText('我的').first().waitFor()
  await page.goBack()
  await page.getByText('你一出手就帮林小满').waitFor()
  expect(faults).toEqual([])
})
