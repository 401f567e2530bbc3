/**
 * Where a payment stands until it is certain. A try to pay leads on from "choosing": the mall answers that it is paid, refuses it,
 * or tells where the shopper pays.
 *
 * - opening: the mall has not told yet how it can be paid.
 * - choosing: the ways to pay show, and nothing is under way.
 * - unknown: a try got no answer. Until the mall can be asked, the sheet can't be closed.
 * - outside, wechat: the shopper pays there. Whatever is said of it there only tells when to ask the mall.
 */
export type Stage = 'opening' | 'choosing' | 'unknown' | 'outside' | 'wechat'

/**
 * - begin: the mall is asked whether it is paid by now. If not, a new attempt begins, and the last one is void.
 * - findOut: the same, and whoever has to pay again is told so.
 * - follow: the mall is asked again and again.
 * - end: it was not paid.
 * - voidAndEnd: the attempt is ended first, so that nobody pays for what was given up.
 */
export type Step = 'begin' | 'findOut' | 'follow' | 'end' | 'voidAndEnd'

interface Steps {
  /** The page shows again, perhaps after the balance was topped up. */
  comesBack?: Step
  /** The phone is looked at again, perhaps after an outside payment. */
  wakes?: Step
  givesUp?: Step
}

const elsewhere: Steps = { comesBack: 'follow', wakes: 'follow', givesUp: 'voidAndEnd' }

/** What follows from what people do, by where the payment stands. */
export const steps: Record<Stage, Steps> = {
  opening: { givesUp: 'end' },
  choosing: { comesBack: 'begin', givesUp: 'end' },
  unknown: { comesBack: 'findOut', wakes: 'findOut' },
  outside: elsewhere,
  wechat: elsewhere,
}
