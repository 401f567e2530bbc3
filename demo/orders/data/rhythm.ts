import { dayAfter, today } from '@/core/forms/days'

/** So many days the shop needs before it can deliver for the first time. */
const AHEAD = 2

export const weekdayOf = (day: string) => new Date(day).getUTCDay()
export const dateOf = (day: string) => Number(day.slice(8))

const weekdays = ['周日', '周一', '周二', '周三', '周四', '周五', '周六']
export const weekdayText = (weekday: number) => weekdays[weekday]!

/** "12月26日（周六）" */
export const dayWords = (day: string) => `${Number(day.slice(5, 7))}月${dateOf(day)}日（${weekdayText(weekdayOf(day))}）`

/** The next days that fit; with `every` 2, only each second one. */
export function nextDays(fits: (day: string) => boolean, count: number, { every = 1, from = dayAfter(today(), AHEAD) } = {}): string[] {
  const days: string[] = []
  for (let day = from; days.length < count * every; day = dayAfter(day)) if (fits(day)) days.push(day)
  return days.filter((_, at) => at % every === 0)
}
