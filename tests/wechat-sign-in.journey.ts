/*
 * Checks how visitors inside WeChat are signed in without asking, and what they see when that is
 * refused, interrupted, late or impossible. The front-end requests `registered/url` for the
 * address of the sign-in page, comes back with a `code` in its own address, and hands over to
 * `registered/login`. The journeys step in at one of these points, by `demand`, `holdBack` or a
 * route, and then look at what the page shows or how many trips were made. `follows` serves as the
 * sign of somebody signed in, `goods` as that of a shop open to guests.
 */
import { expect, test } from 'vitest'
import { holdBack, topPage } from './mall'
import { visitInWechat, type WechatVisit } from './wechat'

const HOME = '/pages/index/index'
/** A page that shows nothing to guests. */
const OWN = '/pages/balance/balance'

/** Counts how often somebody is sent to WeChat's sign-in page. */
function countTrips({ page }: WechatVisit) {
  // An object, since the number goes on rising after the return. Requests made before the call are
  // not counted, so the moment of calling decides what a journey measures.
  const trips = { count: 0 }
  page.on('request', (request) => (trips.count += Number(request.url().includes('r=registered/url'))))
  return trips
}
const goods = ({ page }: WechatVisit) => topPage(page).getByText('奶油草莓').first()
const follows = ({ page }: WechatVisit) => topPage(page).getByRole('button', { name: '去关注' })

test('newcomers are asked who they are while the front-end is still on its way, and only once', async () => {
  const visitor = await visitInWechat()
  const { page, open } = visitor
  const trips = countTrips(visitor)
  const isAsked = page.waitForRequest(/registered\/url/)
  // The main script is held until the sign-in address has been requested. If that script itself
  // had to make the request, each would wait for the other and the journey would time out.
  await page.route(/\/index-[^/]*\.js$/, async (route) => {
    await isAsked
    await route.continue()
  })
  await open(HOME)
  await follows(visitor).waitFor()
  expect(trips.count).toBe(1)
})

test('a refused sign-in leaves a guest without a word, and sends whoever asked for it to the sign-in by phone', async () => {
  const visitor = await visitInWechat()
  const { page, open, demand } = visitor
  // Two refusals: one for the attempt made on opening, which must stay silent, and one for the
  // attempt that the button starts, which must show the message.
  await demand({ route: 'registered/login', reply: { code: 1, msg: '该微信号已停用' }, times: 2 })
  await open(OWN)
  const login = page.getByRole('dialog', { name: '登录' }).getByRole('button', { name: '登录' })
  await login.waitFor()
  // Looked at only after the dialog has come, when the silent attempt is over; earlier, the
  // absence of the message would prove nothing.
  expect(await page.getByText('该微信号已停用').count()).toBe(0)
  await login.click()
  await page.getByText('该微信号已停用').waitFor()
  await page.getByRole('button', { name: '确定' }).click()
  await topPage(page).getByPlaceholder('请输入手机号').waitFor()
})

test('whoever closes the sign-in page is signed in the next time; one that gives no code lets people in after two tries', async () => {
  const visitor = await visitInWechat()
  const { page, context, open } = visitor
  // Answers the address that carries the code with a bare page, so the front-end never gets to
  // read it, as if the visitor had closed the window on the way.
  await context.route(/[?&]code=/, (route) => route.fulfill({ contentType: 'text/html', body: 'WeChat' }))
  await open(HOME)
  await page.getByText('WeChat').waitFor()
  await context.unroute(/[?&]code=/)
  await open(HOME)
  await follows(visitor).waitFor()

  const other = await visitInWechat()
  const trips = countTrips(other)
  // An address of the mall with a state but no code: `?#/pages/…` becomes `?state=1#/pages/…`.
  // Whoever is sent there is back at once and still not signed in.
  const url = page.url().replace('?', '?state=1')
  // Nine replies are more than are needed, so the count of 2 below comes from the front-end giving
  // up and not from the replies running out.
  await other.demand({ route: 'registered/url', reply: { code: 0, msg: '', data: { url } }, times: 9 })
  await other.open(HOME)
  await goods(other).waitFor()
  expect(trips.count).toBe(2)
})

test('two windows that are on the way to the sign-in page at once both come back signed in', async () => {
  const { page, context, open } = await visitInWechat()
  await context.route(/[?&]code=/, (route) => route.fulfill({ contentType: 'text/html', body: 'WeChat' }))
  await open('/pages/user-center/user-center')
  await page.getByText('WeChat').waitFor()
  const other = await context.newPage()
  // Removes what stands between `?` and `#`, so that the second window starts a trip of its own
  // instead of using the code of the first.
  await other.goto(page.url().replace(/\?.*#/, '?#'))
  await other.getByText('WeChat').waitFor()
  await context.unroute(/[?&]code=/)
  for (const window of [page, other]) {
    // Loads the address with the code once more, which now reaches the mall. The trip of the
    // second window must not have spoilt that of the first.
    await window.reload()
    await topPage(window).getByText('微信访客').waitFor()
  }
})

test('whoever comes back from the customer service stays signed in, and whoever closes the window there is signed in at the next opening', async () => {
  const visitor = await visitInWechat()
  const { page, context, open } = visitor
  const contact = topPage(page).getByRole('button', { name: '客服' })
  await open('/pages/goods/goods?id=101')
  await contact.click()
  await page.waitForURL(/demo-service/)
  const trips = countTrips(visitor)
  // The path begins with a slash, so only the origin of the current page is kept, even while the
  // customer service is showing.
  const link = (id: number) => new URL(`/?#/pages/goods/goods?id=${id}`, page.url()).href
  // Two ways back: through the history, and by a link that loads the mall anew. Neither may cost
  // another trip, which the count below confirms for both.
  for (const comeBack of [() => page.goBack(), () => page.goto(link(101))]) {
    await comeBack()
    await contact.click()
    await page.waitForURL(/demo-service/)
  }
  expect(trips.count).toBe(0)
  // A new window shares cookies and local storage with the first, but not its session storage. It
  // must ask for a sign-in again, although the first window is still at the customer service.
  const next = await context.newPage()
  const isAsked = next.waitForRequest(/registered\/url/)
  await next.goto(link(102))
  await isAsked
})

test('whoever comes back from paying in another browser is told to return, and not sent to WeChat', async () => {
  const visitor = await visitInWechat()
  const { page, open } = visitor
  const trips = countTrips(visitor)
  await open(`${HOME}?isWechat=true&isPay=ture&payType=alipay_h5`)
  const placard = page.getByText('完成支付后请返回公众号继续操作')
  await placard.waitFor()
  // The notice must outlast a reload, and the reload must not start a trip either.
  await page.reload()
  await placard.waitFor()
  expect(trips.count).toBe(0)
})

test('a sign-in that WeChat does not renew ends with a word, and a line that fails ends none', async () => {
  const visitor = await visitInWechat()
  const { page, open, demand } = visitor
  await open(HOME)
  await follows(visitor).waitFor()
  // A request that gets no reply at all says nothing about the sign-in, so the visitor must still
  // be signed in after the reload.
  await page.route(/registered\/url/, (route) => route.abort())
  await page.reload()
  await follows(visitor).waitFor()
  await page.unroute(/registered\/url/)
  // Now the mall does reply, and refuses. Only this ends the sign-in and is told to the visitor.
  await demand({ route: 'registered/login', reply: { code: 1, msg: '' } })
  await page.reload()
  await page.getByText('登录已失效，请重新登录').waitFor()
})

test('nobody waits long for a sign-in that they have not asked for: a late answer leads nobody away, and a late token signs a guest in', async () => {
  const visitor = await visitInWechat()
  const { page, open } = visitor
  // The clock is replaced before the page opens, so that the page's timers run on it and eight
  // seconds can pass at once.
  await page.clock.install()
  const leadAway = await holdBack(visitor, 'registered/url')
  await open(HOME)
  await page.clock.fastForward(8000)
  await goods(visitor).waitFor()
  const trips: string[] = []
  // Listening starts once the guest sees the goods, so the list holds only navigations that the
  // late answer causes.
  page.on('framenavigated', (frame) => trips.push(frame.url()))
  await leadAway()
  expect(trips).toEqual([])

  const signIn = await holdBack(visitor, 'registered/login')
  const isSent = page.waitForRequest(/registered\/login/)
  await open(OWN)
  await page.reload()
  // The request must have left before the clock jumps; otherwise the time would run out with no
  // answer under way that could come late.
  await isSent
  await page.waitForLoadState()
  await page.clock.fastForward(8000)
  const login = page.getByRole('dialog', { name: '登录' })
  await login.waitFor()
  // The token arrives while the dialog is open: the page must fill and the dialog must close
  // without a tap.
  await signIn()
  await topPage(page).getByText('账户余额').waitFor()
  await login.waitFor({ state: 'hidden' })
})

test('codes, places and pictures go through WeChat, which ignores what other browsers do', async () => {
  const visitor = await visitInWechat()
  const { page, open, calls, answers } = visitor
  answers.scanQRCode = () => ({ resultStr: 'TEATIME88888' })
  await open('/plugins/exchange/index/index')
  const top = topPage(page)
  await top.getByRole('button', { name: '扫码' }).click()
  await expect.poll(() => top.getByPlaceholder('请输入兑换码').inputValue()).toBe('TEATIME88888')

  await open('/open-location?latitude=30.2&longitude=120.1&name=西湖店')
  await top.getByRole('button', { name: '用地图导航' }).click()
  // The address holds text, but WeChat must be given the number 30.2; the string '30.2' would not
  // match here.
  await expect.poll(() => calls.find(({ name }) => name === 'openLocation')?.options).toMatchObject({ latitude: 30.2, name: '西湖店', scale: 16 })

  await open('/pages/registered/forget')
  await top.getByRole('button', { name: '保存客服二维码图片' }).click()
  await top.getByText('请长按图片保存').waitFor()
})
