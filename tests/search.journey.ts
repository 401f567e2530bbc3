import { expect, test } from 'vitest'
import { holdBack, topPage, visit } from './mall'

test('a search asks once, the latest one counts, and its words come back on the next visit', async () => {
  const { page, open, faults } = await visit()
  await open('/pages/search/search')
  const screen = topPage(page)
  const field = screen.getByRole('searchbox')
  const asked: (string | null)[] = []
  page.on('request', (request) => {
    const { searchParams } = new URL(request.url())
    if (searchParams.get('r') === 'goods/list') asked.push(searchParams.get('keyword'))
  })

  await field.fill('   ')
  await field.press('Enter')
  const late = await holdBack({ page }, 'goods/list')
  await field.fill(' 茶 ')
  await field.press('Enter')
  await field.fill('跑鞋')
  await screen.getByRole('button', { name: '搜索', exact: true }).click()
  await screen.getByText('云朵缓震跑鞋').waitFor()
  await late()
  expect(await screen.getByText('绿茶').count()).toBe(0)
  expect(asked).toEqual(['茶', '跑鞋'])

  await page.reload()
  const words = screen.locator('.search-words')
  await words.waitFor()
  expect(await words.getByRole('button').allTextContents()).toEqual(['跑鞋', '茶'])
  await words.getByText('茶').click()
  await screen.getByText('绿茶').waitFor()
  await field.fill('没有这样的东西')
  await field.press('Enter')
  await screen.getByText('抱歉，没有相关商品').waitFor()
  await screen.getByText('以下是为您推荐的商品').waitFor()
  expect(faults).toEqual([])
})
