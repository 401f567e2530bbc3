import { daysFrom, type DayRange } from '@/core/forms/days'

/** A day as its cell draws it. */
export interface CalendarDay {
  date: number
  fullDate: string
  /** Whether it is today. */
  isDay: boolean
  disable: boolean
  beforeMultiple: boolean
  afterMultiple: boolean
  /** Whether the range has its last day already. */
  afterTime: boolean
  isBetween: boolean
  /** On the range's last day: how many days it has. */
  dayNum?: number
}

interface Open {
  from?: string
  until?: string
  today: string
}

/** What a day is, given the days that can be chosen and the range that was. */
export function calendarDay(fullDate: string, { before, after }: Partial<DayRange>, { from, until, today }: Open): CalendarDay {
  const isLast = after === fullDate
  return {
    date: Number(fullDate.slice(8)),
    fullDate,
    isDay: fullDate === today,
    disable: Boolean((from && fullDate < from) || (until && fullDate > until)),
    beforeMultiple: before === fullDate && !isLast,
    afterMultiple: isLast,
    afterTime: Boolean(after),
    isBetween: Boolean(before && after && fullDate > before && fullDate < after),
    dayNum: isLast ? daysFrom(before!, after).length : undefined,
  }
}
