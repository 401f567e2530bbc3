import type { Composition, GoodsSpecification, Money, SkuRow } from './goods'

/** A goods item of a bundle, as lists tell of it. */
export interface BundledItem {
  /** Tells the goods of a bundle apart. */
  id: number
  /** The item itself. */
  goods_id: number
  name: string
  cover_pic: string
  min_price: Money
  max_price: Money
}

export interface Bundle extends Composition {
  goods_list: BundledItem[]
  host_list: BundledItem[]
}

/** A bundle's item with its variants; `price` is what they cost in the bundle, `usual_price` what they cost by themselves. */
export interface BundledGoods extends Omit<BundledItem, 'min_price' | 'max_price'>, GoodsSpecification {
  attr: (SkuRow & { usual_price?: Money })[]
}

export interface OpenBundle extends Composition {
  goods_list: BundledGoods[]
  host_list: BundledGoods[]
}
