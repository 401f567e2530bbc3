import { registered } from '@/core/backend/api/registered'
import { $storage, inTab, TOKEN, willLast } from '@/core/base/storage'
import { newToken } from '@/core/base/token'
import { readAddress } from '@/core/screens/address'

// The way to WeChat's sign-in page and back. The host page needs it as well, long before the rest of the front-end has come.

/**
 * What sends somebody to WeChat's sign-in page: their own tap, or a launch, which finds a guest or somebody who was signed
 * in, or tries once again after a way that was broken off.
 */
export type Errand = 'asked' | 'guest' | 'member' | 'again'

/** The key of the errand and its word, which are stored while the visitor is at WeChat. */
const AWAITS_CODE = 'AWAITS_CODE'
interface Way {
  errand?: Errand
  word?: string
}

const storedWay = (): Way => Object($storage.getStorageSync<Way>(AWAITS_CODE))

/** The word travels under this name in the address to which WeChat leads back, and tells whose way ends there. */
const WAY = 'way'
/** Two windows that are on the way at once share it, or the first to come back would be sent on as a guest. */
const word = storedWay().word ?? newToken()

/**
 * The code that WeChat's sign-in page has put into the address. A link from anybody may carry one as well, which would sign
 * the visitor in to an account of theirs; it doesn't know the word, and counts for nothing.
 */
function broughtCode() {
  const query = new URLSearchParams(location.search)
  return query.get(WAY) === storedWay().word ? query.get('code') : null
}

/** The front-end's address with "?" right before the route, without what a sign-in page added. */
export const hostAddress = (hash = location.hash || '#/', search = '') => `${location.origin}${location.pathname}?${search}${hash}`

/** Asks for WeChat's sign-in page, which leads back here. With "snsapi_userinfo" it shows the visitor what the mall will learn. */
export const signInPage = (scope: 'snsapi_base' | 'snsapi_userinfo' = 'snsapi_base') => ({
  url: registered.url,
  data: { scope, response_type: 'code', url: hostAddress(undefined, `${WAY}=${word}`) },
})

/** Under this name a tab knows that the mall has been open in it, also where a link leads back. A new window doesn't. */
const OPENED = 'OPENED'
export const markOpened = () => inTab((storage) => storage.setItem(OPENED, 'true'))

/** The errand on which a launch sends the visitor to WeChat unasked; undefined when it sends nobody. */
export function ownErrand(): Errand | undefined {
  const isMember = Boolean($storage.getStorageSync(TOKEN))
  const { errand } = storedWay()
  // Whoever comes back from the customer service finds the entry that they had left, or the same tab. Others have closed the window there.
  const isHere = history.state || (isMember && inTab((storage) => storage.getItem(OPENED)))
  const isBack = $storage.getStorageSync('_USER_SIGN') === true && (errand || isHere)
  if (!isBack) return isMember ? 'member' : 'guest'
  // Whoever has closed WeChat's page, or refused there, comes without a code.
  return errand && errand !== 'again' && !isMember && !broughtCode() ? 'again' : undefined
}

/** Under this name the tab keeps the mark of the entry to which WeChat leads back with this word. */
const markKept = (back: string | null) => `${WAY}_${back}`

/**
 * Gives the entry its mark again, which does not come back from WeChat. Without it, a page that was loaded anew would know
 * nothing of the pages below, and count as one that a link has just opened.
 */
export const restoreMark = () =>
  inTab((storage) => {
    const name = markKept(new URLSearchParams(location.search).get(WAY))
    const mark = storage.getItem(name)
    if (mark && !history.state) history.replaceState(JSON.parse(mark), '')
    storage.removeItem(name)
  })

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
  $storage.setStorageSync(AWAITS_CODE, { errand, word } satisfies Way)
  if (!willLast('_USER_SIGN') || !willLast(AWAITS_CODE)) {
    $storage.setStorageSync('_USER_SIGN', false)
    return false
  }
  inTab((storage) => storage.setItem(markKept(word), JSON.stringify(history.state)))
  location.replace(url)
  return true
}

/** The code with which somebody comes back from WeChat, once, and their errand. */
export function takeCode(): { code: string; errand: Errand } | undefined {
  const { errand } = storedWay()
  const code = broughtCode()
  $storage.removeStorageSync(AWAITS_CODE)
  if (errand && !code && new URLSearchParams(location.search).has('code'))
    console.warn(`A code from WeChat counts for nothing without the "${WAY}" of the address that registered/url was given`)
  return errand && code ? { code, errand } : undefined
}
