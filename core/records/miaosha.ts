import type { Goods, Money, VipCardAppoint } from './goods'

/** How a round of a sale stands. */
export const RoundStatus = { coming: 0, running: 1, ended: 2 } as const

/** One round of today's seckill. */
export interface SeckillSlot {
  /** `RoundStatus` */
  status: number
  /** The round's name in calls that ask for its goods. */
  open_time: number | string
  /** When a round that sells now ends, or another one starts. */
  date_time: string
  /** Its start as the strip shows it, such as "10:00". */
  new_open_time: string
  /** Its state in words. */
  label: string
}

export interface SeckillSlots {
  list: SeckillSlot[]
  /** 1: the goods of the next day's first round can be seen already. */
  is_estimate: number
  next_miaosha_date_time: string
}

/** An item in the list of a round. */
export interface SeckillItem {
  id: number
  price: Money
  /** Pieces left. */
  miaosha_num: number
  buy_goods_auth: boolean
  is_level: number
  level_price: Money
  vip_card_appoint?: VipCardAppoint
  goods: {
    cover_pic: string
    name: string
    /** The share sold, such as "64%". */
    miaosha_percentage: string
    /** Pieces sold, and left. */
    miaosha_count: number
    miaosha_num: number
    unit: string
    original_price: Money
  }
}

export interface SeckillGoods extends Goods {
  /** As a `RoundStatus`, but the other way round: 0 over, 1 selling now, 2 still to come. */
  miaosha_status: number
  /** When the sale ends, or starts if it is still to come. */
  miaosha_time?: string
}
