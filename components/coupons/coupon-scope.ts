import type { UserCoupon } from '@/core/records/checkout'

export function couponScope({ coupon_data }: Pick<UserCoupon, 'coupon_data'>, isUsable: boolean): string {
  const type = Number(coupon_data.appoint_type)
  if (type === 3) return '全场通用'
  return type === 5 && isUsable ? '礼品卡' : '限品类'
}
