import decode from 'qr/decode.js'
import sharp from 'sharp'
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { exampleGoods } from '../demo/goods/data/goods'
import { holdBack, topPage, visit } from './mall'

const order = (page: Page, name: string) => topPage(page).getByRole('button', { name, exact: true })
const prices = async (page: Page) =>
  (await topPage(page).locator('.goods-card .card-price-main').allTextContents()).map((text) => Number(text.replace(/[^\d.]/g, '')))

test('a list grows to its end in the order that was chosen last', async () => {
  const { page, open, faults } = await visit()
  await open('/pages/goods/list?cat_id=5')
  await topPage(page).locator('.goods-card').first().waitFor()

  // The slow answer to the first choice comes after that to the second.
  const late = await holdBack({ page }, 'goods/list')
  await order(page, '销量').click()
  await order(page, '价格').click()
  await expect.poll(async () => (await prices(page))[0]).toBe(35)
  await late()
  await expect.poll(() => topPage(page).locator('.goods-cards').evaluate((cards) => getComputedStyle(cards).opacity)).toBe('1')

  await expect
    .poll(async () => {
      await topPage(page).evaluate((element) => (element.scrollTop = element.scrollHeight))
      return topPage(page).getByText('暂无更多商品').count()
    })
    .toBe(1)
  const all = await prices(page)
  expect(all).toEqual(all.toSorted((a, b) => a - b))
  const names = await topPage(page).locator('.card-name').allTextContents()
  expect(new Set(names).size).toBe(names.length)
  expect(faults).toEqual([])
})

test('all taps and digits count in the quick shop, however slow the line', async () => {
  const { page, open, signIn, demand, faults } = await visit()
  await signIn()
  await open('/pages/quick-shop/quick-shop')
  const row = (name: string) => topPage(page).getByRole('article').filter({ hasText: name })
  await demand({ route: 'goods/attr', delay: 600, times: 2 })
  for (let tap = 0; tap < 3; tap++) await row('山谷脐橙').getByRole('button', { name: '增加' }).click()
  await row('大对虾').getByLabel('数量').pressSequentially('12', { delay: 50 })
  await topPage(page).getByRole('button', { name: '去结算' }).click()

  await page.waitForURL(/cart/)
  await topPage(page).getByText('1655.70').waitFor()
  expect(faults).toEqual([])
})

test('the quick shop shows what it has put into the cart also while that cannot be read', async () => {
  const { page, open, signIn, demand, told, faults } = await visit()
  await signIn()
  await Promise.all([page.waitForResponse(/cart\/list/), open('/pages/quick-shop/quick-shop')])
  const row = topPage(page).getByRole('article').filter({ hasText: '山谷脐橙' })
  const more = row.getByRole('button', { name: '增加' })
  await demand({ route: 'cart/list', reply: { code: 1, msg: '请稍后再看', data: null } })
  await more.click()
  await told('请稍后再看')
  expect(await row.getByLabel('数量').inputValue()).toBe('1')
  await more.click()
  await topPage(page).getByRole('button', { name: '去结算' }).click()
  await page.waitForURL(/cart/)
  await topPage(page).getByText('79.80').waitFor()
  expect(faults).toEqual([])
})

test('the code on a saved poster leads to the goods', async () => {
  const { page, open, signIn, told, faults } = await visit()
  await signIn()
  await open(`/pages/goods/goods?id=${exampleGoods.groups}`)
  const name = await topPage(page).getByRole('heading').first().textContent()
  await topPage(page).getByRole('button', { name: '分享' }).first().click()
  await page.getByText('生成商品海报').click()
  await topPage(page).getByRole('button', { name: '样式三' }).click()

  const [file] = await Promise.all([page.waitForEvent('download'), topPage(page).getByRole('button', { name: '保存图片' }).click()])
  await told('保存成功')
  const { data, info } = await sharp(await file.path()).ensureAlpha().raw().toBuffer({ resolveWithObject: true })
  await page.goto(decode({ width: info.width, height: info.height, data }))
  await topPage(page).getByRole('heading', { name: name!.trim(), exact: true }).waitFor()
  expect(page.url()).toContain('user_id=1')
  expect(faults).toEqual([])
})

test('an activity opens with the goods of its first category where none stands for all', async () => {
  const { page, open, demand } = await visit()
  await demand({ route: 'goods/activity-home', reply: { code: 0, msg: '', data: { nav_list: [{ id: 8, name: '图书玩具' }] } } })
  await open('/plugins/book/index/index')
  await expect.poll(() => topPage(page).locator('.card-name').allTextContents()).toEqual(['湖畔帐篷营地 一晚两人'])
})
