import type { Money } from './goods'
import type { Flag } from './order'

/** A reward for days of checking in. */
export interface CheckInReward {
  day: number
  /** Points, or yuan on the balance. */
  type: 'integral' | 'balance'
  number: Money
  /** It was claimed. */
  check: boolean
}

export interface CheckInConfig {
  /** 1: the shopper can be reminded. */
  is_remind: Flag
  /** For days in a row. */
  continue: CheckInReward[]
  /** For days in all. */
  total: CheckInReward[]
  /** Rich text. */
  rule?: string
}

export interface CheckInUser {
  is_remind: Flag
  /** "" until the shopper has checked in today. */
  today_check_in: string
  continue_day: number
  total_day: number
}

/** How the mall has dressed the page; what is missing looks as it does by itself. */
export type CheckInLook = Partial<
  Record<
    | 'head_bg' | 'remind_font' | 'not_signed_icon' | 'signed_icon' | 'daily_font'
    | 'end_bg' | 'end_gradient_bg' | 'line_font' | 'integral_icon' | 'balance_icon'
    | 'prompt_font' | 'btn_bg' | 'not_prompt_font' | 'not_btn_bg' | 'calendar_icon',
    string
  >
> & {
  /** 1: the lower panel runs from one colour into the other. */
  end_style?: number
}

export interface CheckInPage {
  config: CheckInConfig
  /** Missing for guests. */
  user?: CheckInUser
  customize?: CheckInLook
  /** The mall's own day, where phones in other time zones must not count theirs. */
  today?: string
}

/** What a reward is for: the day's check-in, days in a row, or days in all. */
export const CheckInStatus = { day: 1, inRow: 2, inAll: 3 } as const
export type CheckInStatus = (typeof CheckInStatus)[keyof typeof CheckInStatus]

/** What a check-in or a claim has brought. */
export interface CheckInResult extends Pick<CheckInReward, 'type' | 'number' | 'day'> {
  status: CheckInStatus
}
