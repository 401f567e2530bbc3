import { timeOf, timeText } from '@/core/base/time'
import type { ListPeriod } from '@/core/records/office'
import type { Received } from './frame'

const DAY = 86400_000

export const dayOf = (moment: number) => timeText(moment).slice(0, 10)
export const minuteOf = (moment: number) => timeText(moment).slice(0, 16)
/** The end of a moment's day, for what names its last day alone. */
export const eveningOf = (moment: number) => timeOf(`${dayOf(moment)} 23:59:59`)
export const dayAgo = (daysAgo: number) => dayOf(Date.now() - daysAgo * DAY)

/** The first and the last day, counted back from today. */
export type Span = [from: number, to: number]
export const TODAY: Span = [0, 0]
/** Today, yesterday, the last seven and the last thirty days. */
export const spans: Span[] = [TODAY, [1, 1], [6, 0], [29, 0]]

/** Whether a moment such as "2026-01-31 09:00:00" lies in a span. */
export const isIn = ([from, to]: Span, moment: string) => moment.slice(0, 10) >= dayAgo(from) && moment.slice(0, 10) <= dayAgo(to)

/** The columns of a chart, with what falls into each. One day is told by its hours, two together. */
export const columnsOf = ([from, to]: Span) =>
  from === to
    ? Array.from({ length: 12 }, (_, at) => ({
        name: `${at * 2}时`,
        has: (moment: string) => moment.startsWith(dayAgo(from)) && Math.floor(Number(moment.slice(11, 13)) / 2) === at,
      }))
    : Array.from({ length: from - to + 1 }, (_, at) => dayAgo(from - at)).map((day) => ({
        name: day.slice(5),
        has: (moment: string) => moment.startsWith(day),
      }))

/** Whether a list of a certain period shows what was made at a moment. */
export function isListed({ time, date_start = '', date_end = '' }: Received<ListPeriod>, moment: string): boolean {
  const period = Number(time)
  if (!period) return true
  const span = spans[period - 1]
  if (period <= 3 && span) return isIn(span, moment)
  const day = moment.slice(0, 10)
  return (!date_start || day >= date_start) && (!date_end || day <= date_end)
}
