import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { topPage, typeSignIn, visit } from './mall'
import { promised } from './promised'

/** What docs/back-end.md promises to a new back end. */
const [, list] = /are enough to sell something\n.*?```\n(.*?)```/s.exec(readFileSync('docs/back-end.md', 'utf8'))!
const routes = list!.trim().split(/\s+/)

/** Optional, because only some goods and regions have them, or have them under this name. */
const inSome = ['name', 'price', 'list']

test('a back end with the few routes that are enough, and the fields that their types require, sells something', async () => {
  const { page, open } = await visit()
  const asked = new Set<string>()
  await page.route(/\/api\?/, async (route) => {
    const name = new URL(route.request().url()).searchParams.get('r')!
    if (!routes.includes(name)) return route.fulfill({ status: 404, body: 'not found' })
    asked.add(name)
    const reply = await (await route.fetch()).json()
    await route.fulfill({ json: { ...reply, data: promised(name, reply.data, inSome) } })
  })
  const top = topPage(page)
  const press = (name: string) => top.getByRole('button', { name, exact: true }).first().click()

  await open('/pages/registered/sign')
  await typeSignIn(page, '13800000012')
  await top.getByText('首页', { exact: true }).last().click()
  await top.getByText('奶油草莓').first().waitFor()
  await top.getByText('分类', { exact: true }).last().click()
  await page.locator('[data-route="/pages/cats/cats"]').getByText('山谷脐橙').first().click()
  await press('立即购买')
  await page.getByRole('dialog', { name: '选择规格' }).getByRole('button', { name: '加入购物车' }).click()
  await top.getByRole('link', { name: '购物车' }).click()
  await press('去结算')
  await top.getByText('添加收货地址').click()
  await press('手动添加')
  await top.getByLabel('复制收货信息').fill('林小满 13912345678 浙江省杭州市西湖区学院路77号')
  await press('自动识别')
  await press('保存地址')
  await press('去支付 ￥47.90')
  await press('提交订单')
  for (const digit of '123456') await press(digit)
  await top.getByText('订单提交成功').waitFor()
  await press('查看订单')
  await top.locator('.order-card', { hasText: '山谷脐橙' }).first().getByRole('link').click()
  await top.getByText('学院路77号').waitFor()
  expect(await page.getByRole('alertdialog').count()).toBe(0)
  // The list names no route that a first order does without, except "payment/status", which is for payments on outside pages.
  expect(routes.filter((name) => !asked.has(name))).toEqual(['payment/status'])
})
