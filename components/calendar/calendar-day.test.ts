import { expect, test } from 'vitest'
import { daysFrom, paddedDay, tapRange, type DayRange } from '@/core/forms/days'
import { calendarDay } from './calendar-day'

const taps = (mayBeOneDay: boolean, ...days: string[]) =>
  days.reduce<DayRange | undefined>((range, day) => tapRange(range, day, mayBeOneDay), undefined)!

test.each<[string, boolean, string[], DayRange]>([
  ['over the end of a month', true, ['2026-02-27', '2026-03-02'], { before: '2026-02-27', after: '2026-03-02' }],
  ['no end before its beginning', true, ['2026-02-27', '2026-02-20'], { before: '2026-02-20' }],
  ['one day counts as a range of days', true, ['2026-02-27', '2026-02-27'], { before: '2026-02-27', after: '2026-02-27' }],
  ['but is no night', false, ['2026-02-27', '2026-02-27'], { before: '2026-02-27' }],
])('%s', (_, mayBeOneDay, days, range) => {
  expect(taps(mayBeOneDay, ...days)).toEqual(range)
})

test('a day knows its place in the range, and days before the first cannot be chosen', () => {
  const day = (text: string) => calendarDay(text, { before: '2026-02-27', after: '2026-03-01' }, { from: paddedDay('2026-2-26'), until: '', today: '2026-02-26' })
  expect(day('2026-02-25').disable).toBe(true)
  expect(day('2026-02-26')).toMatchObject({ disable: false, isDay: true, isBetween: false })
  expect(day('2026-02-27')).toMatchObject({ beforeMultiple: true, afterMultiple: false })
  expect(day('2026-02-28').isBetween).toBe(true)
  expect(day('2026-03-01')).toMatchObject({ afterMultiple: true, dayNum: daysFrom('2026-02-27', '2026-03-01').length })
})
