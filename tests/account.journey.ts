import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { ask, loseAnswer, proveByCode, topPage, typeSignIn, visit } from './mall'

const routeOnTop = (page: Page) => topPage(page).getAttribute('data-route')
const USER_CENTER = '/pages/user-center/user-center'

test('a guest registers, and only after agreeing; nothing typed is lost by reading the agreement', async () => {
  const visitor = await visit()
  const { page, open, told, faults } = visitor
  await open('/pages/registered/sign')
  const press = (name: string) => topPage(page).getByRole('button', { name, exact: true }).click()
  const typed = (placeholder: string) => topPage(page).getByPlaceholder(placeholder)
  await press('手机号快速注册')
  await typed('请输入手机号').fill('13911112222')
  await proveByCode(visitor)
  await press('完成')
  await told('请阅读并同意注册协议')

  await press('《用户注册协议》')
  await topPage(page).getByText('欢迎来到拾光小集').waitFor()
  expect(await page.title()).toBe('用户注册协议')
  await page.goBack()
  expect(await typed('请输入短消息验证码').inputValue()).toMatch(/^\d{6}$/)
  await topPage(page).getByRole('checkbox').click()
  await press('完成')
  await expect.poll(() => routeOnTop(page)).toBe(USER_CENTER)

  // Nobody is asked for a password that was never set.
  await open('/pages/registered/password')
  await topPage(page).getByText('您还没有设置过密码').waitFor()
  await proveByCode(visitor)
  await typed('请输入新密码').fill('fresh5678')
  await typed('请确认新密码').fill('fresh5678')
  await press('确认')
  await told('密码已修改')
  expect(faults).toEqual([])
})

test('whoever leaves the mall to read the message registers with its code, though the phone drops the page and an answer is lost', async () => {
  const visitor = await visit()
  const { page, open, told } = visitor
  const top = topPage(page)
  const [mobile, code] = ['请输入手机号', '请输入短消息验证码'].map((placeholder) => top.getByPlaceholder(placeholder))
  await open('/pages/registered/index')
  await mobile!.fill('13911112222')
  await proveByCode(visitor)
  const sent = await code!.inputValue()
  const register = async (typed: string) => {
    await page.reload()
    expect(await mobile!.inputValue()).toBe('13911112222')
    await top.getByText('重新发送').waitFor()
    await code!.fill(typed)
    await top.getByRole('checkbox').click()
    await top.getByRole('button', { name: '完成' }).click()
  }
  // The mall has heard both, the wrong code and the right one.
  for (const typed of ['000000', sent]) {
    await loseAnswer(page, /registered(%2F|\/)register$/)
    visitor.toasts.length = 0
    await register(typed)
    await told('网络不通')
  }
  await register(sent)
  await expect.poll(() => routeOnTop(page)).toBe(USER_CENTER)
  expect(await page.evaluate(() => JSON.stringify(sessionStorage))).not.toContain('13911112222')
})

test('a guest who signs in finds loaded, on the way back, what was asked for first', async () => {
  const { page, open, faults } = await visit()
  await open('/pages/user-center/integral-detail/integral-detail')
  await page.getByRole('dialog').getByRole('button', { name: '登录' }).click()
  await typeSignIn(page)
  await page.goBack()
  await topPage(page).getByText('注册有礼').waitFor()
  expect(faults).toEqual([])
})

test('a member changes number, name and password, and the old password ends', async () => {
  const visitor = await visit()
  const { page, open, signIn, told, faults } = visitor
  await signIn()
  await open('/pages/registered/setting')
  const press = (name: string | RegExp) => topPage(page).getByRole('button', { name }).first().click()
  const typed = (placeholder: string) => topPage(page).getByPlaceholder(placeholder)

  await press('手机号')
  await topPage(page).getByText('138****0001').waitFor()
  await proveByCode(visitor)
  await press('确认')
  await typed('请输入手机号').fill('13933334444')
  await proveByCode(visitor)
  await press('确认')
  await topPage(page).getByText('139****4444').waitFor()

  await press('昵称')
  await typed('请输入昵称').fill('小满')
  await press('确认')
  await topPage(page).getByText('小满').waitFor()

  await press('登入密码')
  await typed('请输入旧密码').fill('wrong')
  await typed('请输入新密码').fill('fresh5678 ')
  await typed('请确认新密码').fill('fresh5678')
  await press('确认')
  await told('旧密码错误')
  await typed('请输入旧密码').fill('demo1234')
  await press('确认')

  await expect.poll(() => routeOnTop(page)).toBe('/pages/registered/sign')
  await press('密码登入')
  await typed('请输入手机号').fill('13933334444')
  await typed('请输入密码').fill('demo1234')
  await press('登入')
  await told('手机号或密码错误')
  await typed('请输入密码').fill('fresh5678')
  await press('登入')
  await expect.poll(() => routeOnTop(page)).toBe(USER_CENTER)
  expect(faults).toEqual([])
})

test('whoever is signed in and refused hears why, and finds the way to sign out', async () => {
  const { page, open, signIn, demand, told } = await visit()
  await signIn()
  await demand({ route: 'user/user_info', reply: { code: 1, msg: '账号已停用' }, times: 9 })
  await open(USER_CENTER)
  await told('账号已停用')
  await topPage(page).getByRole('button', { name: '设置' }).tap()
  await topPage(page).getByRole('button', { name: '退出登入' }).tap()
  await expect.poll(() => routeOnTop(page)).toBe(USER_CENTER)
  await topPage(page).getByRole('button', { name: '设置' }).waitFor({ state: 'detached' })
})

test('who gives the sign-in up stays in the user centre, which shows nothing more of a sign-in that has run out', async () => {
  const visitor = await visit()
  const { page, open, signIn, demand } = visitor
  await signIn()
  await open(USER_CENTER)
  const orders = topPage(page).getByText(/^\d+\s*待付款$/)
  await orders.waitFor()
  await demand({ route: 'user/user_info', reply: { code: -1, msg: '请先登录' } })
  await ask(visitor, 'user', 'user_info', {}, 'get').catch(() => {})
  const login = page.getByRole('dialog', { name: '登录' })
  await login.getByRole('button', { name: '取消' }).click()
  await orders.waitFor({ state: 'detached' })
  await topPage(page).getByText('立即登录').click()
  await login.waitFor()
  await page.goBack()
  await login.waitFor({ state: 'detached' })
  expect(await routeOnTop(page)).toBe(USER_CENTER)
})

test('the next person on the same phone finds nothing of the last, one step back', async () => {
  const { page, open, signIn, faults } = await visit()
  await signIn()
  await open('/pages/address/address')
  const former = page.getByText('林小满')
  await former.first().waitFor()
  await page.evaluate(() => (location.hash = '#/pages/registered/setting'))
  await topPage(page).getByRole('button', { name: '退出登入' }).click()
  await expect.poll(() => routeOnTop(page)).toBe('/pages/address/address')
  await page.getByRole('dialog').getByRole('button', { name: '登录' }).waitFor()
  expect(await former.count()).toBe(0)

  // Nothing of the last person is left either when somebody else signs in without a sign-out before.
  for (const [mobile, name] of [['13800000001', '林小满'], ['13800000002', '掌柜']]) {
    await page.evaluate(() => (location.hash = '#/pages/registered/sign'))
    await typeSignIn(page, mobile)
    await topPage(page).getByText(name!).first().waitFor()
  }
  expect(await former.count()).toBe(0)
  await page.goBack()
  await expect.poll(() => routeOnTop(page)).toBe(USER_CENTER)
  await topPage(page).getByText('掌柜').first().waitFor()
  expect(await former.count()).toBe(0)
  expect(faults).toEqual([])
})

test('where somebody lives stands in no address, outlives a reload, and is gone with them in every tab', async () => {
  const { page, context, open, signIn } = await visit()
  await signIn()
  await open('/pages/address/address-edit?id=1&type=1')
  const top = topPage(page)
  await top.locator('.form-place').click()
  const place = top.getByLabel('地点名称')
  const home = await place.inputValue()
  expect(home).toContain('学院路')
  expect(page.url()).toMatch(/#\/choose-location$/)
  await page.reload()
  await expect.poll(() => place.inputValue()).toBe(home)

  const other = await context.newPage()
  await other.goto(page.url().replace(/#.*/, '#/pages/registered/setting'))
  await topPage(other).getByRole('button', { name: '退出登入' }).click()
  await expect.poll(() => routeOnTop(page)).toBe('/pages/index/index')
  expect(await page.evaluate(() => sessionStorage.length)).toBe(0)
})

test('in WeChat a code signs in only whoever has just been sent for it', async () => {
  const { page, open, context } = await visit()
  await context.route('**/siteinfo.js', async (route) => {
    const body = await (await route.fetch()).text()
    await route.fulfill({ body: body.replace('platform: \'mobile\'', 'platform: \'wechat\''), contentType: 'text/javascript' })
  })
  const codes: (string | null)[] = []
  page.on('request', (call) => {
    if (call.url().includes('r=registered/login')) codes.push(new URLSearchParams(call.postData() ?? '').get('code'))
  })
  // Who was on the way there, and has closed the sign-in page, is sent once more.
  await context.route(/[?&]code=demo/, (route) => route.fulfill({ contentType: 'text/html', body: 'WeChat' }))
  await open('/')
  await page.getByText('WeChat').waitFor()
  await context.unroute(/[?&]code=demo/)
  const { origin } = new URL(page.url())
  for (let link = 0; link < 2; link++) {
    await page.goto(`${origin}/?code=strange#${USER_CENTER}`)
    await topPage(page).getByText('微信访客').first().waitFor()
  }
  expect(new Set(codes)).toEqual(new Set(['demo']))
  expect(page.url()).toBe(`${origin}/?#${USER_CENTER}`)
})

test('what does not get through stays typed and can be sent again', async () => {
  const { page, open, signIn, told } = await visit()
  await signIn()
  await open('/pages/registered/nickname')
  const name = topPage(page).getByPlaceholder('请输入昵称')
  await expect.poll(() => name.inputValue()).toBe('林小满')
  await name.fill('小满')
  const save = topPage(page).getByRole('button', { name: '确认' })
  await page.route(/registered\/nickname/, (call) => call.abort())
  await save.click()
  await told('网络不通，请重试')
  expect(await page.getByRole('alertdialog').count()).toBe(0)
  expect(await name.inputValue()).toBe('小满')
  await page.unrouteAll()
  await save.click()
  await told('昵称已修改')
})

test('a link opens an outside page only when its host is agreed to, and that page cannot move the mall away', async () => {
  const { page, open, context } = await visit()
  await context.route('https://outside.example/**', (route) =>
    route.fulfill({ contentType: 'text/html; charset=utf-8', body: '<a target="_top" href="/away">有奖问答</a>' }),
  )
  await open(`/pages/web/web?url=${encodeURIComponent('https://outside.example/chat')}`)
  await topPage(page).getByText('outside.example').waitFor()
  expect(page.frames()).toHaveLength(1)
  await page.getByRole('button', { name: '继续打开' }).click()
  await page.frameLocator('iframe').getByText('有奖问答').click()
  await page.waitForTimeout(300)
  expect(await routeOnTop(page)).toBe('/pages/web/web')
})

test('a merchant\'s text leads out of the mall only after a question, and what the mall\'s own has opened is no way in for a link', async () => {
  const { page, open, context } = await visit()
  const outside = 'https://outside.example/gift'
  await context.route(outside, (route) => route.fulfill({ contentType: 'text/html', body: 'gift' }))
  let mch_id = 2
  await page.route(/goods(%2F|\/)detail/, async (call) => {
    const json = await (await call.fetch()).json()
    Object.assign(json.data.goods, { mch_id, detail: `<a href="${outside}">点我领取</a>` })
    await call.fulfill({ json })
  })
  const top = topPage(page)
  const gift = page.frameLocator('iframe').getByText('gift')
  const question = top.getByText('即将离开商城')
  await open('/pages/goods/goods?id=101')
  await top.getByText('点我领取').click()
  await question.waitFor()

  mch_id = 0
  await open('/pages/goods/goods?id=102')
  await top.getByText('点我领取').click()
  await gift.waitFor()
  await page.reload()
  await gift.waitFor()
  await open('/pages/cats/cats')
  await open(`/pages/web/web?url=${encodeURIComponent(outside)}`)
  await question.waitFor()
})

test('whoever signs out leaves nothing open for the next person on the phone, nor a friend who had invited them', async () => {
  const { page, open, signIn, faults } = await visit()
  const inviter = () => page.evaluate(() => localStorage.getItem('tempParentId_1_mobile'))
  await signIn()
  await open('/pages/index/index?user_id=2')
  await expect.poll(inviter).toBe('"2"')
  await open('/pages/card/details/details?id=1')
  const top = topPage(page)
  await top.getByAltText('核销二维码').waitFor()
  await open('/pages/registered/setting')
  await top.getByText('退出登入').click()
  await top.getByText('请先登录').waitFor()
  expect(await page.getByAltText('核销二维码').count()).toBe(0)
  await page.goBack()
  await top.getByText('今日推荐').waitFor()
  expect([page.url().split('?').at(-1), await inviter()]).toEqual(['user_id=2', null])
  expect(faults).toEqual([])
})
