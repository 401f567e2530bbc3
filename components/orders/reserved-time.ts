import type { SelectDate } from '@/core/records/order'

/** The booked dates in words; undefined when nothing was booked. */
export function reservedTime(value: SelectDate | undefined): string | undefined {
  const { day, is_alone = 0, new_before = '', new_after = '', place_unit = '' } = value ?? {}
  // The text "0" counts as booked, the number does not.
  if (!day) return undefined
  const kind = Number(is_alone)
  if (kind === 1) return new_before
  return kind === 0 ? `${new_before}-${new_after}   共${day}${place_unit}` : ''
}

/** What was booked with a line: some back ends tell it of the whole order, some of the line, and write an empty list in the other place. */
export const bookedDates = (order: { select_date?: SelectDate }, line?: { goods_attr?: { select_date?: SelectDate } }) =>
  order.select_date?.day ? order.select_date : line?.goods_attr?.select_date
