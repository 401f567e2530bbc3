import { dayAfter, today, weekdayOf } from '@/core/forms/days'

/** So many days the shop needs before it can deliver for the first time. */
const AHEAD = 2

export const dateOf = (day: string) => Number(day.slice(8))

const weekdays = ['周日', '周一', '周二', '周三', '周四', '周五', '周六']
export const weekdayText = (weekday: number) => weekdays[weekday]!

/** "12月26日" */
export const dateWords = (day: string) => `${Number(day.slice(5, 7))}月${dateOf(day)}日`
/** "12月26日（周六）" */
export const dayWords = (day: string) => `${dateWords(day)}（${weekdayText(weekdayOf(day))}）`

/** The longest that one day of a rhythm is away from the next: each comes in every month. */
const MONTH = 31

/** The next days that fit; with `every` 2, only each second one. Where none ever does, there are none. */
export function nextDays(fits: (day: string) => boolean, count: number, { every = 1, from = dayAfter(today(), AHEAD) } = {}): string[] {
  const days: string[] = []
  const end = dayAfter(from, MONTH * count * every)
  for (let day = from; days.length < count * every && day < end; day = dayAfter(day)) if (fits(day)) days.push(day)
  return days.filter((_, at) => at % every === 0)
}
