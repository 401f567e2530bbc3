import type { Composition, GoodsSpecification, Money, SkuRow } from './goods'

/** A goods item of a bundle, as lists tell of it. */
export interface BundledItem {
  id: number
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

/** A bundle's item with its variants; `price` is what they cost in the bundle. */
export interface BundledGoods extends BundledItem, GoodsSpecification {
  attr: (SkuRow & { usual_price: Money })[]
}

export interface OpenBundle extends Composition {
  goods_list: BundledGoods[]
  host_list: BundledGoods[]
}
