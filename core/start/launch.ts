import { $api } from '@/core/backend/api'
import { $request } from '@/core/backend/request'
import { inWechatMode } from '@/core/base/site'
import { $storage, TOKEN } from '@/core/base/storage'
import { systemInfo } from '@/core/device/system'
import { readAddress } from '@/core/screens/address'
import { relaunchPage } from '@/core/screens/stack'
import { $store } from '@/core/store'
import { $user, takeCode } from '@/core/store/sign-in'

const hashRoute = () => location.hash || '#/'

/** The front-end's address with "?" right before the route, without what a sign-in page added. */
export const normalisedAddress = (path: string, hash: string) => `${path}?${hash}`

const rewriteHostAddress = () => history.replaceState(history.state, '', normalisedAddress(location.pathname, hashRoute()))

/** Everything that happens once for each load of the host page, before the first page opens.
 *  Returns false when the front-end is about to leave for another address. */
export async function launch(): Promise<boolean> {
  const { route, query } = readAddress(hashRoute())
  console.info('launch', route)
  const system = systemInfo()
  $store.gConfig.setSystemInfo(system)
  $store.iPhoneX.setIphone(system)
  if ('user_id' in query) $store.user.setTempParentId(query.user_id)
  void $store.mallConfig.actionGetConfig()
  $storage.setStorageSync('platform', 'wechat')
  if (inWechatMode()) return launchInWechat()
  $storage.setStorageSync('isSign', true)
  $storage.setStorageSync('showIndex', true)
  if (!location.href.includes('?#')) rewriteHostAddress()
  return true
}

/** Each fresh opening signs in anew: out to the WeChat sign-in page, back with a code, on without it. */
async function launchInWechat(): Promise<boolean> {
  const isReturn = $storage.getStorageSync('_USER_SIGN') === true
  const code = takeCode()
  // No code has any business in the address from here on, nor in a link that the visitor shares.
  rewriteHostAddress()
  $storage.setStorageSync('_USER_SIGN', false)
  $storage.setStorageSync('showIndex', true)
  if (isReturn) {
    const inviter = $storage.getStorageSync('tempParentId')
    if (inviter) $store.user.setTempParentId(inviter)
    if (code) await signInWithCode(code)
  } else {
    $storage.removeStorageSync(TOKEN)
    await $user.silentLogin().catch(() => {})
    // The sign-in page takes over from here.
    if ($storage.getStorageSync('_USER_SIGN') === true) return false
  }
  $storage.setStorageSync('isSign', true)
  if (!isReturn && ['isWechat=true', 'isPay=ture', 'payType=alipay_h5'].every((mark) => location.hash.includes(mark))) {
    queueMicrotask(() => relaunchPage('/pages/registered/placard'))
  }
  return true
}

/** A refused or failed sign-in leaves a guest. */
async function signInWithCode(code: string) {
  try {
    const reply = await $request({ url: $api.registered.login, method: 'post', data: { type: 'wechat', code } })
    if (reply.code === 0) $user.loginByToken(reply.data.access_token)
  } catch {
    // The request layer has told the visitor.
  }
}
