import { nextTick, watch } from 'vue'
import { readFields } from '@/core/backend/fields'
import { $tips } from '@/core/base/dialogs'
import { $event } from '@/core/base/events'
import { siteInfo } from '@/core/base/site'
import { findLast } from '@/core/base/since-2021'
import { $storage, forgetInTab, inTab, MERCHANT, TOKEN } from '@/core/base/storage'
import { HOME } from '@/core/screens/address'
import { isFramePage, isMerchantPage, REGISTER, SIGN_IN } from '@/core/screens/frameless'
import { $platDiff } from '@/core/screens/plat-diff'
import { closeBelow, pages, relaunchPage, replacePage, routeOf, runHooks, topPage, type OpenPage } from '@/core/screens/stack'
import { storedInviter } from './inviter'
import { useUser } from './user'
import { useUserCenter } from './user-center'

/** Who signed in last on this phone, as a shopper and as a merchant. */
const PERSON = 'PERSON'
const MERCHANT_NAME = 'MERCHANT_NAME'
/** What was searched for, by kind of search. */
export const SEARCHED = 'SEARCHED'
/** The goods that somebody is putting together for friends, and the greeting. */
export const GIFT_PACK = 'GIFT_PACK'
/** Tells that what was stored for somebody is gone. */
export const PERSON_LEFT = 'person-left'
/** How the names of the forms begin that are half filled in and wait in this tab. */
export const DRAFTS = `DRAFT_${siteInfo.id}_`
/** How the names begin of what pages were opened with, where their addresses don't say it. */
export const OPENED_WITH = `OUTSIDE_${siteInfo.id}_`
/** How the names begin of what the tab keeps for a guest, until somebody signs in. */
export const GUESTS = `GUEST_${siteInfo.id}_`

/** Whose pages are open here. In another tab somebody else may have signed in since. */
let shopperHere: number | undefined
let merchantHere: string | undefined

/** Read as in a reply, where long ids are text. An earlier version of the front-end may have stored any of them as text. */
const storedPerson = () => readFields({ user_id: $storage.getStorageSync<number>(PERSON) }).user_id || 0

/** Who is signed in here as a shopper, by all that the phone knows; 0 for nobody. */
export const personHere = () => shopperHere ?? storedPerson()

/**
 * How the names begin of what the tab keeps for somebody; 0 is a guest. When guests sign in, they take along what goes on with the
 * address of a page, which begins with "/". The rest is forgotten.
 */
export const keptFor = (person: string | number) => (person ? `${DRAFTS}${person}_` : `${GUESTS}_`)

/** Who works on a page: a merchant on their own ones, whoever shops on the same phone. */
export const personOn = (page: OpenPage) => (isMerchantPage(page) ? $storage.getStorageSync<string>(MERCHANT_NAME) : personHere())

function forgetStored() {
  $storage.removeStorageSync(PERSON)
  $storage.removeStorageSync(SEARCHED)
  $storage.removeStorageSync(GIFT_PACK)
  // The home page was stored with their prices.
  $storage.removeStorageSync('INDEX_MALL')
  $event.trigger(PERSON_LEFT)
}

function closeTheirs() {
  shopperHere = undefined
  useUserCenter().forget()
  closeBelow()
  forgetInTab(OPENED_WITH)
}

/**
 * Leaves nothing of the last person to the next, who would otherwise have the money of a merchant's shop in hand, too.
 * Going back opens each page anew.
 */
export function forgetPerson() {
  forgetStored()
  $storage.removeStorageSync(MERCHANT)
  $storage.removeStorageSync(MERCHANT_NAME)
  merchantHere = undefined
  closeTheirs()
  // Pages that close write their drafts once more.
  void nextTick(() => [DRAFTS, GUESTS].forEach((start) => forgetInTab(start)))
}

const tellOfChange = () => $tips.showToast({ title: '登录账号已在其他页面变更，本页已重新打开', duration: 3000 })

/** Answers whether the page on top has begun anew as well. */
function beginAfresh(): boolean {
  closeTheirs()
  // The pages to sign in and to register hold nothing of the last person, and lead on by themselves.
  if ([SIGN_IN, REGISTER].includes(routeOf(topPage.value))) return false
  // A picture or a place of theirs has nothing to show to anybody else.
  replacePage(isFramePage(routeOf(topPage.value)) ? HOME : $platDiff.routeWithOption())
  return true
}

/** What a guest has filled in belongs to whom they sign in as. Forms are named by the address of their page. */
const takeForms = (id: number) =>
  inTab((storage) => {
    const forms = `${keptFor(0)}/`
    for (const name of Object.keys(storage).filter((one) => one.startsWith(forms)))
      storage.setItem(name.replace(keptFor(0), keptFor(id)), storage.getItem(name)!)
  })

/** Takes note of who is signed in. A guest who signs in, or signs in again, keeps everything; somebody else begins afresh. */
export function meetPerson(id: number) {
  const stored = storedPerson()
  const last = shopperHere ?? stored
  // When this person has already signed in in another tab, the stored things are theirs and stay.
  if (stored && stored !== id) forgetStored()
  $storage.setStorageSync(PERSON, id)
  const isInUse = topPage.value?.layers.length
  if (!last || last === id) takeForms(id)
  // Inside WeChat its own account follows another one unasked. Whoever was quicker than that with a form has to hear of it.
  else if (beginAfresh() && isInUse) $tips.showToast('登录账号已变更，本页已重新打开')
  shopperHere = id
  forgetInTab(GUESTS)
}

/** Takes note of the merchant who signs in here, and tells whether the merchant's pages that are open may stay. */
export function meetMerchant(name: string): boolean {
  const isSame = merchantHere === name
  merchantHere = name
  $storage.setStorageSync(MERCHANT_NAME, name)
  return isSame
}

function hasMerchantChanged() {
  const now = $storage.getStorageSync<string>(MERCHANT_NAME)
  // Where the cache was cleared, which leaves the shopper signed in, nobody else has come, and whoever fills in a form signs
  // in again when it is sent.
  if (!now && $storage.getStorageSync(TOKEN) && pages.some(({ layers }) => layers.length)) return false
  const last = merchantHere
  merchantHere = now
  return last !== undefined && last !== now
}

function hasShopperLeft() {
  const person = storedPerson()
  const token = $storage.getStorageSync<string>(TOKEN)
  const { accessToken } = useUser()
  // Where the cache was cleared, or nobody has told yet who has signed in since, only the token says whether it is still the same person.
  return shopperHere !== undefined && (person ? person !== shopperHere : !token || (accessToken && accessToken !== token))
}

/** Leaves in this tab no half-filled form of anybody who has left the phone, perhaps while the tab was put away. */
function forgetTheirDrafts() {
  const owners = [storedPerson(), $storage.getStorageSync<string>(MERCHANT_NAME)].filter(Boolean)
  // Where the cache was cleared, only the token tells that somebody is still signed in.
  if (owners.length || !$storage.getStorageSync(TOKEN)) forgetInTab(DRAFTS, owners.map((owner) => `${DRAFTS}${owner}_`))
}

/**
 * Looks whether somebody has signed out, or somebody else has signed in, in another tab. Their pages are closed here too,
 * so that no merchant changes another's shop. A merchant's page stays whoever shops; the shopper's pages below it are
 * closed when somebody goes back to them.
 */
async function lookWhoIsHere() {
  // Loaded anew, a frame page lies there alone.
  const page = findLast(pages, ({ route }) => !isFramePage(route)) ?? topPage.value
  if (!page || document.hidden) return
  // Who has signed in in another tab goes on in this one, until somebody else does.
  if (!isMerchantPage(page) && $storage.getStorageSync(TOKEN)) shopperHere ??= storedPerson() || undefined
  const user = useUser()
  // Whoever had invited somebody goes with them, also where nobody was signed in yet.
  if (user.tempParentId) user.tempParentId = storedInviter()
  if (isMerchantPage(page)) {
    if (!hasMerchantChanged()) return
    relaunchPage('/plugins/mch/mch/myshop/myshop')
    return tellOfChange()
  }
  if (hasShopperLeft()) {
    user.loadAccessTokenFormCache()
    user.refreshInfo()
    if (beginAfresh()) tellOfChange()
    return
  }
  const token = $storage.getStorageSync<string>(TOKEN)
  if (!user.showLoginModal || !token) return
  // This tab still asks for a sign-in that was made in another one.
  await user.enter(token)
  if (topPage.value === page) runHooks(page, 'show')
}

if (globalThis.document) {
  document.addEventListener('visibilitychange', lookWhoIsHere)
  addEventListener('storage', lookWhoIsHere)
  watch(topPage, lookWhoIsHere)
  // Pages that close write their drafts once more.
  watch(topPage, forgetTheirDrafts, { flush: 'post' })
}
