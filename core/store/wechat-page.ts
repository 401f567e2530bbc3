import { registered } from '@/core/backend/api/registered'
import { $storage, TOKEN, willLast } from '@/core/base/storage'
import { readAddress } from '@/core/screens/address'

// The way to WeChat's sign-in page and back. The host page needs it as well, long before the rest of the front-end has come.

/**
 * What sends somebody to WeChat's sign-in page: their own tap, or a launch, which finds a guest or somebody who was signed
 * in, or tries once again after a way that was broken off.
 */
export type Errand = 'asked' | 'guest' | 'member' | 'again'

/** The key of the errand, which is stored while the visitor is at WeChat. */
const AWAITS_CODE = 'AWAITS_CODE'

const codeInAddress = () => new URLSearchParams(location.search).get('code')

/** Asks for WeChat's sign-in page, which leads back to `url`. With "snsapi_userinfo" it shows the visitor what the mall will learn. */
export const signInPage = (url: string, scope: 'snsapi_base' | 'snsapi_userinfo' = 'snsapi_base') => ({
  url: registered.url,
  data: { scope, response_type: 'code', url },
})

/** The front-end's address with "?" right before the route, without what a sign-in page added. */
export const hostAddress = (hash = location.hash || '#/') => `${location.origin}${location.pathname}?${hash}`

/** The errand on which a launch sends the visitor to WeChat unasked; undefined when it sends nobody. */
export function ownErrand(): Errand | undefined {
  const isMember = Boolean($storage.getStorageSync(TOKEN))
  if ($storage.getStorageSync('_USER_SIGN') !== true) return isMember ? 'member' : 'guest'
  // Whoever has closed WeChat's page, or refused there, comes without a code.
  const errand = $storage.getStorageSync<Errand>(AWAITS_CODE)
  return errand && errand !== 'again' && !isMember && !codeInAddress() ? 'again' : undefined
}

/** Tells whoever has paid to return to WeChat. */
export const PLACARD = '/pages/registered/placard'
const paidMarks = ['isWechat=true', 'isPay=ture', 'payType=alipay_h5']

/**
 * Whether somebody comes from a payment in another browser, where WeChat's sign-in page would only say that it has to be
 * opened in WeChat.
 */
export const hasPaidElsewhere = () =>
  readAddress(location.hash).route === PLACARD || paidMarks.every((mark) => location.hash.includes(mark))

/**
 * Leaves for WeChat's sign-in page. No entry stays behind that would send whoever goes back out to sign in again. False
 * where the browser keeps nothing: whoever came back would count as new, and be sent out for ever.
 */
export function leaveForWechat(url: string, errand: Errand): boolean {
  $storage.setStorageSync('_USER_SIGN', true)
  $storage.setStorageSync(AWAITS_CODE, errand)
  if (!willLast('_USER_SIGN') || !willLast(AWAITS_CODE)) {
    $storage.setStorageSync('_USER_SIGN', false)
    return false
  }
  location.replace(url)
  return true
}

/**
 * The code that WeChat's sign-in page has put into the address, once, and the errand. A link from anybody may carry one as
 * well, which would sign the visitor in to an account of theirs; such a code counts for nothing.
 */
export function takeCode(): { code: string; errand: Errand } | undefined {
  const errand = $storage.getStorageSync<Errand>(AWAITS_CODE)
  $storage.removeStorageSync(AWAITS_CODE)
  const code = codeInAddress()
  return errand && code ? { code, errand } : undefined
}
