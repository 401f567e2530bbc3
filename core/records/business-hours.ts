/** A part of a day, as "09:00:00" and "18:00:00"; "" where nothing is chosen yet. */
export interface OpenPeriod {
  value: [start: string, end: string]
}

/** When the mall or a shop is open for business. */
export interface BusinessHours {
  /** 1 open, 2 closed. */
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
