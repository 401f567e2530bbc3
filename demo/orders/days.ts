import { dayAfter, daysFrom, today } from '@/core/forms/days'
import { Cancelling, type SelectDate } from '@/core/records/order'
import { refuse, type Session } from '../frame'
import type { Item } from '../goods/data/build'
import type { BillLine } from './bill'
import { dateWords } from './data/rhythm'
import { ordersIn } from './orders'

const YEAR = 366

const isDay = (text: unknown): text is string => typeof text === 'string' && /^\d{4}-\d\d-\d\d$/.test(text) && Boolean(Date.parse(text)) && dayAfter(text, 0) === text

/** Every day from one to another that somebody has chosen. Whatever is written otherwise would be counted wrongly. */
export function chosenDays(before: unknown, after: unknown): string[] {
  if (!isDay(before) || !isDay(after) || after < before || after > dayAfter(before, YEAR)) refuse('请重新选择日期')
  return daysFrom(before, after)
}

export interface Booking {
  /** Those on which a place is taken; a stay of nights leaves the day of leaving free. */
  days: string[]
  /** What buyers read of it. */
  select_date: SelectDate
}

/** The booked days, counted here: what the hand-off says of their price does not matter. */
export function bookingOf({ form_config }: Item, text = '{}'): Booking {
  let asked: { before?: string; after?: string } = {}
  try {
    asked = JSON.parse(text) ?? {}
  } catch {
    // An unreadable date is no date, and is refused as such.
  }
  const { before = '', after = before } = asked
  const countsNights = !form_config!.is_alone && form_config!.has_kuatian
  const chosen = chosenDays(before, after)
  const days = countsNights ? chosen.slice(0, -1) : chosen
  if (!days.length || before < today()) refuse('请重新选择日期')
  const { is_alone, place_unit } = form_config!
  return {
    days,
    select_date: { day: days.length, is_alone, new_before: dateWords(before), new_after: dateWords(after), place_unit },
  }
}

/** Refuses days that are full, in whatever way they were bought. Each day has all places that are in stock. */
export function checkDays({ item, row, booked }: BillLine, places: number, session: Session) {
  const held = ordersIn(item.mch_id, session)
    .filter(({ cancel_status }) => cancel_status !== Cancelling.done)
    .flatMap(({ taken }) => taken.filter(({ row_id }) => row_id === row.id))
  for (const day of booked!.days) {
    const left = held.reduce((rest, { num, days }) => rest - (days?.includes(day) ? num : 0), row.stock)
    if (left < places) refuse(left > 0 ? `${day} 只剩${left}个名额` : `${day} 已经约满，请换一天`)
  }
}
