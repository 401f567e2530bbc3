import { expect, test } from 'vitest'
import { swipe, topPage, visit } from './mall'

test('what a shopper marks and looks at is found again, and what is swiped away is gone', async () => {
  const { page, open, signIn, demand, told, faults } = await visit()
  await signIn()
  await open('/pages/goods/goods?id=203')
  await topPage(page).getByRole('button', { name: '收藏' }).click()
  await open('/pages/topic/topic?id=1')
  const story = (await topPage(page).getByRole('heading').first().textContent())!.trim()
  await topPage(page).getByRole('button', { name: '收藏' }).click()
  await told('收藏成功')

  await open('/pages/favorite/favorite')
  const names = () => topPage(page).getByRole('heading', { level: 3 }).allTextContents()
  await topPage(page).getByRole('heading', { name: '每日坚果' }).waitFor()
  const before = await names()
  const row = async (at: number) => {
    const { x, y, width, height } = (await topPage(page).locator('.good-action').nth(at).boundingBox())!
    return { x: x + width / 2, y: y + height / 2 }
  }
  const buttons = () => topPage(page).locator('.swipe-buttons:not([inert])').getByRole('button', { name: '删除' })
  await swipe(page, await row(2), { x: -30, y: -200 })
  expect(await buttons().count()).toBe(0)
  await topPage(page).evaluate((element) => element.scrollTo(0, 0))
  await swipe(page, await row(0), { x: -160 })
  await swipe(page, await row(1), { x: -160 })
  await expect.poll(() => buttons().count()).toBe(1)

  const sent: string[] = []
  page.on('request', (request) => request.url().includes('r=favorite/remove') && sent.push(request.postData()!))
  await demand({ route: 'favorite/remove', delay: 500 })
  await buttons().dblclick()
  await expect.poll(names).toEqual(before.toSpliced(1, 1))
  expect(sent).toHaveLength(1)
  expect(await buttons().count()).toBe(0)
  await topPage(page).getByRole('tab', { name: '专题' }).click()
  await topPage(page).getByRole('heading', { name: story }).waitFor()

  await open('/pages/foot/index/index')
  await topPage(page).getByRole('button', { name: '今日' }).click()
  await expect.poll(() => topPage(page).getByRole('article').count()).toBe(1)
  await topPage(page).getByRole('button', { name: /每日坚果.*更多/ }).click()
  await page.getByRole('button', { name: '删除' }).click()
  await page.getByRole('button', { name: '确认' }).click()
  await topPage(page).getByText('暂无浏览的足迹哦~').waitFor()
  await topPage(page).getByRole('button', { name: '昨日' }).click()
  await topPage(page).getByText('云朵缓震跑鞋').waitFor()
  expect(faults).toEqual([])
})
