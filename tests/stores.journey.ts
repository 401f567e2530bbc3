import { expect, test } from 'vitest'
import { topPage, visit } from './mall'

test('a store is searched, found again in the whole list, and shown on the map', async () => {
  const { page, context, open, faults } = await visit()
  await context.grantPermissions(['geolocation'])
  await context.setGeolocation({ latitude: 30.2084, longitude: 120.2119 })
  await open('/pages/store/store')
  const screen = topPage(page)
  const rows = screen.getByRole('listitem')
  await rows.filter({ hasText: '滨江店' }).getByText('距离: 0m').waitFor()
  const all = await rows.count()

  const field = screen.getByRole('searchbox')
  await field.fill(' 滨江 ')
  await field.press('Enter')
  await expect.poll(() => rows.count()).toBe(1)
  // The keyboard is gone; the field still knows its word and can be emptied.
  expect(await field.evaluate((element) => element === document.activeElement)).toBe(false)
  await screen.getByRole('button', { name: '清空' }).click()
  await expect.poll(() => rows.count()).toBe(all)

  await rows.filter({ hasText: '滨江店' }).getByText('一键导航').click()
  await expect.poll(() => page.url()).toContain('/open-location')
  await page.goBack()
  await rows.getByText('滨江店').click()
  await topPage(page).getByText('江南大道 228 号').waitFor()
  expect(faults).toEqual([])
})
