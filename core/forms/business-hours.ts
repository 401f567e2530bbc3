import { timeOf, timeText } from '@/core/base/time'
import { Opening, OpeningHours, Reopening, type BusinessHours, type OpenPeriod } from '@/core/records/business-hours'
import type { ShopStatus } from '@/core/records/shop'
import { weekdayOf } from './days'

export const weekDays = ['周一', '周二', '周三', '周四', '周五', '周六', '周日'].map((label, at) => ({ value: String(at + 1), label }))

export const daysText = (days: BusinessHours['week_list']) =>
  days.map((day) => weekDays.find(({ value }) => value === String(day))?.label ?? '').join('、')

type ChosenPeriod = Required<OpenPeriod>

export const isChosen = (period: OpenPeriod): period is ChosenPeriod => Boolean(period.value?.[0] && period.value[1])

export const periodsText = (periods: OpenPeriod[]) => periods.map(({ value }) => (value?.length ? value.join('-') : '-')).join('、')

/** The record as forms need it: back ends may send flags as texts, and nothing for an empty list. Whoever tells nothing is open. */
export const readHours = <Hours extends BusinessHours>(record: Hours): Hours => ({
  ...record,
  is_open: Number(record.is_open ?? Opening.open),
  open_type: Number(record.open_type ?? OpeningHours.always),
  week_list: record.week_list ?? [],
  time_list: record.time_list ?? [],
  is_auto_open: Number(record.is_auto_open ?? Reopening.byHand),
})

export const faultInPeriod = ({ value: [start, end] }: ChosenPeriod) => (end > start ? undefined : '结束时间应晚于起始时间，过零点的请分成两段')

export function faultInPeriods(periods: OpenPeriod[]): string | undefined {
  if (!periods.every(isChosen)) return '请把时间段选择完整'
  const fault = periods.map(faultInPeriod).find(Boolean)
  if (fault) return fault
  const sorted = [...periods].sort((a, b) => a.value[0].localeCompare(b.value[0]))
  return sorted.some(({ value }, at) => at > 0 && value[0] < sorted[at - 1]!.value[1]) ? '时间段不能重叠' : undefined
}

export const faultInReopening = (time: string, now = Date.now()) => (timeOf(time) > now ? undefined : '自动开业时间应晚于现在')

export function faultInHours(hours: BusinessHours): string | undefined {
  if (hours.is_open !== Opening.open) return hours.is_auto_open === Reopening.byItself ? faultInReopening(hours.auto_open_time) : undefined
  if (hours.open_type !== OpeningHours.own) return undefined
  if (!hours.week_list.length) return '请选择营业日期'
  return hours.time_list.length ? faultInPeriods(hours.time_list) : '请选择营业时间段'
}

/** The hours as they are by now: what was to open by itself has done so. */
export function currentHours(hours: BusinessHours, now = Date.now()): BusinessHours {
  const hasOpened = hours.is_open !== Opening.open && hours.is_auto_open === Reopening.byItself && timeOf(hours.auto_open_time) <= now
  if (!hasOpened) return hours
  const opened = { ...hours, is_open: Opening.open, is_auto_open: Reopening.byHand, auto_open_time: '' }
  // Custom hours that are only half filled in would keep the shop closed for good.
  return faultInHours(opened) ? { ...opened, open_type: OpeningHours.always } : opened
}

const DAY = 86400_000

/** The next moment at which custom hours begin, as "2026-01-31 09:00:00"; within a week they come round. */
function nextOpening({ week_list, time_list }: BusinessHours, now: number): string | undefined {
  const starts = time_list.filter(isChosen).map(({ value }) => value[0]).sort()
  for (let ahead = 0; ahead <= 7; ahead++) {
    const moment = now + ahead * DAY
    if (!isBusinessDay(week_list, moment)) continue
    const start = starts.map((time) => `${timeText(moment).slice(0, 10)} ${time}`).find((text) => text > timeText(now))
    if (start) return start
  }
  return undefined
}

const isBusinessDay = (days: BusinessHours['week_list'], moment: number) =>
  days.some((day) => Number(day) % 7 === weekdayOf(timeText(moment).slice(0, 10)))

/** Whether shoppers can buy now, and when they can again. */
export function openingAt(given: BusinessHours, now = Date.now()): Pick<ShopStatus, 'is_open' | 'auto_open_text'> {
  const hours = currentHours(given, now)
  const closedUntil = (moment?: string) => ({ is_open: Opening.closed, auto_open_text: moment ? `将于 ${moment.slice(5, 16)} 开始营业` : '' })
  if (hours.is_open !== Opening.open) {
    const reopens = hours.is_auto_open === Reopening.byItself && timeOf(hours.auto_open_time)
    if (!reopens) return closedUntil()
    // The custom hours hold again from then on, and may begin later.
    const then = openingAt(hours, reopens)
    return then.is_open === Opening.open ? closedUntil(hours.auto_open_time) : then
  }
  const time = timeText(now).slice(11)
  const isIn = isBusinessDay(hours.week_list, now) && hours.time_list.filter(isChosen).some(({ value: [start, end] }) => time >= start && time <= end)
  return hours.open_type !== OpeningHours.own || isIn ? { is_open: Opening.open, auto_open_text: '' } : closedUntil(nextOpening(hours, now))
}
