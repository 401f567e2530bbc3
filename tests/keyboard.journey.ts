import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { topPage, visit } from './mall'

type Role = Parameters<Page['getByRole']>[0]

/** Who holds the focus, as somebody hears it who does not look. */
const heard = (page: Page, role: Role, name: string) => page.getByRole(role, { name }).and(page.locator(':focus'))

/** Goes on with the Tab key to what has this name. */
async function reach(page: Page, role: Role, name: string) {
  await page.getByRole(role, { name }).first().waitFor()
  for (let step = 0; step < 60 && !(await heard(page, role, name).count()); step++) await page.keyboard.press('Tab')
  expect(await heard(page, role, name).count()).toBe(1)
}

test('somebody who hears the mall buys with the keyboard alone, and is told of each page and sheet', async () => {
  const { page, open, signIn, faults } = await visit({ isMobile: false, hasTouch: false })
  await signIn()
  await open('/')
  await topPage(page).getByRole('link', { name: '奶油草莓' }).first().waitFor()
  const press = async (role: Role, name: string) => {
    await reach(page, role, name)
    await page.keyboard.press('Enter')
  }

  await press('link', '奶油草莓')
  await heard(page, 'main', '奶油草莓').waitFor()
  expect(await page.locator(':focus').evaluate((element) => getComputedStyle(element).outlineStyle)).toBe('none')
  await press('button', '立即购买')
  await heard(page, 'dialog', '选择规格').waitFor()
  // Back from the first button leads round to the last one, by way of the browser's own bars, and not to the page below.
  for (let step = 0; step < 2; step++) await page.keyboard.press('Shift+Tab')
  expect(await page.locator('[aria-modal] :focus').count()).toBe(1)
  await page.keyboard.press('Escape')
  await heard(page, 'button', '立即购买').waitFor()
  await page.goBack()
  await heard(page, 'link', '奶油草莓').waitFor()

  await page.keyboard.press('Enter')
  await heard(page, 'main', '奶油草莓').waitFor()
  await press('button', '立即购买')
  await heard(page, 'dialog', '选择规格').waitFor()
  await press('button', '一盒15颗')
  await press('button', '立即购买')
  await heard(page, 'main', '结算').waitFor()
  await press('button', '去支付')
  await press('button', '提交订单')
  await page.locator(':focus', { hasText: '请输入余额支付密码' }).waitFor()
  await page.keyboard.type('123456')
  await heard(page, 'main', '提交完成').waitFor()
  expect(faults).toEqual([])
})

test('wheels turn by keyboard, and show what is chosen to whoever has gone on', async () => {
  const { page, open, signIn } = await visit({ isMobile: false, hasTouch: false })
  await signIn()
  await open('/pages/address/address-edit')
  await reach(page, 'button', '请选择地区')
  await page.keyboard.press('Enter')
  await page.getByRole('button', { name: '北京市' }).first().waitFor()
  await reach(page, 'button', '浙江省')
  await page.keyboard.press('Enter')
  await reach(page, 'button', '宁波市')
  await page.keyboard.press('Space')
  await reach(page, 'button', '江北区')
  const top = async (name: string) => (await page.getByRole('button', { name }).boundingBox())!.y
  await expect.poll(async () => (await top('浙江省')) - (await top('宁波市'))).toBe(0)
  await reach(page, 'button', '确定')
  await page.keyboard.press('Enter')
  await topPage(page).getByRole('button', { name: '浙江省 宁波市 海曙区' }).waitFor()
})

test('a picture over the whole screen takes the focus, and Escape gives it back', async () => {
  const { page, open } = await visit({ isMobile: false, hasTouch: false })
  await open('/pages/goods/goods?id=102')
  await reach(page, 'link', '第1张图片')
  await page.keyboard.press('Enter')
  await heard(page, 'dialog', '图片预览').waitFor()
  await page.keyboard.press('Escape')
  await heard(page, 'link', '第1张图片').waitFor()
})

test('a question leaves the keyboard of a phone as it is', async () => {
  const { page, open } = await visit()
  await open('/pages/search/search')
  const field = topPage(page).getByRole('searchbox')
  const hasField = () => field.evaluate((element) => element === document.activeElement)
  const ask = () =>
    page.evaluate(() => {
      const { $tips } = (document.querySelector('#app') as any)._vnode.appContext.config.globalProperties
      void $tips.showModal({ title: '提示', content: '网络不通' })
    })
  const answer = async () => {
    await page.getByRole('alertdialog').getByRole('button', { name: '确定' }).tap()
    await page.getByRole('alertdialog').waitFor({ state: 'detached' })
  }
  await expect.poll(hasField).toBe(true)
  await ask()
  await page.getByRole('alertdialog').waitFor()
  await page.waitForTimeout(200)
  expect(await hasField()).toBe(true)
  await answer()
  expect(await hasField()).toBe(false)
})

test('whoever moves by keyboard sees each field above the bar at the foot of the page', async () => {
  const { page, open, signIn } = await visit()
  await signIn()
  await page.setViewportSize({ width: 390, height: 420 })
  await open('/pages/order-submit/vip-card')
  await topPage(page).getByText('怎么称呼您').waitFor()
  const passed: string[] = []
  for (let step = 0; step < 12; step++) {
    await page.keyboard.press('Tab')
    const [name, isCovered] = await topPage(page).evaluate((element) => {
      const bar = element.querySelector('.foot-bar')!
      const field = element.querySelector(':focus')
      if (!field || bar.contains(field)) return ['', false] as const
      return [field.textContent, field.getBoundingClientRect().bottom > bar.getBoundingClientRect().top + 1] as const
    })
    expect(isCovered, name).toBe(false)
    passed.push(name)
  }
  expect(passed.join()).toContain('年卡')
})

test('a form whose page is about to go is not sent again by its field', async () => {
  const { page, open, signIn } = await visit()
  await signIn()
  await open('/pages/registered/setting')
  await topPage(page).getByText('昵称').click()
  // A busy phone takes a while to go back.
  await page.evaluate(() => {
    const go = history.go.bind(history)
    history.go = (steps) => void setTimeout(go, 500, steps)
  })
  const sent: string[] = []
  page.on('request', (request) => request.method() === 'POST' && sent.push(request.url()))
  await topPage(page).getByPlaceholder('请输入昵称').fill('小满')
  await page.keyboard.press('Enter')
  await page.getByText('昵称已修改').waitFor()
  await page.keyboard.press('Enter')
  await topPage(page).getByText('退出登入').waitFor()
  expect(sent).toHaveLength(1)
})
