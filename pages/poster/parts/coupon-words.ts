import { couponCap, couponThreshold, couponValidity as validityOf } from '@/components/coupons/coupon-texts'
import type { CouponPoster } from '@/core/records/poster'

/** The terms under a coupon's value, each on its line. */
export const couponTerms = (poster: CouponPoster): string[] =>
  [couponThreshold(poster, 'detail'), couponCap(poster), poster.appoint_type ?? ''].filter(Boolean)

/** "" for a coupon that names no validity. */
export const couponValidity = (poster: CouponPoster): string => (poster.expire_type ? `有效期：${validityOf(poster, 'detail')}` : '')
