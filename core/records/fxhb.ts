import type { GoodsListItem, Money } from './goods'

/** Somebody who shares a split packet, and with how much. */
export interface SplitMember {
  avatar: string
  nickname: string
  get_price: Money
  is_best: boolean
}

/** A split packet waits for people, was split, or its time ran out. */
export const PacketStatus = { waiting: 0, split: 1, late: 2 } as const

/** A red packet that is split once enough people have joined. */
export interface SplitPacket {
  id: number
  /** `PacketStatus` */
  status: number | string
  /** 1: the visitor has joined. */
  is_join: number
  list: SplitMember[]
  /** How many are still missing. */
  user_num: number
  coupon_total_money: Money
  /** When its time runs out. */
  end_time?: string
  /** The visitor's share, a coupon, and the order amount from which it counts. */
  min_price?: Money
  user_price?: Money
  coupon_id?: number
}

export interface SplitHome {
  /** The asked-for packet, or the visitor's latest one. */
  packet?: SplitPacket
  /** Why the visitor could not join it. */
  refusal?: string
  config: { count_price: Money }
  goods_list: GoodsListItem[]
}
