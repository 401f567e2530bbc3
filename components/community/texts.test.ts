import { expect, test } from 'vitest'
import type { CommunityOrder } from '@/core/records/community'
import { missingText, orderState, pickUpText, tiersText } from './texts'

test.each([
  ['浙江省', '杭州市', '提货地址:浙江省杭州市西湖区学院路'],
  ['上海市', '上海市', '提货地址:上海市西湖区学院路'],
])('names %s and %s', (province, city, text) => {
  expect(pickUpText({ province, city, district: '西湖区', detail: '学院路' })).toBe(text)
})

test.each([
  [1, 10, 7, '还差3人'],
  [2, 20, undefined, '还差20件商品'],
  [2, 20, 25, ''],
  [0, 10, 0, ''],
] as const)('condition %s of %s, reached %s: "%s"', (condition, num, condition_count, text) => {
  expect(missingText({ condition, num, condition_count })).toBe(text)
})

test('lists what is taken off', () => {
  expect(tiersText([{ full_price: 59, reduce_price: 5 }, { full_price: 99, reduce_price: 12 }])).toBe('满59减5,满99减12')
  expect(tiersText([])).toBe('')
})

const fresh = { cancel_status: 0, is_sale: 0, is_confirm: 0, is_send: 0, is_pay: 0 } as const
test.each<[Partial<CommunityOrder>, string]>([
  [{}, '未付款'],
  [{ is_pay: 1 }, '待发货'],
  [{ is_pay: 1, is_send: 1 }, '待提货'],
  [{ is_pay: 1, is_send: 1, is_confirm: 1 }, '已提货'],
  [{ is_sale: 1, is_confirm: 1 }, '已完成'],
  [{ is_sale: 1, cancel_status: 1 }, '已关闭'],
])('an order with %j reads %s', (flags, text) => {
  expect(orderState({ ...fresh, ...flags })).toBe(text)
})
