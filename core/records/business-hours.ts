/** A part of a day, as "09:00:00" and "18:00:00"; "" or nothing at all where none is chosen yet. */
export interface OpenPeriod {
  value?: [start: string, end: string]
}

/** Whether the mall or a shop is open for business. */
export const Opening = { open: 1, closed: 2 } as const

/** While it is open: always, or at hours of its own. */
export const OpeningHours = { always: 1, own: 2 } as const

/** While it is closed: until somebody opens it, or until it does so by itself. */
export const Reopening = { byHand: 1, byItself: 2 } as const

/** When it is. */
export interface BusinessHours {
  /** `Opening` */
  is_open: number
  /** `OpeningHours`; its own hours are the days and periods that follow. */
  open_type: number
  /** "1" is Monday, "7" Sunday. */
  week_list: (string | number)[]
  time_list: OpenPeriod[]
  /** `Reopening`; by itself it opens at `auto_open_time`. */
  is_auto_open: number
  auto_open_time: string
}
