import { CouponFor, CouponTerm, CouponType, type Coupon } from '@/core/records/coupon'
import type { HeldCoupon } from '../coupons'

export const coupon = (id: number, name: string, more: Partial<Coupon>): Coupon => ({
  id,
  name,
  type: CouponType.amount,
  min_price: 0,
  appoint_type: CouponFor.mall,
  cat: [],
  goods: [],
  expire_type: CouponTerm.days,
  expire_day: 7,
  rule: '每笔订单限用一张，不与其他优惠券叠加。订单取消后券退回账户，有效期不变。商家店铺的商品不可用。',
  ...more,
})

/** What the mall hands out; `until` of the past is expired. */
export const coupons: Coupon[] = [
  coupon(1, '新人见面礼', { sub_price: 10, min_price: 59 }),
  coupon(2, '全场满减券', { sub_price: 30, min_price: 199, expire_day: 15 }),
  coupon(3, '周末八五折', { type: CouponType.rate, discount: 8.5, min_price: 100, discount_limit: 50 }),
  coupon(4, '果蔬专享券', { sub_price: 8, min_price: 39, appoint_type: CouponFor.categories, cat: [{ id: 1, name: '水果生鲜' }] }),
  coupon(5, '早餐好搭档', { sub_price: 15, min_price: 88, appoint_type: CouponFor.goods, goods: [{ id: 203, name: '每日坚果 一周七小袋' }, { id: 204, name: '可可原豆黑巧克力 72%' }] }),
  coupon(6, '无门槛红包', { sub_price: 3, expire_day: 3 }),
  coupon(7, '换季服饰九折', { type: CouponType.rate, discount: 9, appoint_type: CouponFor.categories, cat: [{ id: 5, name: '服饰鞋靴' }], expire_type: CouponTerm.dates, begin_time: '2025-01-01 00:00:00', end_time: '2035-12-31 23:59:59' }),
  coupon(8, '去年的年货券', { sub_price: 50, min_price: 300, expire_type: CouponTerm.dates, begin_time: '2024-01-10 00:00:00', end_time: '2024-02-10 23:59:59' }),
  coupon(9, '到店付款立减', { sub_price: 5, min_price: 30, appoint_type: CouponFor.counter }),
  coupon(10, '礼品卡专用', { sub_price: 20, min_price: 200, appoint_type: CouponFor.giftCards }),
]

const DAY = 86400_000

/** What the first shopper has had, and a present of the mall's owner that waits for whoever opens its link. */
export const earlierCoupons = (now: number): (Pick<HeldCoupon, 'coupon' | 'from' | 'until'> & Partial<HeldCoupon>)[] => [
  { coupon: coupon(21, '生日快乐', { sub_price: 20, min_price: 99 }), from: now - 40 * DAY, until: now - 10 * DAY, is_use: true },
  { coupon: coupon(22, '周年庆全场九折', { type: CouponType.rate, discount: 9, min_price: 200, discount_limit: 80 }), from: now - 75 * DAY, until: now - 60 * DAY },
  {
    coupon: coupon(23, '老友见面礼', { sub_price: 15, min_price: 100 }), from: now - 6 * DAY, until: now + 9 * DAY,
    user_id: 3, given: [{ user_id: 1, token: 'taken-coupon', at: now - 5 * DAY }],
  },
  { coupon: coupons[1]!, from: now - 2 * DAY, until: now + 13 * DAY, user_id: 2, token: 'demo-coupon' },
]
