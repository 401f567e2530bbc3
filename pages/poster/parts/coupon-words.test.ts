import { expect, it } from 'vitest'
import type { CouponPoster } from '@/core/records/poster'
import { couponTerms, couponValidity } from './coupon-words'

const coupon = (more: Partial<CouponPoster>) => more as CouponPoster

it('names the threshold, the cap and the scope, where there are any', () => {
  expect(couponTerms(coupon({ min_price: '0.00', discount_limit: 0 }))).toEqual(['无门槛使用'])
  expect(couponTerms(coupon({ min_price: 100, discount_limit: '50', appoint_type: '全场通用' }))).toEqual(['满100可用', '优惠上限:￥50', '全场通用'])
  expect(couponTerms(coupon({}))).toEqual([])
})

it('tells how long the coupon is valid', () => {
  expect(couponValidity(coupon({ expire_type: 2, begin_time: '2026-01-01', end_time: '2026-02-01' }))).toBe('有效期：2026-01-01 - 2026-02-01')
  expect(couponValidity(coupon({ expire_type: 1, expire_day: 7 }))).toBe('有效期：领取后7天内有效')
  expect(couponValidity(coupon({ expire_type: 1, expire_day: 0 }))).toBe('有效期：')
  expect(couponValidity(coupon({ expire_type: 0 }))).toBe('')
})
