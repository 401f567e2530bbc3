/** A part of a day, as "09:00:00" and "18:00:00"; "" where nothing is chosen yet. */
export interface OpenPeriod {
  value: [start: string, end: string]
}

/** Whether the mall or a shop is open for business. */
export const Opening = { open: 1, closed: 2 } as const

/** When it is. */
export interface BusinessHours {
  /** `Opening` */
  is_open: number
  /** While open: 1 around the clock, 2 on the days and in the periods that follow. */
  open_type: number
  /** "1" is Monday, "7" Sunday. */
  week_list: (string | number)[]
  time_list: OpenPeriod[]
  /** While closed: 2 opens by itself at `auto_open_time`, 1 does not. */
  is_auto_open: number
  auto_open_time: string
}
