import { toCents } from '@/core/base/money'
import { giveCard, type HeldCard } from '../account/cards'
import { giveCoupon, type HeldCoupon } from '../account/coupons'
import { cards } from '../account/data/cards'
import { coupons } from '../account/data/coupons'
import type { Session } from '../frame'
import { findGoods } from '../goods/goods'
import type { BookedOrder } from './orders'

/** An amount such as "10" or "10%", for so many pieces that cost so much, in hundredths. */
export const amountOf = (amount: string | undefined, num: number, cents: number) =>
  Math.floor((parseFloat(amount || '0') || 0) * (amount?.endsWith('%') ? cents / 100 : num * 100))

/** The points, and the cents for the balance, that the goods of an order promise. */
export function promisedBy({ taken, detail }: BookedOrder, session: Session) {
  const costOf = (at: number) => toCents(detail[at]?.goods_info.total_price)
  const sumOf = (field: 'give_integral' | 'give_balance') =>
    taken.reduce((sum, { goods_id, num }, at) => sum + amountOf(findGoods(goods_id, session)[field], num, costOf(at)), 0)
  return { integral: Math.floor(sumOf('give_integral') / 100), balance: sumOf('give_balance') }
}

/** The coupons and card vouchers that come with bought goods, as the goods' pages promise. */
export function givePresents({ taken, user_id }: BookedOrder, session: Session): { coupons: HeldCoupon[]; cards: HeldCard[] } {
  const promised = taken.map(({ goods_id }) => findGoods(goods_id, session).goods_marketing_award)
  const each = <Kind extends { id: number }>(list: { id: number; num: number }[], kinds: Kind[]) =>
    list.flatMap(({ id, num }) => Array.from({ length: num }, () => kinds.find((kind) => kind.id === id)!))
  return {
    coupons: each(promised.flatMap((award) => award?.coupon ?? []), coupons).map((coupon) => giveCoupon(user_id, coupon, session)),
    cards: each(promised.flatMap((award) => award?.card ?? []), cards).map((card) => giveCard(user_id, card, session)),
  }
}
