import { expect, test } from 'vitest'
import { topPage, visit } from './mall'

test('at a desk a mouse turns large pictures and wheels, and its clicks close and choose', async () => {
  const { page, open, signIn, faults } = await visit({ hasTouch: false, isMobile: false })
  const { mouse } = page
  async function drag(x: number, y: number, by: { x?: number; y?: number }) {
    await page.waitForFunction((at) => !document.elementFromPoint(...at)?.matches('.page-glass'), [x, y] as const)
    await mouse.move(x, y)
    await mouse.down()
    await mouse.move(x + (by.x ?? 0), y + (by.y ?? 0), { steps: 5 })
    // As long as a slow tap.
    await page.waitForTimeout(300)
    await mouse.up()
  }

  await signIn()
  await open('/pages/goods/goods?id=102')
  await topPage(page).getByRole('link', { name: '第1张图片' }).first().click()
  const viewer = page.getByRole('dialog', { name: '图片预览' })
  await viewer.getByText('1 / 3').waitFor()
  await drag(300, 400, { x: -200 })
  await viewer.getByText('2 / 3').waitFor()
  await mouse.click(200, 400)
  await viewer.waitFor({ state: 'detached' })

  await open('/pages/address/address-edit')
  await topPage(page).getByText('请选择').click()
  const province = page.locator('.van-picker-column').first()
  const chosen = province.locator('.van-picker-column__item--selected')
  // It waits until the sheet stands still.
  await chosen.hover()
  const { x, y, height } = (await chosen.boundingBox())!
  const rowBelow = y + height * 1.5
  await drag(x + 20, rowBelow, { x: 300 })
  expect(await chosen.innerText()).toBe('北京市')
  await drag(x + 20, y + height / 2, { y: -2 * height })
  await expect.poll(() => chosen.innerText()).toBe('河北省')
  // A hand moves a little while it clicks.
  await drag(x + 20, rowBelow, { y: 1 })
  await expect.poll(() => chosen.innerText()).toBe('山西省')
  expect(faults).toEqual([])
})
