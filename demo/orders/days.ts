import { dayAfter, daysFrom } from '@/core/forms/days'
import { Cancelling, type SelectDate } from '@/core/records/order'
import { refuse, type Session } from '../frame'
import type { Item } from '../goods/data/build'
import type { BillLine } from './bill'
import { ordersIn } from './orders'

const DAY = 86400_000
const YEAR = 366

const isDay = (text: unknown): text is string => typeof text === 'string' && /^\d{4}-\d\d-\d\d$/.test(text) && Boolean(Date.parse(text)) && dayAfter(text, 0) === text

/** Every day from one to another that somebody has chosen. Whatever is written otherwise would be counted wrongly. */
export function chosenDays(before: unknown, after: unknown): string[] {
  if (!isDay(before) || !isDay(after) || after < before || after > dayAfter(before, YEAR)) refuse('请重新选择日期')
  return daysFrom(before, after)
}

/** The booked days, counted here: what the hand-off says of their price does not matter. */
export function bookingOf({ form_config }: Item, text = '{}'): SelectDate {
  let asked: { before?: string; after?: string } = {}
  try {
    asked = JSON.parse(text) ?? {}
  } catch {
    // An unreadable date is no date, and is refused as such.
  }
  const { before = '', after = before } = asked
  const countsNights = !form_config!.is_alone && form_config!.has_kuatian
  const day = chosenDays(before, after).length - (countsNights ? 1 : 0)
  if (!day || Date.parse(before) < Date.now() - DAY) refuse('请重新选择日期')
  return { day, is_alone: form_config!.is_alone, new_before: before, new_after: after, place_unit: form_config!.place_unit }
}

/**
 * The days that a booking takes; a stay of nights does not take the day of leaving. Orders from before the demo only have
 * words, and take none.
 */
const daysOf = ({ new_before = '', new_after, day }: SelectDate) =>
  Date.parse(new_before) ? daysFrom(new_before, new_after).slice(0, Number(day)) : []

/** Refuses days that are full, in whatever way they were bought. Each day has all places that are in stock. */
export function checkDays({ item, row, booked }: BillLine, places: number, session: Session) {
  const held = ordersIn(item.mch_id, session).flatMap(({ cancel_status, detail, taken }) =>
    taken.flatMap(({ row_id, num }, at) => {
      // Each line has days of its own, or none.
      const { select_date } = detail[at]!.goods_info.goods_attr
      return cancel_status !== Cancelling.done && row_id === row.id && select_date ? { num, days: daysOf(select_date) } : []
    }))
  for (const day of daysOf(booked!)) {
    const left = held.reduce((rest, { num, days }) => rest - (days.includes(day) ? num : 0), row.stock)
    if (left < places) refuse(left > 0 ? `${day} 只剩${left}个名额` : `${day} 已经约满，请换一天`)
  }
}
