import { expect, test } from 'vitest'
import { timeOf } from '@/core/base/time'
import type { BusinessHours, OpenPeriod } from '@/core/records/business-hours'
import { faultInHours, faultInPeriods, openingAt, readHours } from './business-hours'

const periods = (...texts: string[]) => texts.map((text): OpenPeriod => ({ value: text.split('-') as OpenPeriod['value'] }))
const hours = (more: Partial<BusinessHours>): BusinessHours =>
  ({ is_open: 1, open_type: 1, week_list: [], time_list: [], is_auto_open: 1, auto_open_time: '', ...more })

test.each([
  [['09:00:00-12:00:00', '12:00:00-18:00:00'], undefined],
  [['13:00:00-18:00:00', '09:00:00-13:00:01'], '时间段不能重叠'],
  [['18:00:00-09:00:00'], '结束时间应晚于起始时间，过零点的请分成两段'],
  [['09:00:00-09:00:00'], '结束时间应晚于起始时间，过零点的请分成两段'],
  [['09:00:00-'], '请把时间段选择完整'],
])('periods %s: %s', (texts, fault) => {
  expect(faultInPeriods(periods(...texts))).toBe(fault)
})

test.each([
  [{ open_type: 2, time_list: periods('09:00:00-12:00:00') }, '请选择营业日期'],
  [{ open_type: 2, week_list: ['1'] }, '请选择营业时间段'],
  [{ is_open: 2, is_auto_open: 2, auto_open_time: '2020-01-01 09:00:00' }, '自动开业时间应晚于现在'],
  // Custom hours that do not apply need not be complete.
  [{ is_open: 2, open_type: 2 }, undefined],
])('hours %o: %s', (more, fault) => {
  expect(faultInHours(hours(more))).toBe(fault)
})

test('settings that tell no hours are those of an open shop', () => {
  expect(openingAt(readHours({} as BusinessHours))).toEqual({ is_open: 1, auto_open_text: '' })
})

const custom = { open_type: 2, week_list: [1, '7'], time_list: periods('14:00:00-18:00:00', '09:00:00-12:00:00') }
// A Sunday, the Monday after it, and the Tuesday.
test.each([
  [{}, '2026-02-01 03:00:00', 1, ''],
  [custom, '2026-02-01 12:00:00', 1, ''],
  [custom, '2026-02-01 12:30:00', 2, '将于 02-01 14:00 开始营业'],
  [custom, '2026-02-01 18:00:01', 2, '将于 02-02 09:00 开始营业'],
  [custom, '2026-02-03 10:00:00', 2, '将于 02-08 09:00 开始营业'],
  [{ is_open: 2 }, '2026-02-01 10:00:00', 2, ''],
  [{ is_open: 2, is_auto_open: 2, auto_open_time: '2026-02-02 08:00:00' }, '2026-02-01 10:00:00', 2, '将于 02-02 08:00 开始营业'],
  [{ is_open: 2, is_auto_open: 2, auto_open_time: '2026-02-02 08:00:00' }, '2026-02-02 08:00:00', 1, ''],
  [{ ...custom, is_open: 2, is_auto_open: 2, auto_open_time: '2026-02-02 08:00:00' }, '2026-02-01 10:00:00', 2, '将于 02-02 09:00 开始营业'],
  [{ open_type: 2, is_open: 2, is_auto_open: 2, auto_open_time: '2026-02-02 08:00:00' }, '2026-02-02 08:00:00', 1, ''],
])('hours %o at %s: %i %s', (more, now, is_open, auto_open_text) => {
  expect(openingAt(hours(more), timeOf(now))).toEqual({ is_open, auto_open_text })
})
