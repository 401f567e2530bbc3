import { CouponFor, type Coupon } from '@/core/records/coupon'
import { openCoupons } from '../account/coupons'
import type { Session } from '../frame'
import type { Item } from './data/build'
import { liesIn } from './data/categories'
import { worths } from './data/gift-cards'

/** Whether a coupon can be spent on an item; merchants' goods take none of the mall's. */
export function couponFits({ appoint_type, cat = [], goods = [] }: Coupon, item: Item): boolean {
  if (item.mch_id || item.is_negotiable) return false
  if (item.id in worths) return Number(appoint_type) === CouponFor.giftCards
  if (Number(appoint_type) === CouponFor.categories) return cat.some(({ id }) => liesIn(item, id))
  if (Number(appoint_type) === CouponFor.goods) return goods.some(({ id }) => id === item.id)
  return Number(appoint_type) === CouponFor.mall
}

export const couponsFor = (item: Item, session: Session) => openCoupons(session).filter((coupon) => couponFits(coupon, item))
