import type { WonGoods } from './checkout'
import type { Coupon } from './coupon'
import type { Money } from './goods'

/** The kinds of reward: a cash red packet, money on the balance, points, a coupon, a card voucher, an item. */
export type RewardKind = 'cash' | 'balance' | 'integral' | 'coupon' | 'card' | 'goods'

export interface FissionSetting {
  /** The look of the packets, "1" to "4". */
  style: string
  /** A closed packet. */
  style_pic: string
  contact_list?: StaffContact[]
  /** A line in the contact dialog. */
  custom?: string
  custom_color?: string
  bg_pic?: string
  activity_bg_pic?: string
  default_activity_bg_pic?: string
  activity_bg_style?: 'gradient' | (string & {})
  activity_bg_color?: string
  activity_bg_gradient_color?: string
}

/** Somebody of the mall who hands prizes over. */
export interface StaffContact {
  /** The WeChat id. */
  name: string
  qrcode: string
}

export interface FissionActivity {
  id: number
  name: string
  /** 1: the stages stand inside the wall, 2: above it. */
  style: number
  /** The size of the wall, the own packet included. */
  number: number | string
  start_time?: string
  end_time?: string
  rule_title?: string
  rule_content?: string
  app_share_title?: string
  app_share_pic?: string
}

/** Why a packet of the wall is still shut: friends are missing, or nobody has claimed it yet. */
export const PacketLock = { locked: -2, due: -1 } as const

/** What the shopper's own packet or a stage of the wall brings. */
export interface FissionReward {
  reward_id?: number
  /** 0 for the shopper's own packet. */
  type: number
  status?: RewardKind
  /** As in `PacketLock`; above that it was claimed. */
  is_exchange: number
  /** How many friends the stage needs. */
  people_number?: number
  exchange_type?: 'online' | 'offline'
  /** An amount with two decimals. */
  real_reward?: string
  min_number?: Money
  max_number?: Money
  coupon?: Pick<Coupon, 'id' | 'name' | 'type' | 'sub_price' | 'discount' | 'min_price' | 'appoint_type'> & { total_count?: number }
  card?: { name: string; pic_url: string; user_card_id?: number; total_count?: number }
  goods?: WonGoods & { name: string; cover_pic: string; stock?: number }
}

export interface FissionFriend {
  avatar: string
  nickname: string
  status: RewardKind
  real_reward: string
  coupon?: { type: number | string }
}

export interface FissionWall {
  activity: FissionActivity
  /** 0 while the shopper has not taken part. */
  activity_log_id: number
  /** The shopper's own packet; whoever has not taken part may have none yet. */
  first_rewards?: FissionReward
  invite_user?: { avatar: string; nickname: string }
  child_user?: FissionFriend[]
  rewards?: FissionReward[]
}

/** A stage that was claimed. */
export interface FissionClaim {
  /** The number by which the checkout knows the claimed item. */
  id: number
  real_reward: string
  expire_at?: string
  reward: FissionReward
}

/** One reward of the shopper's, of whichever activity. */
export interface FissionLogRow {
  activity_name: string
  /** 0 not claimed, 1 claimed, 2 expired. */
  type: number
  status: RewardKind
  name: string
  time: string
  exchange_type: 'online' | 'offline'
  end_at?: string
  real_reward?: string
  cover_pic?: string
  id?: number
  attr?: WonGoods['attr']
  attr_id?: number
  reward_log_id: number
}
