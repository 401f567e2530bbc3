import { dayText, timeText, twoDigits } from '@/core/base/time'

// Days are texts such as "2026-01-31", which sort and compare as they are.

export interface Month {
  year: number
  /** 1 to 12. */
  month: number
}

/** A day, month or year as others may spell it, with its leading zeros: "2026-3-5" is "2026-03-05". */
export const paddedDay = (day: unknown): string =>
  String(day ?? '').trim().split(/[-/]/).map((part) => (part.length === 1 ? twoDigits(Number(part)) : part)).join('-')

export const today = () => timeText().slice(0, 10)
export const dayAfter = (day: string, days = 1) => new Date(Date.parse(day) + days * 86_400_000).toISOString().slice(0, 10)

/** 0 is Sunday. */
export const weekdayOf = (day: string) => new Date(day).getUTCDay()

/** A day for wheels, which turn through the phone's own calendar. */
export const wheelDay = (day: string) => new Date(day.slice(0, 10).replace(/-/g, '/'))

export const monthOf = (day: string): Month => {
  const [year, month] = day.split('-').map(Number)
  return { year: year!, month: month! }
}

export function monthAfter({ year, month }: Month, months = 1): Month {
  const at = year * 12 + month - 1 + months
  return { year: Math.floor(at / 12), month: (at % 12) + 1 }
}

/** The weeks of a month, Sunday first; places outside it are empty. */
export function monthWeeks({ year, month }: Month): (string | undefined)[][] {
  const first = new Date(Date.UTC(year, month - 1, 1)).getUTCDay()
  const days = new Date(Date.UTC(year, month, 0)).getUTCDate()
  return Array.from({ length: Math.ceil((first + days) / 7) }, (_, week) =>
    Array.from({ length: 7 }, (_, weekday) => {
      const date = week * 7 + weekday - first + 1
      return date >= 1 && date <= days ? dayText(year, month, date) : undefined
    }),
  )
}

/** Every day from one to another, both included. */
export function daysFrom(before: string, after = before): string[] {
  const days = [before]
  while (days.at(-1)! < after) days.push(dayAfter(days.at(-1)!))
  return days
}

export interface DayRange {
  before: string
  after?: string
}

/** What a tap on a day makes of a range: a first tap begins it, a later day ends it, everything else begins anew. */
export function tapRange(range: DayRange | undefined, day: string, mayBeOneDay = false): DayRange {
  const ends = range?.before && !range.after && (day > range.before || (mayBeOneDay && day === range.before))
  return ends ? { before: range.before, after: day } : { before: day }
}
