import { expect, test } from 'vitest'
import type { RechargePackage } from '@/core/records/balance'
import { amountText } from '@/core/base/money'
import { packageRewards, rewardText } from './rewards'

const pack = {
  pay_price: 100,
  send_price: '5.00',
  send_integral: 10,
  member: { name: '金卡', rights: [] },
  coupons: [{ name: '一张券' }],
  cards: [{ name: '咖啡卡' }],
  lottery_limit: 1,
} as unknown as RechargePackage

test.each([
  [0, true, []],
  [32, false, []],
  [32, true, ['lottery']],
  [33, false, ['balance']],
  [33, true, ['balance', 'lottery']],
  [63, true, ['balance', 'integral', 'member', 'coupon', 'card', 'lottery']],
])('the rewards %s with the lottery %s', (send_type, isOpen, rewards) => {
  expect(packageRewards({ ...pack, send_type }, isOpen)).toEqual(rewards)
})

test('a reward of which nothing is known is none', () => {
  expect(packageRewards({ pay_price: 100, send_type: 63, send_integral: 10, coupons: [] }, true)).toEqual(['integral'])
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
