import type { SentOrder, State } from '@/components/buying/submitted'

/** The order that a page is about. */
export interface OwnOrder extends SentOrder {
  /** What it was made of. */
  sent?: string
  /** Another page has placed it. */
  isOther?: boolean
  /** It was paid there, which that page may have told already: the next tap here asks whether one more is meant. */
  isPaid?: boolean
  /** How often it was refused after somebody had looked for it in a list. */
  refusals?: number
}

/**
 * How far an order has got. "lost": it was sent and no answer came, so it may exist. "placed": it exists and was not
 * paid yet. "open": the next tap orders.
 */
export type Progress = 'open' | 'lost' | 'placed'

export function progressOf(order: OwnOrder | undefined): Progress {
  if (!order || order.isPaid) return 'open'
  if (order.receipt) return 'placed'
  return order.isSeen ? 'open' : 'lost'
}

/** What is known of a purchase before it is made (again). */
export interface Known {
  /** What was sent for it before. */
  order?: OwnOrder
  /** How that order stands by now; nothing where there is none, or nobody could be asked. */
  state?: State
  /** The order was made elsewhere, and the page has learnt of it only now. */
  isFound?: boolean
}

export interface Tap {
  /** What the button had said. */
  shown: Progress
  /** Asking again finds the same order: the tap has it paid, and nobody need look for it elsewhere. */
  isRepeatable?: boolean
  /** Whether what is bought now is what was ordered before. */
  isSame?: () => boolean
  /** How often the same was refused after somebody had looked for it in a list. */
  refusals?: number
}

/** What there is to tell of an order that no longer waits. */
export function newsOf({ order, state, isFound }: Known) {
  // The page that has placed it may have told of the payment already.
  if (state === 'paid') return order?.isPaid || isFound ? 'askForAnother' : 'tellPaid'
  if (state === 'cancelled') return 'tellCancelled'
  return !state && isFound ? 'tellOffline' : undefined
}

/** What a tap on the button does. Whoever was told or asked something goes on by what is known then. */
export function nextStep(known: Known, { shown, isRepeatable, isSame, refusals = 0 }: Tap) {
  const news = newsOf(known)
  if (news) return news
  const progress = progressOf(known.order)
  // The button now leads elsewhere than it had said.
  if (!isRepeatable && progress !== shown) return 'tellChange'
  if (!isRepeatable && progress !== 'open') return 'toOrders'
  // A mall that is too busy may refuse before it looks at the token. Refused twice, only the shopper can tell whether it exists.
  if (refusals > 1) return 'askInDoubt'
  // What waits as it was ordered is paid; a back end that knows no tokens would make another.
  return known.order?.receipt && isSame?.() ? 'pay' : 'send'
}

/** How a try to order has ended, unless it was placed. */
export type Failure = 'refused' | 'busy' | 'lost'

/** The orders that a page goes on with. */
export interface PageOrders {
  /** The one that it tells of. */
  own?: OwnOrder
  /** What was tried in vain. The next try for the same carries its token, and finds that order, should it exist after all. */
  tried?: OwnOrder
}

/** What a page goes on with after `sent` has failed; `own` and `tried` are from before. */
export function afterFailure(failure: Failure, sent: OwnOrder, { own, tried }: PageOrders): PageOrders {
  if (failure === 'lost') return { own: { ...sent, isLost: true } }
  // Nothing was done where too many came at once: all is as it was before the tap.
  if (failure === 'busy') return own ? { own } : { tried: tried ?? sent }
  const last = own ?? tried
  // Whoever had looked for it in the list was told that nothing was ordered, and goes on.
  const wasLookedFor = last?.isSeen && !last.receipt
  return { own: own?.isSeen ? undefined : own, tried: wasLookedFor ? { ...last, refusals: (last.refusals ?? 0) + 1 } : undefined }
}
