import { expect, it } from 'vitest'
import { monthWeeks } from '@/core/forms/days'
import type { FormConfig, GoodsSpecification } from '@/core/records/goods'
import { bookedRow, bookingForm, bookingParam, isComplete, monthsAhead, tapDay, type Booking } from './booking'

const nights: FormConfig = { form_mode_type: 'calendar', is_alone: 0, has_kuatian: 1, place_unit: '晚', customization_status: 0 }
const days = { ...nights, has_kuatian: 0, place_unit: '天' }
const oneDay = { ...days, is_alone: 1 }
const taps = (config: FormConfig, ...texts: string[]) => texts.reduce<Booking | undefined>((booking, day) => tapDay(booking, day, config), undefined)!

it.each([
  ['a night needs a day of leaving', nights, ['2026-02-27'], false, 0],
  ['nights over the end of a month', nights, ['2026-02-27', '2026-03-02'], true, 3],
  ['an earlier day begins anew', nights, ['2026-02-27', '2026-02-20'], false, 0],
  ['one day of a range is enough', days, ['2026-02-27'], true, 1],
  ['days count with both ends', days, ['2026-02-27', '2026-03-01'], true, 3],
  ['a third tap begins anew', days, ['2026-02-01', '2026-02-03', '2026-02-05'], true, 1],
  ['a single day is replaced', oneDay, ['2026-02-01', '2026-02-03'], true, 1],
])('%s', (_, config, chosen, complete, count) => {
  const booking = taps(config, ...chosen)
  expect(isComplete(booking, config)).toBe(complete)
  expect(bookingParam(booking, config, '10').day).toBe(count)
})

it('charges each night, not the day of leaving', () => {
  const booking = taps(nights, '2026-12-31', '2027-01-02')
  const row = { id: 1, goods_id: 1, stock: 3, price: '99.90', price_member: '', attr_list: [] }
  expect(bookedRow(row, booking, nights)).toMatchObject({ price: '199.80', price_member: '', calc_price: '199.80', stock: 3 })
  expect(bookingParam(booking, nights, '99.90').data).toEqual([{ '2026-12-31': '99.90' }, { '2027-01-01': '99.90' }, { '2027-01-02': '0.00' }])
})

it('lays out months', () => {
  expect(monthsAhead('2026-11-15').map((month) => month.text)).toEqual(['11月', '12月', '2027年1月', '2月', '3月', '4月'])
  const weeks = monthWeeks({ year: 2026, month: 2 })
  expect([weeks.length, weeks[0]![0], weeks[3]![6]]).toEqual([4, '2026-02-01', '2026-02-28'])
})

it.each<[string, Partial<GoodsSpecification>, number | undefined]>([
  ['on the item itself', { type: 'form-goods', customization_status: 1 }, 1],
  ['in a record of its own', { type: 'form-goods', form_config: { customization_status: 1 } }, 1],
  ['goods of another kind', { type: 'goods', customization_status: 1 }, undefined],
])('finds out whether a form follows: %s', (_, goods, status) => expect(bookingForm(goods)?.customization_status).toBe(status))
