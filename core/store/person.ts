import { $storage, TOKEN } from '@/core/base/storage'
import { isMerchantPage } from '@/core/screens/frameless'
import { $platDiff } from '@/core/screens/plat-diff'
import { closeBelow, replacePage, routeOf, topPage } from '@/core/screens/stack'
import { useUser } from './user'
import { useUserCenter } from './user-center'

/** Who signed in last on this phone. */
const PERSON = 'PERSON'
/** What was searched for, by kind of search. */
export const SEARCHED = 'SEARCHED'

/** Whose pages are open here. In another tab somebody else may have signed in since. */
let here: number | undefined

/** Leaves nothing of the last person to the next: going back opens each page anew. */
export function forgetPerson() {
  here = undefined
  $storage.removeStorageSync(PERSON)
  $storage.removeStorageSync(SEARCHED)
  // The home page was stored with their prices.
  $storage.removeStorageSync('INDEX_MALL')
  useUserCenter().forget()
  closeBelow()
}

function beginAfresh() {
  forgetPerson()
  // The sign-in pages hold nothing of the last person, and lead on by themselves.
  if (!routeOf(topPage.value).startsWith('/pages/registered/')) replacePage($platDiff.routeWithOption())
}

/** Takes note of who is signed in. A guest who signs in, or signs in again, keeps everything; somebody else begins afresh. */
export function meetPerson(id: number) {
  const last = here ?? $storage.getStorageSync<number>(PERSON)
  if (last && last !== id) beginAfresh()
  here = id
  $storage.setStorageSync(PERSON, id)
}

/** Whoever has signed out in another tab has left this one too; only a merchant's work goes on. */
globalThis.document?.addEventListener('visibilitychange', () => {
  if (document.hidden || !here || !topPage.value || isMerchantPage(topPage.value)) return
  const user = useUser()
  if (user.accessToken === $storage.getStorageSync(TOKEN) || here === $storage.getStorageSync(PERSON)) return
  user.loadAccessTokenFormCache()
  beginAfresh()
})
