import { expect, test } from 'vitest'
import { ask } from './mall'
import { visitInWechat } from './wechat'

test('whoever opens the mall inside WeChat is signed in', async () => {
  const visitor = await visitInWechat()
  const { page, faults, calls } = visitor
  await visitor.open('/pages/user-center/user-center')
  await page.getByText('微信访客').first().waitFor()
  expect((await ask(visitor, 'user', 'user_info', {}, 'get')).nickname).toBe('微信访客')
  expect(page.url()).not.toContain('code=')
  await expect.poll(() => calls.map(({ name }) => name)).toContain('updateAppMessageShareData')
  expect(faults).toEqual([])
})
