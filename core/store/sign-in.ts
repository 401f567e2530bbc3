import { $api } from '@/core/backend/api'
import { $request } from '@/core/backend/request'
import { hideBarLoading, showBarLoading } from '@/core/base/dialogs'
import { $const, $event } from '@/core/base/events'
import { pause } from '@/core/base/pause'
import { inWechatMode } from '@/core/base/site'
import { $storage, TOKEN } from '@/core/base/storage'
import type { UserInfo } from '@/core/records/user'
import { isOutside } from '@/core/screens/address'
import { DISABLED, isFrameless, MERCHANT_SIGN_IN, REGISTER, SIGN_IN } from '@/core/screens/frameless'
import { openPage, pagesSettled, routeOf, topPage } from '@/core/screens/stack'
import { usePageStore } from './page'
import { meetPerson } from './person'
import { useUser } from './user'
import { leaveForWechat, signInPage, type Errand } from './wechat-page'

/** The user info last loaded, with the token that it belongs to. */
let knownInfo: { token: string; info: UserInfo } | undefined
let loading: { token: string; info: Promise<UserInfo> } | undefined
/** The one token request that waits for the visitor. */
let waiting: { resolve: (token: string) => void; reject: (reason: unknown) => void } | undefined

export function forgetInfo() {
  knownInfo = undefined
  loading = undefined
}

const storedToken = () => $storage.getStorageSync<string>(TOKEN)

function isLogin(): boolean {
  return Boolean(useUser().accessToken || storedToken())
}

/** Stores the token of a sign-in. The login modal has done its work then, and whoever waited for it goes on. */
function loginByToken(token: string) {
  $storage.setStorageSync(TOKEN, token)
  const user = useUser()
  if (user.accessToken !== token) user.refreshInfo()
  user.accessToken = token
  user.showLoginModal = false
  getUserInfoResolve(token)
}

/** The token; a guest is asked to sign in, and the promise waits for it. */
async function getAccessToken({ cacheOnly = false } = {}): Promise<string> {
  const token = storedToken()
  if (token || cacheOnly) return token
  return new Promise((resolve, reject) => {
    waiting = { resolve, reject }
    askToSignIn()
  })
}

/** Pages without the frame have no login modal. */
function askToSignIn() {
  const route = routeOf(topPage.value)
  if (!isFrameless(route)) useUser().showLoginModal = true
  else if (route !== SIGN_IN && route !== REGISTER) openPage(SIGN_IN)
}

/**
 * Whether the back end has turned a call away, and the visitor sees why: they are to sign in or to follow the account, or the
 * mall is closed. The reason is then its word, if it has any; of a line that broke, there is a record.
 */
export async function wasTurnedAway(reason: unknown): Promise<boolean> {
  if (reason instanceof Object) return false
  await pagesSettled()
  const { showLoginModal, showAttention } = useUser()
  return showLoginModal || showAttention || [SIGN_IN, MERCHANT_SIGN_IN, DISABLED].includes(routeOf(topPage.value))
}

async function getInfo({ refresh = false } = {}): Promise<UserInfo> {
  if (refresh) forgetInfo()
  const token = await getAccessToken()
  if (knownInfo?.token === token) return knownInfo.info
  if (loading?.token !== token) loading = { token, info: loadInfo(token) }
  const mine = loading
  try {
    return await mine.info
  } finally {
    if (loading === mine) loading = undefined
  }
}

async function loadInfo(token: string): Promise<UserInfo> {
  showBarLoading()
  try {
    // Pages go on with what is known. No dialog over them then offers to load them anew.
    const { code, msg, data } = await $request({ url: $api.user.user_info, quiet: Boolean(useUser().info) })
    useUser().refusal = code === 0 ? '' : msg
    if (code !== 0) throw msg
    if (storedToken() !== token) throw '登录状态已改变'
    const platform = inWechatMode() && data.platform === 'wxapp_wechat' ? 'wechat' : data.platform
    $storage.setStorageSync('platform', platform)
    meetPerson(data.options.user_id)
    useUser().cart_nums = data.cart_nums
    knownInfo = { token, info: data }
    $event.trigger($const.EVENT_USER_REGISTER, data)
    const granted = data.register?.coupon_list ?? []
    if (granted.length) usePageStore().actionSetCoupon({ list: granted, type: 'register' })
    return data
  } finally {
    hideBarLoading()
  }
}

/** Completes the waiting request with a token. */
function getUserInfoResolve(token: string) {
  waiting?.resolve(token)
  waiting = undefined
}

function getUserInfoReject(reason: unknown) {
  waiting?.reject(reason)
  waiting = undefined
}

/** For so long people wait for a sign-in that they have not asked for, in milliseconds. */
export const PATIENCE = 8000

/**
 * Leaves for WeChat, which tells who the visitor is without asking them. False when the visitor stays here. An answer that
 * comes too late leads nobody away.
 */
async function silentLogin(errand: Errand = 'guest'): Promise<boolean> {
  const reply = await Promise.race([$request({ ...signInPage(), quiet: true }), pause(PATIENCE)])
  if (!reply) throw '登录没有及时完成'
  const { code, data } = reply
  if (code === 0 && isOutside(data.url) && leaveForWechat(data.url, errand)) return true
  $storage.setStorageSync('isSign', true)
  return false
}

/** Has the visitor agree on WeChat's page that the mall learns who they are; where that can't be, they sign in by phone. */
export async function askWechat() {
  const page = topPage.value
  const { code, data } = await $request(signInPage('snsapi_userinfo'))
  if (topPage.value !== page) return
  if (code !== 0 || !isOutside(data.url) || !leaveForWechat(data.url, 'asked')) openPage(SIGN_IN)
}

export const $user = {
  isLogin,
  getAccessToken,
  getInfo,
  loginByToken,
  silentLogin,
  getUserInfoResolve,
  getUserInfoReject,
  /** Asked by no screen, and kept on purpose, for whoever adds to the mall. */
  canIUseGetUserProfile: () => false,
}
