import { dayText } from '@/core/base/time'
import { today } from '@/core/forms/days'

/** From one day to another, both included; days such as "2026-01-31". */
export interface Span {
  start: string
  end: string
}

/** The day so many days before another. */
export function daysBefore(date: string, days: number): string {
  const [year, month, day] = date.split('-').map(Number)
  const at = new Date(year!, month! - 1, day! - days)
  return dayText(at.getFullYear(), at.getMonth() + 1, at.getDate())
}

/** The spans that one tap chooses, today included in those of several days. */
export function presetSpans(now = today()): (Span & { name: string })[] {
  const yesterday = daysBefore(now, 1)
  return [
    { name: '今日', start: now, end: now },
    { name: '昨日', start: yesterday, end: yesterday },
    { name: '近7日', start: daysBefore(now, 6), end: now },
    { name: '近30日', start: daysBefore(now, 29), end: now },
  ]
}

/** Year, month and day as three wheels give them. A day that the month does not have is its last one. */
function wheelDay([year, month, day]: number[]): string {
  const last = new Date(year!, month!, 0).getDate()
  return dayText(year!, month!, Math.min(day!, last))
}

/** The span between two wheel dates, whichever is the earlier one. */
export function chosenSpan(one: number[], other: number[]): Span {
  const [start, end] = [wheelDay(one), wheelDay(other)].sort()
  return { start: start!, end: end! }
}
