import type { Coupon } from '@/core/records/coupon'
import { moveBalance } from '../account/balance'
import { giveCard, type HeldCard } from '../account/cards'
import { giveCoupon, type HeldCoupon } from '../account/coupons'
import { cards } from '../account/data/cards'
import { coupons } from '../account/data/coupons'
import { movePoints } from '../account/points'
import { people } from '../account/users'
import type { Session } from '../frame'
import { findGoods } from '../goods/goods'
import { grantDraws } from '../account/chances'
import { paidFor, stillPaid } from './after-sale'
import type { BookedOrder } from './orders'

/** An amount such as "10" or "10%", for so many pieces that cost so much, in hundredths. */
export const amountOf = (amount: string | undefined, num: number, cents: number) =>
  Math.floor((parseFloat(amount || '0') || 0) * (amount?.endsWith('%') ? cents / 100 : num * 100))

/** What a line of an order has brought: points, cents for the balance, coupons and card vouchers. */
interface Presents {
  integral: number
  balance: number
  coupons: HeldCoupon[]
  cards: HeldCard[]
}

/** Presents that an order brings by itself, such as those of a form. */
export interface Promised {
  integral: number
  coupons: Coupon[]
}

/** From how many cents on an order is thanked for besides. A part that stays paid keeps what it is large enough for. */
const LARGE = { coupon: 100_00, draws: 200_00, balance: 300_00 }

/** All that an order has brought, `balance` in cents. */
export interface Earned {
  integral: number
  balance: number
  /** Thanks for a large order. */
  coupon?: HeldCoupon
  draws?: { until: number }[]
  /** What came besides, until it is taken back. */
  presents?: { until: number }[]
  /** What of it came with which goods. */
  byLine?: Presents[]
}

/**
 * What comes with each line of an order, as its goods' page promises; the order's own presents come with its first line.
 * Coupons and vouchers are handed out here.
 */
function givePresents(order: BookedOrder, session: Session): Presents[] {
  const { taken, user_id, brings, returned = [] } = order
  const paid = paidFor(order)
  const each = <Kind extends { id: number }>(list: { id: number; num: number }[] = [], kinds: Kind[]) =>
    list.flatMap(({ id, num }) => Array.from({ length: num }, () => kinds.find((kind) => kind.id === id)!))
  return taken.map(({ goods_id, num }, at) => {
    const { give_integral, give_balance, goods_marketing_award: award } = findGoods(goods_id, session)
    const own = at ? undefined : brings
    const left = num - returned.filter(({ line }) => line === at).length
    // Nobody gets back more than they have paid: the price may be lower by now, or a coupon has paid a part.
    const cents = left && Math.floor(((paid[at] ?? 0) * left) / num)
    // What the order as a whole is thanked for fits into the rest.
    const most = Math.floor(cents * 0.98)
    const balance = Math.min(most, amountOf(give_balance, left, cents))
    return {
      // Each point is worth a cent.
      integral: Math.min(most - balance, amountOf(give_integral, left, cents) / 100) + (own?.integral ?? 0),
      balance,
      coupons: left ? [...each(award?.coupon, coupons), ...(own?.coupons ?? [])].map((coupon) => giveCoupon(user_id, coupon, session)) : [],
      cards: left ? each(award?.card, cards).map((card) => giveCard(user_id, card, session)) : [],
    }
  })
}

const pointsOf = (presents: Presents[]) => Math.floor(presents.reduce((sum, { integral }) => sum + integral, 0))

/** Thanks a buyer for what is paid for an order: a point for every yuan, what its goods promise, and more for a large one. */
export function thankFor(order: BookedOrder, at: Pick<Session, 'mall'>): Earned | null {
  const { user_id, order_no } = order
  const session = at as Session
  const cents = stillPaid(order)
  const user = people(at).accounts.find(({ id }) => id === user_id)
  if (!cents || !user) return null
  const byLine = givePresents(order, session)
  const draws = cents >= LARGE.draws ? grantDraws(user_id, 'pond', 1, at) : []
  const earned = {
    integral: Math.floor(cents / 100) + pointsOf(byLine),
    balance: byLine.reduce((sum, { balance }) => sum + balance, cents >= LARGE.balance ? 1_88 : 0),
    coupon: cents >= LARGE.coupon ? giveCoupon(user_id, coupons[5]!, session) : undefined,
    draws,
    presents: [...draws, ...byLine.flatMap(({ coupons, cards }) => [...coupons, ...cards])],
    byLine,
  }
  movePoints(user, earned.integral, '购物赠送', at)
  moveBalance(user, earned.balance, '购物赠送', at, order_no)
  return earned
}

/** What goes back of an order, so that its presents are taken back. */
interface GivenBack {
  /** Lines, by position, and how much of what was left of each: 1 for all. */
  lines: { at: number; part: number }[]
  /** What is still paid for the order, in cents. */
  kept: number
  why: string
}

/** Takes back what had come with returned goods, and the thanks for a large order that is none any more. Points that were spent by now are owed. */
export function takeBack({ earned, user_id, order_no }: BookedOrder, { lines, kept, why }: GivenBack, at: Pick<Session, 'mall'>) {
  if (!earned) return
  const { byLine = [], coupon, draws = [] } = earned
  const over: { until: number }[] = kept < LARGE.draws ? [...draws] : []
  if (coupon && kept < LARGE.coupon) over.push(coupon)
  let balance = kept < LARGE.balance ? byLine.reduce((rest, one) => rest - one.balance, earned.balance) : 0
  for (const { at: line, part } of lines) {
    const brought = byLine[line]
    if (!brought) continue
    const cents = Math.round(brought.balance * part)
    balance += cents
    brought.balance -= cents
    brought.integral *= 1 - part
    if (part === 1) over.push(...brought.coupons, ...brought.cards)
  }
  for (const present of over) present.until = 0
  const integral = Math.floor(kept / 100) + pointsOf(byLine)
  const user = people(at).accounts.find(({ id }) => id === user_id)!
  movePoints(user, integral - earned.integral, `${why}，收回赠送的积分`, at)
  moveBalance(user, -Math.min(balance, user.balance), `${why}，收回赠送的余额`, at, order_no)
  earned.integral = integral
  earned.balance -= balance
}
