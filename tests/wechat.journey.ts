/*
 * Follows shoppers inside WeChat as they share, pay, are asked to follow the account and leave for
 * another browser. `visitInWechat` supplies a visitor whose `calls` record what the front-end
 * asked of WeChat and whose `answers` set what WeChat replies. For payments, `payInWechat` brings
 * an order as far as WeChat, `opened` reads the payment numbers from `calls`, and `payAtTill` pays
 * the latest of them. WeChat's reply and the mall's knowledge of the money are thus set apart, and
 * the journeys combine them in different orders.
 */
import { expect, test } from 'vitest'
import { ask, holdBack, startPaying, topPage } from './mall'
import { visitInWechat, type WechatVisit } from './wechat'

/** What the menu "..." would send now. */
const shared = ({ calls }: WechatVisit) => calls.filter(({ name }) => name === 'updateAppMessageShareData').pop()?.options ?? {}

test.each(['iphone', 'android'] as const)('on %s, whoever opens the mall is signed in and invites friends', async (phone) => {
  const visitor = await visitInWechat(phone)
  const { page, faults } = visitor
  // Addresses in an account's menu may end so.
  await visitor.open('/pages/cats/cats#wechat_redirect')
  await page.locator('.app-layout').waitFor()
  // The pattern ends with the route, so the appended `#wechat_redirect` must be gone and not
  // merely ignored.
  expect(page.url()).toMatch(/#\/pages\/cats\/cats$/)
  const { options } = await ask(visitor, 'user', 'user_info', {}, 'get')
  // Polled, because the data for sharing may be handed to WeChat only after the layout shows. The
  // link must name the very visitor who was signed in, so that an invitation counts for them.
  await expect.poll(() => shared(visitor).link).toContain(`user_id=${options.user_id}`)
  expect(shared(visitor).imgUrl).toMatch(/^http.+logo/)

  // Holds the item's record back until the cart lies over the item, to see which of the two pages
  // decides what is shared.
  const answer = await holdBack(visitor, 'goods/detail')
  await page.getByText('山谷脐橙').first().click()
  await topPage(page).getByRole('link', { name: '购物车' }).click()
  await topPage(page).getByText('购物车还是空的哦').waitFor()
  await answer()
  // The cart lies over the item, whose record comes only now.
  expect(shared(visitor).title).toBe('')
  await page.goBack()
  await topPage(page).getByRole('button', { name: '立即购买' }).waitFor()
  // On the way back the item is uppermost again and must hand over its own title, although its
  // record came while it was covered.
  await expect.poll(() => shared(visitor).title).toContain('山谷脐橙')
  expect(shared(visitor).link).toContain(`user_id=${options.user_id}`)
  expect(shared(visitor).imgUrl).toMatch(/^http/)
  expect(faults).toEqual([])
})

async function payInWechat(visitor: WechatVisit) {
  // Leads through the order up to WeChat's call and does not wait for its outcome, which depends
  // on the `answers` set before.
  await startPaying(visitor)
  await visitor.page.getByText('微信支付').click()
  await visitor.page.getByText('提交订单').click()
}

/** The numbers of the payments that WeChat was asked to open. */
const opened = ({ calls }: WechatVisit) =>
  calls.filter(({ name }) => name === 'getBrandWCPayRequest').map(({ options }) => String(options.package).replace('prepay_id=', ''))

/** WeChat takes the money and tells the mall's till. */
async function payAtTill(visitor: WechatVisit) {
  // Takes the latest payment number, so a payment must have been opened before. `pop` works on the
  // new array that `opened` returns and leaves `calls` untouched.
  const till = `${new URL(visitor.page.url()).origin}/demo-cashier?trade=${opened(visitor).pop()}`
  // Gives back the text of the till, from which a caller can tell whether the payment was still
  // accepted.
  return (await visitor.page.request.post(till, { form: {} })).text()
}

test('a shopper pays in WeChat, whatever WeChat says and however late the mall hears of it', async () => {
  const visitor = await visitInWechat()
  const { page, faults, answers, demand, told } = visitor
  await visitor.open('/pages/cats/cats')
  await page.locator('.app-layout').waitFor()

  // The money is taken before WeChat says 'ok', yet the mall is made to report the payment as
  // unpaid twice. The page has to keep asking rather than trust the first status.
  answers.getBrandWCPayRequest = async () => {
    await payAtTill(visitor)
    return 'ok'
  }
  await demand({ route: 'payment/status', reply: { code: 0, msg: '', data: { is_pay: 0, is_cancelled: 0 } }, times: 2 })
  // While this answer is held, the page can neither confirm nor deny the payment, so its title
  // must stay at 'waiting'.
  const answer = await holdBack(visitor, 'payment/status')
  await payInWechat(visitor)
  await page.getByText('正在确认支付结果').waitFor()
  expect(await page.title()).toBe('waiting')
  await answer()
  await expect.poll(() => page.title()).toBe('paid')

  // WeChat replies with nothing, so the page can't know whether its window opened, and offers to
  // open it again.
  answers.getBrandWCPayRequest = () => undefined
  await payInWechat(visitor)
  await expect.poll(() => opened(visitor).length).toBe(2)
  await page.getByText('重新打开微信支付').click()
  await expect.poll(() => opened(visitor).length).toBe(3)
  // Opening again must use the same payment number; a second number would allow the same order to
  // be paid twice.
  expect(opened(visitor)[2]).toBe(opened(visitor)[1])
  await payAtTill(visitor)
  await expect.poll(() => page.title()).toBe('paid')

  answers.getBrandWCPayRequest = () => 'cancel'
  await payInWechat(visitor)
  await told('刚才没有付款成功，请重试')
  // After a cancelled attempt the old payment must be closed at the till, or money could still be
  // taken for something the shopper was told had failed.
  expect(await payAtTill(visitor)).toContain('这笔付款已关闭')
  await page.getByRole('button', { name: '关闭' }).click()
  await expect.poll(() => page.title()).toBe('not paid')
  // One payment opened in the first round, two in the second with the reopening, and one in the
  // third: the cancelled one was not opened again by itself.
  expect(opened(visitor)).toHaveLength(4)
  expect(faults).toEqual([])
})

test('pages that are loaded anew on the way to paying lead back to those below, and end at the result, which back leads past', async () => {
  const visitor = await visitInWechat()
  const { page, open, answers } = visitor
  const top = topPage(page)
  await open('/pages/cats/cats')
  await top.getByText('山谷脐橙').first().click()
  await top.getByText('立即购买').first().waitFor()
  const region = { province_id: 330000, city_id: 330100, district_id: 330106 }
  const save = (detail: string) => ask(visitor, 'address', 'save', { name: '林小满', mobile: '13912345678', type: 0, ...region, detail })
  // Two addresses are needed, so that the choice of the other one can be seen on the order.
  await save('学院路77号')
  await save('文三路5号')
  await top.getByText('立即购买').first().click()
  await page.getByRole('dialog', { name: '选择规格' }).getByText('立即购买').click()
  await top.getByText('学院路77号').click()
  const add = top.getByText('手动添加')
  await add.waitFor()
  // The reload discards what the pages kept in memory. The choice made next must still find its
  // way to the order below.
  await page.reload()
  await add.waitFor()
  await top.getByText('文三路5号').click()
  await top.getByText(/去支付/).waitFor()
  // The order has to show the address chosen after the reload, not the one it had before.
  await top.getByText('文三路5号').waitFor()
  await top.getByText(/去支付/).click()
  // Without a reply from WeChat the payment stays open, which leaves room to pay at the till and
  // reload before the result is known.
  answers.getBrandWCPayRequest = () => undefined
  await page.getByText('微信支付').click()
  await page.getByText('提交订单').click()
  await expect.poll(() => opened(visitor).length).toBe(1)
  await payAtTill(visitor)
  await page.reload()
  await top.getByText('订单提交成功').waitFor()
  // One step back must reach the item, past the order and the payment; otherwise a shopper could
  // land on an order that is already paid.
  await page.goBack()
  await top.getByText('加入购物车').first().waitFor()
  await top.getByText('首页').click()
  await top.getByText('今日推荐').waitFor()
})

test('the way back closes the invitation to follow and the hint at the menu, not the page', async () => {
  const { page, open } = await visitInWechat()
  const top = topPage(page)
  await open('/pages/index/index')
  await top.getByRole('button', { name: '去关注' }).click()
  const invitation = page.getByRole('dialog', { name: '关注公众号' })
  await invitation.waitFor()
  // The dialog takes up this step back. Were it to reach the page instead, the shopper would leave
  // the place where they opened it.
  await page.goBack()
  await invitation.waitFor({ state: 'hidden' })

  await top.getByText('山谷脐橙').first().click()
  await top.getByText('分享').first().click()
  await page.getByText('发送给朋友').click()
  const hint = page.getByText('请点击右上角的“...”按钮')
  await hint.waitFor()
  await page.goBack()
  await hint.waitFor({ state: 'hidden' })
  // The hint is gone in either case if the page itself was left, so the address has to show that
  // the item is still open.
  expect(page.url()).toContain('/pages/goods/goods')
})

test('whoever is asked to follow the account first goes on once they have', async () => {
  const { page, open, demand } = await visitInWechat()
  await demand({ route: 'balance/index', reply: { code: 2, msg: '请先关注公众号' } })
  await open('/pages/balance/balance')
  // The balance must show after this tap without the page being opened again by hand.
  await page.getByRole('button', { name: '确认关注' }).click()
  await topPage(page).getByText('账户余额').waitFor()
})

test('whoever wants to pay with Alipay is told how to leave WeChat, and finds back', async () => {
  const visitor = await visitInWechat('iphone')
  const { page, demand } = visitor
  await visitor.open('/pages/cats/cats')
  await page.locator('.app-layout').waitFor()
  // The `&` and the character outside ASCII test the escaping: put into the query as it is, the
  // address would end after `a=1`, and `b` would become a parameter of its own.
  const url = 'https://openapi.alipay.com/gateway.do?a=1&b=二'
  await demand({ route: 'payment/pay', reply: { code: 0, msg: '', data: { is_pay: 0, url } } })
  await payInWechat(visitor)
  await page.getByText('请在菜单中选择在浏览器中打开').waitFor()
  // `searchParams` undoes the escaping once, so an address escaped twice would not match either.
  expect(new URL(page.url()).searchParams.get('url')).toBe(url)
  await page.getByText('返回商城').click()
  await page.locator('.app-layout').waitFor()
  expect(page.url()).toContain('/pages/cats/cats')
  // Leaving for the notice and returning must not cost the sign-in: the mall still knows the same
  // visitor.
  expect((await ask(visitor, 'user', 'user_info', {}, 'get')).nickname).toBe('微信访客')
})
