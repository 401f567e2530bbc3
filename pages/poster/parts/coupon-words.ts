import type { CouponPoster } from '@/core/records/poster'

/** The terms under a coupon's value, each on its line. */
export function couponTerms({ min_price, discount_limit, appoint_type }: CouponPoster): string[] {
  const threshold = min_price === undefined || min_price === null ? '' : Number(min_price) === 0 ? '无门槛使用' : `满${min_price}可用`
  const limit = Number(discount_limit) ? `优惠上限:￥${discount_limit}` : ''
  return [threshold, limit, appoint_type ?? ''].filter(Boolean)
}

/** "" for a coupon that names no validity. */
export function couponValidity({ expire_type, begin_time, end_time, expire_day }: CouponPoster): string {
  if (!expire_type) return ''
  if (Number(expire_type) === 2) return `有效期：${begin_time} - ${end_time}`
  return Number(expire_day) > 0 ? `有效期：领取后${expire_day}天内有效` : '有效期：'
}
