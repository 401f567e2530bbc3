import { expect, it } from 'vitest'
import type { Coupon } from '@/core/records/coupon'
import { couponMark, couponRule, couponScope, couponThreshold, couponValidity, couponValue, type CouponScreen } from './coupon-texts'

const screens: CouponScreen[] = ['centre', 'detail', 'give']
const onEach = (tell: (coupon: Coupon, screen: CouponScreen) => string, coupon: object) => screens.map((screen) => tell(coupon as Coupon, screen))

it.each([
  [{ min_price: '100.00' }, ['满100可用', '满100可用', '满￥100可用']],
  [{ min_price: 0 }, ['无门槛使用', '无门槛使用', '无门槛使用']],
  [{}, ['无门槛使用', '', '无门槛使用']],
])('tells the threshold of %o', (coupon, texts) => expect(onEach(couponThreshold, coupon)).toEqual(texts))

it.each([
  [{ type: '1', discount: '8.50' }, ['8.5折', '8.5折', '8.5折']],
  [{ type: 2, sub_price: 10 }, ['10', '￥10', '￥10']],
  [{ type: 3, discount: 9, sub_price: 5 }, ['9折', '', '￥5']],
])('tells the value of %o', (coupon, texts) => {
  const value = (...of: Parameters<typeof couponValue>) => Object.values(couponValue(...of)).join('')
  expect(onEach(value, coupon)).toEqual(texts)
})

it.each([
  [{ expire_type: 1, expire_day: 7 }, ['领取后7天过期', '领取后7天内有效', '有效期：领取后7天有效']],
  [{ expire_type: 1 }, ['', '', '']],
  [{ expire_type: '2', begin_time: 'B', end_time: 'E' }, ['有效日期: B - E', 'B - E', '有效期：B - E']],
  [{ expire_type: 3, expire_day: 0, begin_time: 'B', end_time: 'E' }, ['', '', '有效期：B - E']],
])('tells the validity of %o', (coupon, texts) => expect(onEach(couponValidity, coupon)).toEqual(texts))

it.each([
  [{ appoint_type: 1, cat: [] }, ['适用分类：', '本券仅限购买分类下的商品。', '']],
  [{ appoint_type: '2', goods: [{ name: '茶' }, { name: '壶' }] }, ['适用商品：茶、壶', '本券仅限购买茶、壶。', '']],
  [{ appoint_type: 5 }, ['适用范围：仅限礼品卡使用', '本券仅限礼品卡使用。', '仅限礼品卡使用']],
  [{ appoint_type: 6 }, ['', '', '']],
])('tells the scope of %o', (coupon, texts) => expect([couponScope, couponRule, couponMark].map((tell) => tell(coupon as Coupon))).toEqual(texts))
