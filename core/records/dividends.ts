import type { CashSetting } from './cash'
import type { Money } from './goods'
import type { Flag } from './order'

/** Words and pictures that the mall chooses for an agents' plugin. */
type Words = Record<string, string | undefined>

export interface AgencySetting extends CashSetting {
  is_agreement?: Flag
  agreement_title?: string
  /** The agreement itself, rich text. */
  agreement?: string
  apply_type?: number
  form?: Words
}

/** What an agent has earned; whoever is none yet has no figures. */
export interface DividendFigures {
  all_bonus?: Money
  total_bonus?: Money
  cash_bonus?: Money
  loading_bonus?: Money
  user_instructions?: string
}

/** Where somebody stands who has applied. */
export const AgentStatus = { waiting: 0, agent: 1, refused: 2, removed: 3 } as const

export interface Area {
  id: number
  name: string
}

/** What a region agent stands for: a province, cities of one, or districts of a city. */
export const AgentLevel = { province: 1, cities: 2, districts: 3 } as const

export interface RegionAgent extends DividendFigures {
  /** `AgentStatus` */
  status: number
  /** `AgentLevel` */
  level: number
  province_text: string
  city_text?: string
  relation?: { name: string }[]
  avatar: string
  bonus_rate?: number | string
  is_up?: Flag
  /** The next level; in words is enough. */
  level_up?: { level?: number; level_desc: string }
  /** The latest application for a larger area, with what was asked for; its `status` is an `AgentStatus`, too. */
  level_up_log?: { status: number; updated_at: string; reason: string; relation?: { name: string }[] }
  agreed_at?: string
  reason?: string
}

export interface RegionChoice {
  level: number
  province_id: number
  city_id?: number
  /** The cities of a city agent, the districts of a district agent. */
  area_ids: number[]
}

export interface RegionCheck {
  pass: boolean | Flag
  type: number
  target: Money
  now_target?: Money
  level: number
  level_desc: string
}

export interface Shareholder extends DividendFigures {
  /** `AgentStatus` */
  status: number
  avatar: string
  level?: { name: string }
  is_up?: Flag
  bonus_rate?: number | string
  updated_at?: string
  reason?: string
}

/** The figure of the condition that applies; the others are -1. */
export interface ShareholderCheck {
  pass: boolean | Flag
  condition: Money
  all_children: Money
  all_order: Money
  all_money: Money
  cash_money: Money
  total_money: Money
}

export interface ShareholderLevels {
  user: {
    avatar: string
    nickname: string
    level_name: string
    level_rate: number
    /** The figure that counts, such as the people below; some back ends tell none where there is nothing. */
    condition?: Money
    is_big_rate: Flag
  }
  /** Which figure counts: 1 people, 2 commission, 3 withdrawn, 4 orders, 5 what they came to. */
  up_type: number
  canUp: boolean
  list: { name: string; condition: Money; bonus_rate: number; up: boolean }[]
}

export interface SettlementItem {
  id?: number
  /** 1 a week, else a month. */
  bonus_type: number
  start_time: string
  end_time: string
  level_name: string
  order_num: number
  bonus_rate: number
  price: Money
}

/** Somebody who leads a team. Only `total_bonus`, which can be withdrawn, is always told. */
export interface TeamLeader extends DividendFigures {
  nickname?: string
  avatar?: string
  level_name?: string
  bonus_rate?: number
  team_count?: number
  order_count?: number
}

export interface DividendLevel {
  id: number
  /** Which figure counts: 0 commission, 1 what of it was withdrawn, 2 people below, 3 distributors, 4 team leaders below. */
  update_type: number
  update_condition: Money
  rate: number
}

export interface DividendOrder {
  id: number
  order_no: string
  nickname: string
  status: string
  detail: { id: number; name: string; cover_pic: string; num?: number }[]
  total_price: Money
  bonus_rate?: number
  bonus_price: Money
}

export interface DividendStatistics {
  all_data?: { day_data?: Money; day_7_data?: Money; month_12_data?: Money }
  statics_text: string
  /** The columns of yesterday, of seven days and of the months, for the chart. */
  periods?: { name: string; value?: number }[][]
}
