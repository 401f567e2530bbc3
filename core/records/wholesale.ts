import type { Goods, Money, SkuRow } from './goods'

export interface WholesaleTerms {
  /** The fewest pieces in one order, all variants together. */
  rise_num?: number
  /** 0: `discount` is a rate in tenths, 8 for 80 per cent; others: an amount off each piece. */
  type?: number
  discount?: Money
}

export interface WholesaleGoods extends Goods {
  wholesaleGoods: WholesaleTerms
  attr: (SkuRow & { /** Where there is one group, its variants may have the pictures. */ pic_url?: string })[]
}

/** A variant with the quantity that is wanted of it. */
export type WholesaleRow = SkuRow & { number: number }
