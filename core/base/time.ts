import { ref } from 'vue'

// The back end writes moments as "2026-01-31 09:00:00" and days as "2026-01-31", in its own local time.

/** How many milliseconds the mall's clock is ahead of the phone's; see `core/store/mall-clock.ts`. */
export const clockAhead = ref(0)

export const twoDigits = (value: number) => String(value).padStart(2, '0')

/** `month` counts from 1. */
export const dayText = (year: number, month: number, date: number) => `${year}-${twoDigits(month)}-${twoDigits(date)}`

export function timeText(moment = Date.now()): string {
  const at = new Date(moment + clockAhead.value)
  const day = dayText(at.getFullYear(), at.getMonth() + 1, at.getDate())
  return `${day} ${[at.getHours(), at.getMinutes(), at.getSeconds()].map(twoDigits).join(':')}`
}

/** The moment that a text names, at times without leading zeros; NaN for none. All browsers read it with slashes. */
export const timeOf = (text: string | undefined) => new Date((text ?? '').replace('T', ' ').replace(/-/g, '/')).getTime() - clockAhead.value
