import type { Money, ReadyPrice } from './goods'

/** An item that the shopper has looked at. */
export interface FootprintGoods extends Pick<ReadyPrice, 'priceList'> {
  goods_id: number
  /** Nothing of goods that are gone. */
  goodsWarehouse?: { cover_pic: string; name: string }
  page_url?: string
  goods_stock?: number
  price?: Money
  is_negotiable?: number
  /** The activity that sells it; "" for the mall's own goods. */
  sign?: string
}

export interface FootprintDay {
  /** Such as "2026-01-31". */
  date: string
  /** Each item once, the latest first. */
  goods: FootprintGoods[]
}

/** What somebody has spent and saved in the mall, up to and including the day `yesterday`. Amounts are in yuan. */
export interface SpendingSummary {
  /** How many days the shopper has been in the mall, with today. */
  day: number
  yesterday: string
  pay_price: Money
  pay_num: number
  highest_price: Money
  coupon_num: number
  coupon_discount_price: Money
  member_discount_price: Money
  /** The share of the customers who have spent less, in per cent. */
  percentageRate: number
}

/** The grounds and drawings of the summary's cards; without one, its card is plain. */
export type SummaryPictures = Record<
  | 'open_bg' | 'day_bg' | 'total_bg' | 'buy_bg' | 'high_bg' | 'coupon_bg' | 'member_bg'
  | 'index' | 'day_icon' | 'total' | 'buy' | 'high_icon' | 'coupon_icon' | 'member_icon' | 'rate_icon',
  string
>

export interface Summary {
  /** Nothing, or less, of somebody who has bought nothing yet. */
  summary?: Partial<SpendingSummary>
  pictures?: Partial<SummaryPictures>
}
