import { expect, test } from 'vitest'
import { topPage, visit } from './mall'

// What a phone does to the rem when its web views show large text, before and after the page opens.
test('the mall keeps to the screen where the phone enlarges text', async () => {
  const { page, open } = await visit({ bypassCSP: true })
  const enlarge = (growth: number) =>
    page.addStyleTag({ content: `html { font-size: calc(min(100vw, 480px) / 7.5 * ${growth} * var(--rem-scale, 1)) !important; }` })
  await open('/')
  const bar = topPage(page).locator('.app-tab-bar')
  await bar.waitFor()
  const height = (await bar.boundingBox())!.height
  for (const growth of [1.3, 0.9]) {
    await enlarge(growth)
    await expect.poll(async () => (await bar.boundingBox())!.height).toBeCloseTo(height, 0)
  }
})
