import { dayText } from '@/core/base/time'

/** From one day to another, both included; days such as "2026-01-31". */
export interface Span {
  start: string
  end: string
}

const dayAt = (at: Date) => dayText(at.getFullYear(), at.getMonth() + 1, at.getDate())

/** The day so many days before another. */
export function daysBefore(date: string, days: number): string {
  const [year, month, day] = date.split('-').map(Number)
  return dayAt(new Date(year!, month! - 1, day! - days))
}

/** The spans that one tap chooses, today included in those of several days. */
export function presetSpans(now = new Date()): (Span & { name: string })[] {
  const today = dayAt(now)
  const yesterday = daysBefore(today, 1)
  return [
    { name: '今日', start: today, end: today },
    { name: '昨日', start: yesterday, end: yesterday },
    { name: '近7日', start: daysBefore(today, 6), end: today },
    { name: '近30日', start: daysBefore(today, 29), end: today },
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
