import { expect, inject, test } from 'vitest'
import { leaveTyped, topPage, visit } from './mall'

test('a shopper finds a shop, follows it, and drags its share button aside without sharing', async () => {
  const { page, open, signIn, told, faults } = await visit()
  await signIn('13800000006')
  await open('/plugins/mch/list/list')
  await topPage(page).getByText('南坡果园').click()
  const follow = topPage(page).getByRole('button', { name: '关注' })
  await follow.click()
  await told('关注成功')
  await expect.poll(() => follow.textContent()).toContain('已关注')

  const button = topPage(page).getByRole('button', { name: '分享店铺' })
  const before = (await button.boundingBox())!
  await page.mouse.move(before.x + 40, before.y + 40)
  await page.mouse.down()
  await page.mouse.move(before.x - 60, before.y - 160, { steps: 20 })
  await page.mouse.up()
  expect((await button.boundingBox())!.y).toBeLessThan(before.y - 100)
  expect(await page.getByText('生成海报').count()).toBe(0)
  await button.click()
  await page.getByText('生成海报').waitFor()

  await open('/pages/favorite/favorite')
  await topPage(page).getByRole('tab', { name: '店铺' }).click()
  await topPage(page).getByText('南坡果园').waitFor()
  expect(faults).toEqual([])
})

test('a picture\'s hot area leaves the shop\'s bar its taps', async () => {
  const { page, open } = await visit()
  await page.route(/mch%2Fdiy-index|mch\/diy-index/, async (call) => {
    const json = await (await call.fetch()).json()
    const link = { value: '/pages/cats/cats', open_type: 'navigate' }
    json.data.data.unshift({ id: 'rubik', data: { style: 5, height: 1800, list: [], hotspot: [{ left: 0, top: 0, width: 750, height: 1800, link }] } })
    await call.fulfill({ json })
  })
  await open('/plugins/mch/shop/shop?mch_id=1')
  await topPage(page).locator('.hotspot').waitFor()
  await topPage(page).locator('.shop-bar').getByText('全部商品').click()
  await expect.poll(() => topPage(page).getAttribute('data-route')).toBe('/plugins/mch/shop/goods')
})

test('a rejected application is mended without its password, and opens a shop whose merchant can sign in', async () => {
  const { page, context, open, signIn, faults } = await visit()
  const decide = (form: Record<string, string>) => context.request.post(`${inject('address')}demo-desk`, { form: { section: '商家入驻申请', ...form } })
  await signIn('13800000006')
  await open('/plugins/mch/apply/apply')
  const field = (label: string) => topPage(page).getByLabel(label, { exact: true })
  const texts = { 联系人: '阿禾', 联系电话: '13800000006', 账号: 'ahe', 密码: 'secret1', 确认密码: 'secret1', 店铺名称: '阿禾茶铺', 详细地址: '一号', 客服电话: '0571-1' }
  await field('联系人').click()
  for (const [label, text] of Object.entries(texts)) await field(label).fill(text)
  await leaveTyped(page)
  await page.getByRole('button', { name: '继续填写' }).click()
  for (const choice of [0, 1]) {
    await topPage(page).getByText('请选择', { exact: true }).first().click()
    await page.getByRole('dialog').getByText('确定').click()
    await expect.poll(() => topPage(page).getByText('请选择', { exact: true }).count()).toBe(1 - choice)
  }
  await topPage(page).getByText('没有', { exact: true }).click()
  const send = async () => {
    await topPage(page).getByRole('checkbox', { name: '我已阅读并同意' }).click()
    await topPage(page).getByRole('button', { name: '提交' }).click()
    await topPage(page).getByRole('heading', { name: '待审核' }).waitFor()
  }
  await send()

  await decide({ reject: '6', reason: '请写全地址' })
  await page.reload()
  await topPage(page).getByText('请写全地址').waitFor()
  await topPage(page).getByRole('button', { name: '重新申请' }).click()
  expect(await field('密码').inputValue()).toBe('')
  await field('详细地址').fill('茶园路一号')
  await topPage(page).getByRole('button', { name: '查看审核结果' }).click()
  await topPage(page).getByRole('button', { name: '重新申请' }).click()
  await send()

  await decide({ approve: '6' })
  await open('/plugins/mch/mch/login/login')
  await field('账号').fill('ahe')
  await field('密码').fill('secret1')
  await topPage(page).getByRole('button', { name: '登录' }).click()
  await expect.poll(() => page.url()).toContain('/plugins/mch/mch/myshop/myshop')
  expect(faults).toEqual([])
})
