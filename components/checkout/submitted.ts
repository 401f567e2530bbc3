import { $storage } from '@/core/base/storage'

/**
 * How far an order has got. "lost": it was sent and no answer came, so it may exist. "placed": it exists and was not
 * paid yet.
 */
export type Progress = 'open' | 'lost' | 'placed'

const LOST = 'lostSubmit'
const newToken = () => Array.from(crypto.getRandomValues(new Uint32Array(4)), (part) => part.toString(36)).join('')

/**
 * The token under which an order is submitted. One whose answer got lost is kept until the shopper has
 * looked for the order, also when the page is loaded anew, so that trying again finds that order and makes no second one.
 */
export function submitToken(purchase: string) {
  const lost = $storage.getStorageSync<{ purchase: string; token: string } | ''>(LOST)
  const isKnown = Boolean(lost && lost.purchase === purchase)
  const token = lost && isKnown ? lost.token : newToken()
  return {
    token,
    progress: (isKnown ? 'lost' : 'open') as Progress,
    sending: () => $storage.setStorageSync(LOST, { purchase, token }),
    settled: () => $storage.removeStorageSync(LOST),
  }
}
