import { expect, test } from 'vitest'
import type { FormRecord } from '@/core/records/form'
import { daysOf, editedPrice, havable, payChoice, priceText, stockLeft } from './pay-choice'

const range = ['2026-12-30', '2026-12-31', '2027-01-01']
const calendar = (s: object, data = range): FormRecord =>
  ({ key: 'calendar', label: '', required: 0, value: { before: data[0], after: data.at(-1), fulldate: '', data, s: { key: 'c', is_alone: 0, ...s } } })

test.each([
  ['days', [calendar({ has_kuatian: 0 })], 3],
  ['nights', [calendar({ has_kuatian: 1 })], 2],
  ['days where nothing is said of nights', [calendar({})], 3],
  ['a night that begins and ends on one day', [calendar({ has_kuatian: 1 }, ['2026-12-30'])], 1],
  ['another calendar', [calendar({ key: 'd' })], 1],
  ['a single day', [calendar({ is_alone: 1 })], 1],
  ['a range that is not called one', [calendar({ is_alone: undefined })], 3],
  ['no answer', [{ ...calendar({}), value: null }], 1],
])('%s', (_, records, days) => {
  expect([daysOf(records, { has_calendar: 1, calendar_key: 'c' }), daysOf(records, { has_calendar: 0 })]).toEqual([days, 1])
})

test.each([
  ['12.345', '12.34'], ['.5', '0.5'], ['1.2.3', '1.23'], ['99999999', '9999999'], ['￥ 8', '8'], ['0', undefined], ['0.001', undefined], ['-3', undefined], ['', undefined],
])('the price "%s" becomes %s', (typed, price) => {
  expect(editedPrice(typed)).toBe(price)
})

test('prices and quantities', () => {
  expect([priceText('19.99', 3), priceText(0, 3), priceText(undefined)]).toEqual(['￥59.97', '免费', '免费'])
  expect([havable('9', 5), havable('', 5), havable(2.7), havable(1, 0)].map(({ num, isShort }) => [num, isShort])).toEqual([[5, true], [1, false], [2, false], [1, true]])
  expect([stockLeft({ has_limit_stock_num: 0, stock_num: 5 }), stockLeft({ has_limit_stock_num: '', stock_num: 5 }, { stock_num: 2 }), stockLeft({ has_limit_stock_num: 1 }), stockLeft({})])
    .toEqual([5, 2, undefined, undefined])
})

test('one of several options must be chosen', () => {
  const data = { is_pay: 1, pay_status: 'much', pay_price_list: [{ title: '成人', pay_price: 10, key: 'a' }] }
  expect(payChoice(data, { index: 0, num: 2 })).toMatchObject({ title: '成人', pay_price: 10, attr_key: 'a', num: 2, is_pay: 1 })
  expect(payChoice(data, { index: 3, num: 2 })).toBeUndefined()
  expect(payChoice({ is_pay: 1, pay_status: 'alone', pay_title: '门票', pay_price: 20 }, { index: 0, num: 1, price: '25' })).toMatchObject({ title: '门票', pay_price: '25', attr_key: '' })
})
