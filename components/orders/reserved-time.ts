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
