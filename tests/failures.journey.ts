import { expect, test } from 'vitest'
import { nextCalls, topPage, visit, type Visit } from './mall'

/** Changes the data of a route's next answer. */
const spoil = ({ page }: Visit, route: string, change: (data: any) => void) =>
  nextCalls(page, new RegExp(`[?&]r=${route}(&|$)`), async (call) => {
    const reply = await call.fetch()
    const body = await reply.json()
    change(body.data)
    await call.fulfill({ json: body })
  })

test('a record that can\'t be drawn leaves no white page, and what stands beside it stays', async () => {
  const visitor = await visit()
  const { page, open, signIn, demand } = visitor
  await signIn()
  const top = topPage(page)
  const again = top.getByRole('button', { name: '重新加载' })
  await spoil(visitor, 'lottery/lucky-code', (data) => (data.goods = null))
  await open('/plugins/lottery/lucky-code/lucky-code?lottery_id=3')
  await again.click()
  await top.getByText('幸运码').first().waitFor()

  await spoil(visitor, 'balance/recharge-data', (data) => (data.list[0].coupons = null))
  await open('/pages/balance/recharge')
  await top.getByText('当前余额').waitFor()
  await page.waitForTimeout(300)
  expect(await again.count()).toBe(0)

  // A mall may have settled nothing for it. People still get to their settings.
  await spoil(visitor, 'user/center', (data) => (data.data = null))
  await open('/pages/user-center/user-center')
  await top.getByText('设置', { exact: true }).waitFor()

  // Of somebody who never applied for a shop, there may be nothing to tell.
  await demand({ route: 'mch/apply-status', reply: { code: 0, data: null } })
  await open('/plugins/mch/apply/apply')
  await top.getByLabel('确认密码').fill('secret12')
})

test('whoever met the closed mall and loads it anew finds it open once it is', async () => {
  const { page, open, demand } = await visit()
  const closed = { code: -2, msg: '', data: { text: '商城盘点中' } }
  const notice = topPage(page).getByText('商城盘点中')
  await demand({ route: 'index/config', reply: closed, times: 20 })
  await open('/pages/cats/cats')
  await notice.waitFor()
  await page.reload()
  await notice.waitFor()
  await demand({ fresh: true })
  await page.reload()
  await topPage(page).getByText('领券中心').first().waitFor()
  // Nobody can say anything there by a link.
  await open('/pages/disabled/disabled?text=请加客服微信')
  await expect.poll(() => page.url()).toMatch(/#\/pages\/index\/index$/)
})

test('what belongs to a page\'s first record is done also when that comes with a second try', async () => {
  const { page, open, signIn, demand } = await visit()
  await signIn()
  await demand({ route: 'member/levels', reply: { code: 1, msg: '系统繁忙' } })
  await open('/pages/member/upgrade/upgrade?level=3')
  const top = topPage(page)
  await top.getByRole('button', { name: '重新加载' }).click()
  await top.getByRole('heading', { name: '铂金会员' }).waitFor()
})

test('an answer without a body is told, and a captain whose state comes as text is one', async () => {
  const visitor = await visit()
  const { open, signIn, demand, told, page } = visitor
  await signIn('13800000016')
  await demand({ route: 'gift/incoming', reply: '' })
  await open('/plugins/gift/index/index?gift_id=1&turn_no=1')
  await told('出了点问题，请重试')
  await spoil(visitor, 'community/own', (data) => (data.middleman.status = '1'))
  await open('/plugins/community/me/me')
  await topPage(page).getByText('加入时间').waitFor()
})

test('the phone forgets whoever signs out, whatever the line does; only a refusal keeps them', async () => {
  const { page, open, signIn, demand, told } = await visit()
  const token = () => page.evaluate(() => localStorage.getItem('_USER_ACCESS_TOKEN_1_mobile'))
  const leave = async () => {
    await signIn()
    await open('/pages/registered/setting')
    await page.reload()
    expect(await token()).toBeTruthy()
    await topPage(page).getByText('退出登入').click()
  }
  const route = 'registered/logout'
  await demand({ route, reply: { code: 1, msg: '请稍后再退出' } })
  await leave()
  await told('请稍后再退出')
  expect(await token()).toBeTruthy()
  for (const answer of [{ reply: { code: -1, msg: '请先登录' } }, { status: 500 }, { delay: 5000 }]) {
    await demand({ route, ...answer })
    await leave()
    await expect.poll(token, { timeout: 15_000 }).toBeNull()
    expect(await page.getByText('网络错误').count()).toBe(0)
  }
})
