// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest'
import { $request } from '@/core/backend/request'
import { siteInfo } from '@/core/base/site'
import { previewImage } from './preview'
import { $jwx } from './wechat'

const sdk = vi.hoisted(() => ({
  config: vi.fn(),
  error: vi.fn(),
  ready: vi.fn(),
  chooseImage: vi.fn(),
  getLocalImgData: vi.fn(),
  getLocation: vi.fn(),
  scanQRCode: vi.fn(),
  chooseWXPay: vi.fn(),
  updateAppMessageShareData: vi.fn(),
  updateTimelineShareData: vi.fn(),
}))
vi.mock('weixin-js-sdk', () => ({ default: sdk }))
vi.mock('@/core/backend/request', () => ({ $request: vi.fn() }))
vi.mock('./preview', () => ({ previewImage: vi.fn() }))

beforeEach(() => {
  vi.resetAllMocks()
  sdk.ready.mockImplementation((run) => run())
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
  await expect.poll(() => success.mock.calls).toEqual([['1'], ['2'], ['3']])
  expect(vi.mocked($request).mock.calls[0][0].data).toEqual({ url: location.href.split('#')[0], refresh: true })
  expect(sdk.config.mock.calls[0][0]).toMatchObject({ appId: 'a', nonceStr: 'n', openTagList: ['wx-open-launch-weapp'] })
})

it('says so when the place of a visitor in WeChat stays unknown', async () => {
  siteInfo.platform = 'wechat'
  const fail = vi.fn()
  sdk.getLocation.mockImplementation(({ cancel }) => cancel('refused'))
  $jwx.getLocation({ fail })
  await expect.poll(() => fail).toHaveBeenLastCalledWith('refused')
  vi.mocked($request).mockRejectedValue('no line')
  $jwx.getLocation({ fail })
  await expect.poll(() => fail).toHaveBeenLastCalledWith('no line')
  // The request layer must stay quiet: its dialog would offer to load a page afresh that has no fault.
  expect($request).toHaveBeenLastCalledWith(expect.objectContaining({ quiet: true }))
})

it('tells whoever waits when the signature was refused, and does nothing then', async () => {
  siteInfo.platform = 'wechat'
  const fail = vi.fn()
  sdk.error.mockImplementation((run) => run('invalid signature'))
  vi.spyOn(console, 'error').mockImplementation(() => {})
  $jwx.scanQRCode({ fail })
  $jwx.chooseWXPay({ fail })
  await expect.poll(() => fail.mock.calls).toEqual([['invalid signature'], ['invalid signature']])
  expect(sdk.scanQRCode).not.toHaveBeenCalled()
  expect(sdk.chooseWXPay).not.toHaveBeenCalled()
})

it('hears of a payment that was given up, and opens none that nobody waits for any more', async () => {
  siteInfo.platform = 'wechat'
  const fail = vi.fn()
  sdk.chooseWXPay.mockImplementation(({ cancel }) => cancel('given up'))
  $jwx.chooseWXPay({ isWanted: () => false, fail })
  $jwx.chooseWXPay({ packAge: 'prepay_id=1', fail })
  await expect.poll(() => fail).toHaveBeenCalledWith('given up')
  expect(sdk.chooseWXPay.mock.calls).toMatchObject([[{ package: 'prepay_id=1' }]])
})

it('configures the SDK for one operation after the other, and sends only the latest of the messages that wait', async () => {
  siteInfo.platform = 'wechat'
  vi.useFakeTimers()
  const isReady: (() => void)[] = []
  sdk.ready.mockImplementation((run) => isReady.push(run))
  $jwx.scanQRCode()
  for (const title of ['the mall', 'an item']) $jwx.updateAppMessageShareData({ data: { title } })
  $jwx.getLocation()
  await vi.advanceTimersByTimeAsync(100)
  expect(sdk.config).toHaveBeenCalledTimes(1)
  isReady[0]()
  await vi.advanceTimersByTimeAsync(100)
  expect(sdk.scanQRCode).toHaveBeenCalledTimes(1)
  expect(sdk.config).toHaveBeenCalledTimes(2)
  // The second configuration never gets ready, and the third waits for it no longer than this.
  await vi.advanceTimersByTimeAsync(5000)
  expect(sdk.config).toHaveBeenCalledTimes(3)
  isReady[2]()
  isReady[1]()
  await vi.advanceTimersByTimeAsync(100)
  expect(sdk.updateAppMessageShareData.mock.calls).toMatchObject([[{ title: 'an item' }]])
  vi.useRealTimers()
})
