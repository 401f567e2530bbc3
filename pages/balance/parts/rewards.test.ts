import { expect, test } from 'vitest'
import type { RechargePackage } from '@/core/records/balance'
import { amountText } from '@/core/base/money'
import { rewardsOf, rewardText } from './rewards'

test.each([
  [0, true, []],
  [32, false, []],
  [32, true, ['lottery']],
  [33, false, ['balance']],
  [33, true, ['balance', 'lottery']],
  [63, true, ['balance', 'integral', 'member', 'coupon', 'card', 'lottery']],
])('the rewards %s with the lottery %s', (send_type, isOpen, rewards) => {
  expect(rewardsOf({ send_type }, isOpen)).toEqual(rewards)
})

const coupon = (type: number) => ({ type, discount: 8.5, sub_price: 30, name: '一张券' })

test.each([
  [[coupon(1)], { red: '8.5折', text: '一张券' }],
  [[coupon(2)], { red: '30元', text: '一张券' }],
  [[coupon(1), coupon(2)], { text: '优惠券X2' }],
])('coupons %#', (coupons, text) => {
  expect(rewardText('coupon', { coupons } as unknown as RechargePackage)).toEqual(text)
})

test.each([
  ['12.345', '12.34'],
  ['1.2.3', '1.23'],
  ['.5', '0.5'],
  ['007', '7'],
  ['0', '0'],
  ['', ''],
])('"%s" is typed as "%s"', (typed, text) => {
  expect(amountText(typed)).toBe(text)
})
