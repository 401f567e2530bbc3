import { twoDigits } from '@/core/base/time'

const minutesOf = (time: string) => {
  const [hours = 0, minutes = 0] = time.split(':').map(Number)
  return hours * 60 + minutes
}
const timeText = (minutes: number) => `${twoDigits(Math.floor(minutes / 60))}:${twoDigits(minutes % 60)}`

/** The times from a start to an end, a step apart; the end is always one of them. */
export function slotsOf([start, end]: string[], step: number): string[] {
  const [from, until] = [minutesOf(start ?? ''), minutesOf(end ?? '')]
  if (!(from <= until)) return []
  // Without a sensible step only the ends are left.
  const steps = step > 0 ? Math.floor((until - from) / step) : 0
  return [...new Set([...Array.from({ length: steps + 1 }, (_, at) => from + at * step || from), until])].map(timeText)
}

export interface TimeSetting {
  show_type?: string
  limit_time?: number | string
  start_list?: { time: string[] }[]
}

/** The times, or spans between two of them, that a menu offers. */
export function timeChoices({ show_type, limit_time, start_list = [] }: TimeSetting): string[] {
  const periods = start_list.map(({ time }) => slotsOf(time, Number(limit_time)))
  if (show_type === 'alone') return [...new Set(periods.flat())].sort()
  return periods.flatMap((slots) => slots.slice(1).map((slot, at) => `${slots[at]} - ${slot}`))
}

/** An entry of a wheel, with the entries of the wheel beside it. */
export interface Branch {
  text: string
  value: string
  /** The id of a region or a store. */
  id?: number | string
  level?: string
  children?: Branch[]
}

const below = (entry: any): any[] => entry.list?.length ? entry.list : (entry.child ?? [])

/** How many wheels a list needs: one for each level, three at most. */
export const depthOf = (list: any[] = []): number =>
  list.length ? 1 + Math.min(2, Math.max(0, ...list.map((entry) => depthOf(below(entry))))) : 0

/** Regions, stores, times and free lists as wheels. An entry without entries of its own leaves the next wheel empty. */
export const branchesOf = (list: any[] = [], depth = depthOf(list), path = ''): Branch[] =>
  list.map((entry, at) => ({
    text: String(entry.name ?? entry.label ?? entry),
    value: `${path}${at}`,
    id: entry.id ?? entry.value,
    level: entry.level,
    ...(depth > 1 && { children: branchesOf(below(entry), depth - 1, `${path}${at}-`) }),
  }))
