import { toCents } from '@/core/base/money'
import { moveBalance } from '../account/balance'
import { giveCard, type HeldCard } from '../account/cards'
import { giveCoupon, type HeldCoupon } from '../account/coupons'
import { cards } from '../account/data/cards'
import { coupons } from '../account/data/coupons'
import { movePoints } from '../account/points'
import { people } from '../account/users'
import type { Session } from '../frame'
import { findGoods } from '../goods/goods'
import type { BookedOrder } from './orders'

/** An amount such as "10" or "10%", for so many pieces that cost so much, in hundredths. */
export const amountOf = (amount: string | undefined, num: number, cents: number) =>
  Math.floor((parseFloat(amount || '0') || 0) * (amount?.endsWith('%') ? cents / 100 : num * 100))

/** What a line of an order has brought: points, cents for the balance, coupons and card vouchers. */
export interface Presents {
  integral: number
  balance: number
  coupons: HeldCoupon[]
  cards: HeldCard[]
}

/** What comes with each line of an order, as its goods' page promises. Coupons and vouchers are handed out here. */
export function givePresents({ taken, detail, user_id }: BookedOrder, session: Session): Presents[] {
  const each = <Kind extends { id: number }>(list: { id: number; num: number }[] = [], kinds: Kind[]) =>
    list.flatMap(({ id, num }) => Array.from({ length: num }, () => kinds.find((kind) => kind.id === id)!))
  return taken.map(({ goods_id, num }, at) => {
    const { give_integral, give_balance, goods_marketing_award: award } = findGoods(goods_id, session)
    const cents = toCents(detail[at]?.goods_info.total_price)
    return {
      integral: amountOf(give_integral, num, cents) / 100,
      balance: amountOf(give_balance, num, cents),
      coupons: each(award?.coupon, coupons).map((coupon) => giveCoupon(user_id, coupon, session)),
      cards: each(award?.card, cards).map((card) => giveCard(user_id, card, session)),
    }
  })
}

export const pointsOf = (presents: Presents[]) => Math.floor(presents.reduce((sum, { integral }) => sum + integral, 0))

/** What goes back of an order, so that its presents are taken back. */
interface GivenBack {
  /** Lines, by position, and how much of what was left of each: 1 for all. */
  lines: { at: number; part: number }[]
  /** What is still paid for the order, in cents. */
  kept: number
  /** Whether only the freight is still paid for. */
  isLast: boolean
  why: string
}

/** Takes back what had come with returned goods, and with the last of them the thanks for the whole order. Points that were spent by now are owed. */
export function takeBack({ earned, user_id, order_no }: BookedOrder, { lines, kept, isLast, why }: GivenBack, at: Pick<Session, 'mall'>) {
  if (!earned) return
  const { byLine = [], presents = [], coupon } = earned
  let balance = 0
  const over: { until: number }[] = isLast ? [...presents, ...(coupon ? [coupon] : [])] : []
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
  if (isLast) balance = earned.balance
  const integral = Math.floor(kept / 100) + pointsOf(byLine)
  const user = people(at).accounts.find(({ id }) => id === user_id)!
  movePoints(user, integral - earned.integral, `${why}，收回赠送的积分`, at)
  moveBalance(user, -Math.min(balance, user.balance), `${why}，收回赠送的余额`, at, order_no)
  earned.integral = integral
  earned.balance -= balance
}
