import { $api } from '@/core/backend/api'
import { $request } from '@/core/backend/request'
import { inform } from '@/core/base/dialogs'
import { pause } from '@/core/base/pause'
import { inWechatMode } from '@/core/base/site'
import { $storage, TOKEN } from '@/core/base/storage'
import { systemInfo } from '@/core/device/system'
import { HOME, readAddress } from '@/core/screens/address'
import { DISABLED, SIGN_IN } from '@/core/screens/frameless'
import { runHooks, topPage } from '@/core/screens/stack'
import { $store } from '@/core/store'
import { inviterIn, storedInviter } from '@/core/store/inviter'
import { $user, PATIENCE } from '@/core/store/sign-in'
import { hasPaidElsewhere, hostAddress, markOpened, ownErrand, PLACARD, restoreMark, takeCode, type Errand } from '@/core/store/wechat-page'

const rewriteHostAddress = (hash?: string) => history.replaceState(history.state, '', hostAddress(hash))

/** A mall that was closed may have opened since. While it has not, its configuration leads back to the notice. */
const isAtNotice = () => readAddress(location.hash).route === DISABLED

/** How the front-end begins. */
interface Start {
  /** The visitor is about to leave for WeChat's sign-in page. */
  isLeaving?: boolean
  /** The address of a page that opens on top of the one that was asked for. */
  onTop?: string
}

/** Everything that happens once for each load of the host page, before the first page opens. */
export async function launch(): Promise<Start> {
  restoreMark()
  if (isAtNotice()) rewriteHostAddress(`#${HOME}`)
  const { route, query } = readAddress(location.hash)
  console.info('launch', route)
  const system = systemInfo()
  $store.gConfig.setSystemInfo(system)
  $store.iPhoneX.setIphone(system)
  $store.user.setTempParentId(inviterIn(query, history.state))
  void $store.mallConfig.actionGetConfig()
  $storage.setStorageSync('platform', 'wechat')
  if (inWechatMode()) return launchInWechat()
  // The mall itself never reads these two; they are kept on purpose, for whoever adds to it.
  $storage.setStorageSync('isSign', true)
  $storage.setStorageSync('showIndex', true)
  if (!location.href.includes('?#')) rewriteHostAddress()
  return {}
}

/** Each fresh opening signs in anew: out to the WeChat sign-in page, back with a code, on without it. */
async function launchInWechat(): Promise<Start> {
  const errand = ownErrand()
  markOpened()
  const brought = takeCode()
  // No code has any business in the address from here on, nor in a link that the visitor shares.
  rewriteHostAddress()
  $storage.setStorageSync('_USER_SIGN', false)
  $storage.setStorageSync('showIndex', true)
  let start: Start = {}
  if (errand && hasPaidElsewhere()) {
    history.replaceState(null, '', hostAddress(`#${PLACARD}`))
  } else if (errand) {
    start = await signInSilently(errand)
  } else {
    $store.user.setTempParentId(storedInviter())
    if (brought?.errand === 'asked') start = await signInWithCode(brought)
    else if (brought) await Promise.race([signInWithCode(brought), pause(PATIENCE)])
  }
  $storage.setStorageSync('isSign', true)
  return start
}

/**
 * Leaves the second entry that a page has for what lies over it. After the way to WeChat and back, "back" would load the
 * same page once more, such as the checkout of what was just paid.
 */
async function leaveLayer() {
  if (!history.state?.isLayer) return
  const hasTurned = new Promise((resolve) => addEventListener('popstate', resolve, { once: true }))
  history.back()
  await Promise.race([hasTurned, pause(1000)])
}

const tellOfSignOut = () => void inform('登录已失效，请重新登录')

async function signInSilently(errand: Errand): Promise<Start> {
  await leaveLayer()
  const token = $storage.getStorageSync<string>(TOKEN)
  $storage.removeStorageSync(TOKEN)
  try {
    if (await $user.silentLogin(errand)) return { isLeaving: true }
    if (token) tellOfSignOut()
  } catch {
    // A failed call signs nobody out. It stays silent, because the visitor has not asked for this sign-in.
    if (token) $user.loginByToken(token)
  }
  return {}
}

/** Takes the token of a sign-in. It may come late: the mall has begun for a guest then, who may have signed in by phone since. */
async function enter(token: string) {
  if (!topPage.value) return $user.loginByToken(token)
  if ($user.isLogin()) return
  await $store.user.enter(token)
  runHooks(topPage.value, 'show')
}

/** A refused or failed sign-in leaves the visitor a guest. Somebody who was signed in before, or has asked for it, is told. */
async function signInWithCode({ code, errand }: { code: string; errand: Errand }): Promise<Start> {
  const refusal = await $request({ url: $api.registered.login, method: 'post', data: { type: 'wechat', code }, quiet: true }).then(
    async (reply) => (reply.code === 0 ? enter(reply.data.access_token) : reply.msg),
    (reason) => (typeof reason === 'string' ? reason : '网络不通，登录没有完成'),
  )
  if (refusal === undefined) return {}
  if (errand === 'member' && !$user.isLogin()) tellOfSignOut()
  if (errand !== 'asked') return {}
  void inform(refusal)
  return $user.isLogin() ? {} : { onTop: SIGN_IN }
}
