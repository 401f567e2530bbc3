import type { UserCoupon } from '@/core/records/checkout'
import type { CouponQuery } from './order'
import { route } from './route'

/** Forms on decoration pages that are paid for. */
export const diy = {
  order_preview: route('diy/order-preview'),
  order_submit: route('diy/order-submit'),
  usable_coupon_list: route<CouponQuery, { list: UserCoupon[] }>('diy/usable-coupon-list'),
}
