import { isAmountOff, leastText } from '@/components/coupons/coupon-texts'
import type { Coupon } from '@/core/records/coupon'

/** "￥10优惠券", "8.5优惠券". */
export const couponName = (coupon: Coupon) => (isAmountOff(coupon) ? `￥${coupon.sub_price}` : `${coupon.discount}`) + '优惠券'

/** "10元优惠券 满79元可用". */
export const couponTitle = (coupon: Coupon) =>
  `${isAmountOff(coupon) ? `${coupon.sub_price}元` : `${coupon.discount}折`}优惠券 ${leastText(coupon.min_price, '元')}`
