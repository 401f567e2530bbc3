import type { SkuValue } from './goods'

/** The chosen values that name a variant at the checkout. */
export type CheckoutAttr = Pick<SkuValue, 'attr_id' | 'attr_group_id'>

/** One goods line on its way to the checkout. Writers name the values `attrs` or `attr`; readers take both. */
export interface CheckoutGoodsLine {
  id: number | string
  attrs?: CheckoutAttr[]
  attr?: CheckoutAttr[] | string
  num: number | string
  /** Always 0. */
  cat_id: number
  /** The line of the cart that it comes from, and that is gone once it is ordered. */
  cart_id?: number
  /** The variant's id. */
  goods_attr_id: number | string
}

/** One shop's goods on their way to the checkout; the address carries a JSON list of these as `mch_list`. */
export interface CheckoutMch {
  /** 0 is the mall itself. */
  mch_id: number
  goods_list: CheckoutGoodsLine[]
  /** Booked goods: JSON text of the chosen dates, and the quantity. */
  date?: string
  stock?: number
  /** A redemption's code and the token that goes with it. */
  code?: string
  token?: string
}
