import type { Goods, Money, VipCardAppoint } from './goods'

/** A period in which goods are sold for less. */
export interface FlashSalePeriod {
  /** Names the period in calls that ask for its goods. */
  id: number
  title: string
  start_at?: string
  end_at?: string
}

interface FlashSaleDiscount {
  /** 1 a rate, 2 an amount off. */
  discount_type: number
  min_discount: Money
}

/** An item in the list of a period. */
export interface FlashSaleItem extends FlashSaleDiscount {
  id: number
  goodsWarehouse: { cover_pic: string; name: string }
  price: Money
  original_price: Money
  goods_stock: number
  /** Pieces left, as the page tells them in words. */
  goods_num: number
  sales: number
  unit: string
  /** The share sold, such as "64%". */
  percentage: string
  buy_goods_auth: boolean
  is_level: number
  level_price?: Money
  vip_card_appoint?: VipCardAppoint
}

export interface FlashSaleGoods extends Goods, FlashSaleDiscount {
  /** `RoundStatus` */
  activity_status: number
  activity?: Pick<FlashSalePeriod, 'start_at' | 'end_at'>
}
