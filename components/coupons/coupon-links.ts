import { CouponFor, type Coupon } from '@/core/records/coupon'
import { buildAddress } from '@/core/screens/address'

const elsewhere: Record<string, string> = {
  [CouponFor.counter]: '/plugins/scan_code/index/index', [CouponFor.giftCards]: '/plugins/exchange/list/list',
}

/** Where a coupon can be spent: its goods, paying face to face, or the gift cards. */
export const placeToUse = ({ id, appoint_type }: Pick<Coupon, 'id' | 'appoint_type'>) =>
  elsewhere[appoint_type] ?? buildAddress('/pages/goods/list', { coupon_id: id })

/** The poster of a coupon; one that the shopper holds is given away by it. */
export const couponPoster = ({ id, user_coupon_id }: Pick<Coupon, 'id' | 'user_coupon_id'>) =>
  buildAddress('/pages/poster/poster', { coupon_id: id, user_coupon_id })
