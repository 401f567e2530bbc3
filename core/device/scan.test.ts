import { expect, test, vi } from 'vitest'
import { siteInfo } from '@/core/base/site'
import { scanCode } from './scan'
import { $jwx } from './wechat'

vi.mock('./wechat', () => ({ $jwx: { scanQRCode: vi.fn() } }))

test.each([
  ['CODE_128,TEATIME88888', 'TEATIME88888'],
  ['EAN_13,6901234567892', '6901234567892'],
  ['https://example.com/?at=30.2,120.1', 'https://example.com/?at=30.2,120.1'],
  ['TEA,TIME', 'TEA,TIME'],
])('what WeChat reads as "%s" is the code %s', async (resultStr, code) => {
  siteInfo.platform = 'wechat'
  vi.mocked($jwx.scanQRCode).mockImplementation((options) => options?.success?.({ resultStr }))
  expect(await scanCode()).toBe(code)
})
