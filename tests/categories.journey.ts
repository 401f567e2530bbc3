import { expect, inject, test } from 'vitest'
import { alongside, holdBack, loseAnswer, topPage, visit } from './mall'

const CATS = '/pages/cats/cats'

test('quick taps end with the goods of the last category, which grow and stay as they were left', async () => {
  const { page, open, faults } = await visit()
  await page.setViewportSize({ width: 390, height: 500 })
  await open(CATS)
  const screen = topPage(page)
  const names = screen.locator('[role=link] h3')
  const column = screen.getByRole('tablist')
  const tap = (name: string) => column.getByRole('tab', { name }).click()
  await names.first().waitFor()

  // The answers to the first four taps arrive after the answer to the last one.
  const late = await holdBack({ page }, 'goods/list', 4)
  for (const name of ['水果生鲜', '零食饮品', '居家厨房', '美妆个护', '图书玩具']) await tap(name)
  await names.getByText('抱抱小熊').waitFor()
  await late()
  const shown = (await names.allTextContents()).join()
  expect(shown).toContain('拼图')
  expect(shown).not.toMatch(/脐橙|曲奇|煎锅|洁面/)
  const sight = await column.boundingBox()
  const chosen = await column.getByRole('tab', { selected: true }).boundingBox()
  expect(chosen!.y + chosen!.height).toBeLessThanOrEqual(sight!.y + sight!.height)

  await tap('精选好物')
  await expect.poll(() => names.count()).toBe(10)
  await expect
    .poll(async () => {
      await screen.evaluate((element) => (element.scrollTop = element.scrollHeight))
      return names.count()
    })
    .toBeGreaterThan(30)
  const all = await names.allTextContents()
  expect(new Set(all).size).toBe(all.length)

  const row = names.nth(20)
  await row.scrollIntoViewIfNeeded()
  const place = await row.boundingBox()
  await row.click()
  await expect.poll(() => page.url()).toContain('/goods/goods?')
  await page.goBack()
  await row.waitFor()
  expect(await row.boundingBox()).toEqual(place)
  expect(faults).toEqual([])
})

test.each([
  ['1', ['水果生鲜'], 'cat_id=1'],
  ['2', ['水果生鲜', '时令蔬菜'], 'cat_id=12'],
  ['3', ['水果生鲜'], 'cat_id=1'],
  ['4', ['水果生鲜', '时令蔬菜'], 'cat_id=12'],
  ['5', ['水果生鲜', '时令蔬菜', '沙地蜜薯'], 'id=107'],
  ['6', ['水果生鲜', '薯芋根茎'], 'cat_id=122'],
  ['7', ['水果生鲜', '薯芋根茎'], 'cat_id=122'],
  ['8', ['水果生鲜', '沙地蜜薯'], 'id=107'],
  ['9', ['水果生鲜', '沙地蜜薯'], 'id=107'],
  ['10', ['水果生鲜', '时令蔬菜', '沙地蜜薯'], 'id=107'],
  ['11', ['水果生鲜', '时令蔬菜', '沙地蜜薯'], 'id=107'],
])('style %s leads to the goods', async (style, names, end) => {
  const { page, open, faults } = await visit()
  await page.request.post(`${inject('address')}demo-desk`, { form: { section: '分类页', style } })
  await open(CATS)
  const screen = topPage(page)
  for (const name of names) await screen.getByRole('link', { name }).or(screen.getByText(name)).first().click()
  await expect.poll(() => page.url()).toMatch(new RegExp(`[?&]${end}$`))
  expect(faults).toEqual([])
})

test('a chosen category is still chosen after a look into the cart, and "back" folds what was unfolded', async () => {
  const { page, open, demand, faults } = await visit()
  await page.request.post(`${inject('address')}demo-desk`, { form: { section: '分类页', style: '10' } })
  await open(CATS)
  const screen = topPage(page)
  const chosen = () => screen.getByRole('tab', { selected: true }).allTextContents()
  await screen.getByRole('tab', { name: '水果生鲜' }).click()
  await screen.getByRole('tab', { name: '时令蔬菜' }).click()
  // The categories on the screen stay usable when they can't be read again.
  await demand({ route: 'cat/list', reply: { code: 500, msg: '', data: null } })
  for (const [tab, end] of [['购物车', '/pages/cart/cart'], ['分类', CATS]] as const) {
    await screen.getByRole('navigation').getByText(tab).click()
    await expect.poll(() => page.url()).toContain(end)
  }
  await expect.poll(chosen).toEqual(['水果生鲜', '时令蔬菜'])
  await screen.getByRole('button', { name: '全部分类' }).click()
  await page.goBack()
  await screen.getByRole('button', { name: '全部分类' }).waitFor()
  expect(page.url()).toContain(CATS)
  expect(faults).toEqual([])
})

test('what the owner changes in a category is asked for on "back", made once, and seen by shoppers', async () => {
  const shopper = await visit()
  const { page, open, told } = await alongside(shopper, '13800000002')
  const screen = topPage(page)
  const tap = (name: string | RegExp) => screen.getByRole('button', { name, exact: true }).last().click()
  await open('/pages/goods-edit/cat-setting/cat-setting')

  await tap('编辑水果生鲜')
  await tap(/^广告链接/)
  await screen.getByRole('button', { name: '商品列表' }).click()
  await tap('确定')
  await screen.getByLabel('cat_id').fill('122')
  await tap('确认')
  await page.goBack()
  await screen.getByText('确定离开吗').waitFor()
  await tap('继续编辑')
  await tap('保存')

  await tap('新增分类')
  await screen.getByPlaceholder('请输入分类名称').fill('园艺绿植')
  // The back end adds the category, but its answer is lost.
  await loseAnswer(page, /cat-edit/)
  await tap('保存')
  await told('填写的内容还在')
  await tap('保存')
  await screen.getByRole('button', { name: '删除园艺绿植' }).waitFor()

  await shopper.open(CATS)
  const shown = topPage(shopper.page)
  await shown.getByRole('tab', { name: '园艺绿植' }).waitFor()
  await shown.getByRole('tab', { name: '水果生鲜' }).click()
  await shown.getByRole('button', { name: '水果生鲜' }).click()
  await expect.poll(() => shopper.page.url()).toContain('cat_id=122')
})
