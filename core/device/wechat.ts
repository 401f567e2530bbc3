import { $api } from '@/core/backend/api'
import { $request } from '@/core/backend/request'
import { pause } from '@/core/base/pause'
import { inWechatMode, loadedAddress } from '@/core/base/site'
import type { WechatPayment } from '@/core/records/payment'
import { isOutside } from '@/core/screens/address'
import { fetchCode } from '@/core/screens/arrival'
import { wasTold } from '@/core/use/action'
import { currentPosition, type Position } from './place'
import { previewImage } from './preview'
import { isIphone } from './system'

interface Callbacks {
  success?: (answer: any) => void
  fail?: (error: any) => void
  cancel?: (answer: any) => void
}
/** The SDK's own types lack some operations. */
type Sdk = Record<string, (options?: object) => void> & {
  ready: (run: () => void) => void
  error: (run: (error: unknown) => void) => void
}

const jsApiList = [
  'updateAppMessageShareData', 'updateTimelineShareData', 'chooseImage', 'uploadImage', 'downloadImage', 'previewImage',
  'openLocation', 'getLocation', 'scanQRCode', 'showMenuItems', 'hideMenuItems', 'chooseWXPay', 'hideOptionMenu',
  'showOptionMenu', 'checkJsApi', 'startRecord', 'stopRecord', 'playVoice', 'stopVoice', 'getLocalImgData',
  'hideAllNonBaseMenuItem',
]

/** WeChat on iPhones compares with the address that was loaded, whatever has been made of it since. */
const signedAddress = () => (isIphone() ? loadedAddress : location.href).split('#')[0]

/** Configures the SDK with a fresh signature and hands it over once it is ready. When `quiet`, the caller tells of a failure. */
async function configure(quiet: boolean): Promise<Sdk> {
  const [{ default: loaded }, { msg, data }] = await Promise.all([
    fetchCode(() => import('weixin-js-sdk')),
    $request({ url: $api.registered.weChat, data: { url: signedAddress(), refresh: true }, quiet }),
  ])
  if (!data) throw msg
  const sdk = loaded as unknown as Sdk
  sdk.config({
    debug: false,
    appId: data.appid,
    timestamp: data.timestamp,
    nonceStr: data.noncestr,
    signature: data.signature,
    jsApiList,
    openTagList: ['wx-open-launch-weapp'],
  })
  return new Promise((resolve, reject) => {
    // The SDK reports a refusal first, and then calls itself ready all the same.
    sdk.error((error) => {
      console.error('config fail:', error)
      reject(error)
    })
    sdk.ready(() => resolve(sdk))
  })
}

/** Longer than this a configuration holds up no other. */
const PATIENCE = 5000
let former: Promise<unknown> = Promise.resolve()

/**
 * Does nothing outside WeChat mode. `fail` hears of it when the SDK can't be used. Each use has a configuration of its
 * own, one after the other: side by side the SDK mixes them up and runs what waits for them twice. What is no longer
 * wanted by then is left out.
 */
function init(use?: (sdk: Sdk) => void, fail?: (error?: unknown) => void, isWanted = () => true) {
  if (!inWechatMode()) return
  const sdk = former.then(() => (isWanted() ? configure(Boolean(fail)) : undefined))
  former = former.then(() => Promise.race([sdk, pause(PATIENCE)])).catch(() => {})
  sdk.then(
    (ready) => ready && isWanted() && use?.(ready),
    (reason) => {
      if (fail) fail(reason)
      else if (!wasTold(reason)) throw reason
    },
  )
}

/** An operation of the SDK under its own name. */
const operation =
  <Options extends object>(name: string, defaults: Options) =>
    (options: Partial<Options> & Callbacks = {}) =>
      init((sdk) => sdk[name]({ ...defaults, ...options }), options.fail)

interface ShareData {
  title?: string
  desc?: string
  link?: string
  imgUrl?: string
}

let latestMessage: object | undefined

/** What WeChat offers to web pages. In mobile mode most of it does nothing. */
export const $jwx = {
  isWechat: () => (inWechatMode() ? 1 : 0),
  init,
  getLocation({ type = 'wgs84', success, fail }: { type?: string; success?: (at: Position) => void; fail?: (error: any) => void } = {}) {
    // The SDK tells a visitor's refusal as `cancel`.
    if (inWechatMode()) return init((sdk) => sdk.getLocation({ type, success, fail, cancel: fail }), fail)
    void currentPosition().then((position) => (position ? success?.(position) : fail?.({ errMsg: 'getLocation:fail' })))
  },
  updateAppMessageShareData({ data = {}, success, cancel }: { data?: ShareData } & Callbacks = {}) {
    if (!inWechatMode()) return void cancel?.({ msg: 'h5' })
    latestMessage = data
    const { title, desc, link, imgUrl } = data
    const share = (sdk: Sdk) => {
      sdk.updateAppMessageShareData({ title, desc, link, imgUrl, success, cancel })
      sdk.updateTimelineShareData({ title, link, imgUrl })
    }
    // A failure stays silent: the visitor hasn't asked for this, and the page itself has no fault.
    const leaveIt = () => {}
    init(share, leaveIt, () => latestMessage === data)
  },
  showMenuItems: operation('showMenuItems', { menuList: ['menuItem:share:appMessage', 'menuItem:share:timeline'] }),
  /** `success` gets the data of each chosen picture, one after the other. */
  chooseImage({ count = 1, sizeType = ['original', 'compressed'], sourceType = ['album', 'camera'], success, cancel }:
    { count?: number; sizeType?: string[]; sourceType?: string[] } & Callbacks = {}) {
    init((sdk) => {
      function read([localId, ...rest]: string[]) {
        if (localId === undefined) return
        sdk.getLocalImgData({
          localId,
          success(picture: unknown) {
            success?.(picture)
            read(rest)
          },
        })
      }
      sdk.chooseImage({ count, sizeType, sourceType, cancel, success: ({ localIds }: { localIds: string[] }) => read(localIds) })
    })
  },
  downloadImage: operation('downloadImage', { serverId: '', isShowProgressTips: 1 }),
  getLocalImgData: operation('getLocalImgData', { localId: '' }),
  openLocation: operation('openLocation', { latitude: 0, longitude: 0, name: '', address: '', scale: 1, infoUrl: '' }),
  scanQRCode: operation('scanQRCode', { needResult: 1, scanType: ['qrCode', 'barCode'] }),
  /** `fail` also hears of a payment that was given up. */
  chooseWXPay({ timestamp = 0, nonceStr = '', packAge = '', signType = '', paySign = '', webUrl = '', isWanted, success, fail }:
    Partial<WechatPayment> & { webUrl?: string; isWanted?: () => boolean } & Callbacks = {}) {
    const payment = { timestamp, nonceStr, package: packAge, signType, paySign, success, fail, cancel: fail }
    if (inWechatMode()) init((sdk) => sdk.chooseWXPay(payment), fail, isWanted)
    else if (isOutside(webUrl)) location.href = webUrl
  },
  startRecord: operation('startRecord', {}),
  stopRecord: operation('stopRecord', {}),
  playVoice: operation('playVoice', { localId: '' }),
  stopVoice: operation('stopVoice', { localId: '' }),
  hideAllNonBaseMenuItem: operation('hideAllNonBaseMenuItem', {}),
  hideMenuItems: operation('hideMenuItems', { menuList: [] as string[] }),
  previewImage({ current = '', urls = [] }: { current?: string; urls?: string[] } = {}) {
    if (inWechatMode()) init((sdk) => sdk.previewImage({ current, urls }))
    else previewImage({ urls: [current] })
  },
  config: () => init(),
}

/** Web pages can't ask for message subscriptions on their own, so a submit that waits for it goes on at once. */
export const $subscribe = (_templates?: unknown): Promise<void> => Promise.resolve()

/**
 * Puts a control that opens a mini program into the element of an id. `face` is the markup that it shows; outside
 * WeChat only that shows.
 */
export async function createWxOpenLaunchWeapp(id: string, username: string, path: string, face: string) {
  const { cleanHtml } = await fetchCode(() => import('@/core/backend/clean-html'))
  const content = document.createElement('div')
  content.append(cleanHtml(face))
  if (!inWechatMode()) return document.getElementById(id)?.replaceChildren(...content.childNodes)
  const control = document.createElement('wx-open-launch-weapp')
  // A program has two names: its app's id begins with "wx", the other with "gh_".
  control.setAttribute(username.startsWith('wx') ? 'appid' : 'username', username)
  control.setAttribute('path', path)
  const template = document.createElement('script')
  template.type = 'text/wxtag-template'
  template.text = content.innerHTML
  control.append(template)
  document.getElementById(id)?.replaceChildren(control)
}
