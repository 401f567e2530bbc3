import { giveCard, type HeldCard } from '../account/cards'
import { giveCoupon, type HeldCoupon } from '../account/coupons'
import { cards } from '../account/data/cards'
import { coupons } from '../account/data/coupons'
import type { Session } from '../frame'
import { findGoods } from '../goods/goods'
import type { BookedOrder } from './orders'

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
