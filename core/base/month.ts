import { twoDigits } from './time'

/** A month such as "2026-01", moved by some months. */
export function movedMonth(month: string, by: number): string {
  const [year, number] = month.split('-').map(Number)
  const count = year! * 12 + number! - 1 + by
  return `${Math.floor(count / 12)}-${twoDigits((count % 12) + 1)}`
}

/** "2026年1月" */
export const monthName = (month: string) => month.replace(/^(\d+)-0?(\d+)$/, '$1年$2月')
