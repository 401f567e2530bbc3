import type { Coupon } from './coupon'
import type { Goods, Money, SkuRow } from './goods'
import type { LinkRecord } from './link'

/** What one exchange costs in points. */
export interface PointsOffer {
  integral_num: number | string
}

/** A variant with its own cost in points and the words behind it. */
export interface PointsRow extends SkuRow {
  extra: { value: number | string; name: string }
}

/** An item of the points mall as its page reads it; `price` is paid on top of the points. */
export interface PointsGoods extends Goods {
  integralMallGoods: PointsOffer
  /** The points of `integralMallGoods` once more, for customer service. */
  integral?: number | string
  attr: PointsRow[]
}

/** An item of the points mall on a card. */
export interface PointsCard {
  id: number
  name: string
  cover_pic: string
  integralMallGoods: PointsOffer
  price: Money
  original_price: Money
  goods_stock: number
  buy_goods_auth: boolean | number
}

export interface PointsCoupon extends PointsOffer {
  id: number
  /** The money to pay besides the points; 0 for none. */
  price: Money
  coupon: Coupon
}

/** How the mall has dressed the head of its points mall. */
export interface PointsMallLook {
  top_bg: string
  integral_text: string
  integral_num_text: string
  about_icon: string
  exchange_icon: string
  exchange_text: string
  log_icon: string
  log_text: string
}

export interface PointsMall {
  setting?: { customize?: PointsMallLook; rule?: string }
  banners?: (LinkRecord & { pic_url: string })[]
  coupon?: PointsCoupon[]
  cats?: { id: number; name: string }[]
}

/** A coupon that was had for points. */
export interface CouponExchange {
  id: number
  integralCoupon: Omit<PointsCoupon, 'id'>
}

/** An order of the points mall, as far as the list of exchanges shows it. */
export interface GoodsExchange {
  /** The id of the order. */
  id: number
  detail: {
    goods_info: { name: string; goods_attr: { pic_url: string; price: Money; extra: PointsOffer } }
    goods: { goodsWarehouse?: { cover_pic: string } }
  }[]
}
