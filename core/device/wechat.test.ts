// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest'
import { $request } from '@/core/backend/request'
import { siteInfo } from '@/core/base/site'
import { previewImage } from './preview'
import { $jwx } from './wechat'

const sdk = vi.hoisted(() => ({
  config: vi.fn(),
  error: vi.fn(),
  ready: (run: () => void) => run(),
  chooseImage: vi.fn(),
  getLocalImgData: vi.fn(),
  getLocation: vi.fn(),
  scanQRCode: vi.fn(),
}))
vi.mock('weixin-js-sdk', () => ({ default: sdk }))
vi.mock('@/core/backend/request', () => ({ $request: vi.fn() }))
vi.mock('./preview', () => ({ previewImage: vi.fn() }))

beforeEach(() => {
  vi.clearAllMocks()
  vi.mocked($request).mockResolvedValue({ code: 0, msg: '', data: { appid: 'a', timestamp: 1, noncestr: 'n', signature: 's' } })
  siteInfo.platform = 'mobile'
})

it('stays silent in mobile mode, where the front-end has its own ways', () => {
  const cancel = vi.fn()
  $jwx.config()
  $jwx.scanQRCode()
  $jwx.updateAppMessageShareData({ cancel })
  $jwx.previewImage({ current: 'a', urls: ['a', 'b'] })
  expect($request).not.toHaveBeenCalled()
  expect(cancel).toHaveBeenCalledWith({ msg: 'h5' })
  expect(previewImage).toHaveBeenCalledWith({ urls: ['a'] })
})

it('signs the page in WeChat mode and hands over chosen pictures one by one', async () => {
  siteInfo.platform = 'wechat'
  sdk.chooseImage.mockImplementation(({ success }) => success({ localIds: ['1', '2', '3'] }))
  sdk.getLocalImgData.mockImplementation(({ localId, success }) => success(localId))
  const success = vi.fn()
  $jwx.chooseImage({ count: 3, success })
  await vi.waitFor(() => expect(success.mock.calls).toEqual([['1'], ['2'], ['3']]))
  expect(vi.mocked($request).mock.calls[0][0].data).toEqual({ url: location.href.split('#')[0], refresh: true })
  expect(sdk.config.mock.calls[0][0]).toMatchObject({ appId: 'a', nonceStr: 'n', openTagList: ['wx-open-launch-weapp'] })
})

it('says so when the place of a visitor in WeChat stays unknown', async () => {
  siteInfo.platform = 'wechat'
  const fail = vi.fn()
  sdk.getLocation.mockImplementation(({ cancel }) => cancel('refused'))
  $jwx.getLocation({ fail })
  await vi.waitFor(() => expect(fail).toHaveBeenLastCalledWith('refused'))
  vi.mocked($request).mockRejectedValue('no line')
  $jwx.getLocation({ fail })
  await vi.waitFor(() => expect(fail).toHaveBeenLastCalledWith('no line'))
})
