import type { CubePicture } from '@/core/ui/image-ad'
import type { UserAddress } from './address'
import type { Coupon } from './coupon'
import type { GiftWish } from './gift'
import type { Money, SkuValue } from './goods'
import type { Hotspot } from './mall'
import type { Flag, FormAnswer, OrderSendType, OrderStore, SelectDate } from './order'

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
  /**
   * The line of the cart that it comes from, and that is gone once it is ordered. Where a neighbours' cart doesn't tell its
   * goods, this is all that names them, also when coupons are asked for.
   */
  cart_id?: number
  /** The variant's id. */
  goods_attr_id: number | string
}

/** An item that was won, in the variant that it comes in. */
export interface WonGoods {
  id: number
  attr: CheckoutAttr[] | string
  attr_id: number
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
  /** A paid form and the page that it stands on. */
  form_list_id?: number | string
  page_id?: number | string
  /** The stored answers of a form that belongs to the purchase. */
  form_id?: number
  /** The pre-sale order whose rest is paid. */
  advance_id?: number
  /** The bargain at whose price it is bought. */
  bargain_id?: number
  /** The size of the group that is bought in, 0 for buying alone, and the open group that is joined. */
  group_id?: number
  pintuan_id?: number
  /** The bundle to which the goods belong. */
  composition_id?: number
  /** The any-pick activity whose rule prices the goods. */
  pick_activity_id?: number
  /** Periodic purchases: the day on which the deliveries begin; `group_id` tells how many there are. */
  week_key?: string
  /** The community-buying activity, and the captain who hands the goods over. */
  activity_id?: number
  middleman_id?: number
  /** A reward that is delivered. */
  reward_log_id?: number
  /** A pack for friends, and what somebody got of one. */
  gift?: GiftWish
  gift_user_order_id?: number
}

/** What the buyer has told before the checkout. It is lent, since an address may come from anybody. */
export interface ToldBefore {
  mobile: string
  remark: string
}

/** One shop of the order form: what is bought there, and the buyer's choices for it. */
export interface CheckoutEntry extends CheckoutMch {
  /** The held coupon, 0 for none. No two shops of an order have the same one. */
  user_coupon_id: number
  store_id: number
  remark: string
  /** The buyer's number once more, where the goods are handed over by it. */
  mobile?: string
  order_form: FormAnswer[]
  /** Answers of the forms that belong to goods, by the form's id. */
  goods_form: Record<string, FormAnswer[]>
}

/** What the checkout previews and submits. The back end prices it; no price travels in it. */
export interface CheckoutForm {
  list: CheckoutEntry[]
  send_type: OrderSendType
  /** 0 lets the back end take the default address. */
  address_id: number
  /** Who picks the goods up. */
  name: string
  mobile: string
  /** 1: pays a part with points. */
  use_integral: Flag
}

export interface CheckoutDiscount {
  name: string
  /** Below 0 a reduction. */
  value: Money
}

/** A question of a form; its answers are stored as `FormAnswer`s. */
export interface FormField {
  key: 'text' | 'textarea' | 'date' | 'time' | 'radio' | 'checkbox' | 'img_upload'
  label: string
  is_required?: Flag
  hint?: string
  /** Choices of "radio" and "checkbox". */
  list?: string[]
  /** The most pictures. */
  num?: number
}

/** One line of goods as the preview prices it. */
export interface CheckoutPreviewLine {
  name: string
  num: number
  cover_pic: string
  goods_attr?: { pic_url?: string; select_date?: SelectDate }
  attr_list: { attr_group_name: string; attr_name: string }[]
  /** Other currencies that the line costs as well. */
  custom_currency?: string[]
  total_original_price: Money
  /** Told of goods in a matching bundle. */
  total_price?: Money
  /** Periodic purchases: the number of issues. */
  plugin?: { week_number?: number }
  weekly_price?: string
  discounts?: CheckoutDiscount[]
  /** The chosen address lies outside the delivery range of this item. */
  address_disabled?: boolean
  /** What is asked for these goods; `same_form`: an earlier line asks it already. */
  form?: { id: number; same_form?: boolean; name?: string; value: FormField[] }
}

export interface CheckoutPackage {
  /** `BundleType` */
  type: number
  goods_list: CheckoutPreviewLine[]
  total_price: Money
  /** What the bundle saves. */
  composition_price: Money
}

export interface CheckoutStore extends OrderStore {
  id: number
  cover_url: string
}

/**
 * One shop of the preview, at the place that it has in the order form. Choices that a back end leaves out stand as the
 * buyer has made them; a coupon of null or 0 means that none is taken.
 */
export interface CheckoutPreviewMch {
  mch_id?: number
  name?: string
  /** The goods, or the bundles in which they are sold. */
  goods_list?: CheckoutPreviewLine[]
  composition_list?: CheckoutPackage[]
  /** What else was agreed, such as the day of the first delivery. */
  rows?: { name: string; text: string }[]
  /** Reductions of the whole shop: full reduction, coupon, points. */
  discounts: CheckoutDiscount[]
  /** The coupon that applies, and why the chosen one does not. */
  user_coupon_id?: number | null
  coupon_msg?: string
  express_price: Money
  /** The stores where the goods can be picked up, and the chosen one; before anybody has chosen, the first stands for it. */
  store_list: CheckoutStore[]
  store?: CheckoutStore
  /** Asked for when `status` is 1. */
  order_form?: { status: number | string; name?: string; value: FormField[]; show_scroll?: Flag }
  show_remark?: boolean
  has_goods_form?: boolean
  diff_goods_form_count?: number
  total_price?: Money
  custom_currency?: string[]
}

/** The range within which a shop delivers itself. */
export interface CityRange {
  address: { longitude: number; latitude: number; address: string }
  /** Its outline. */
  range: { longitude: number; latitude: number }[]
  mobile?: string
}

/** What an order costs by now, and what can be chosen for it. */
export interface CheckoutPreview {
  mch_list: CheckoutPreviewMch[]
  /** The ways in which all of it can be delivered; may be missing where that is express alone. */
  send_list?: { send_type: OrderSendType; name: string }[]
  /** The way that applies; without it the chosen one, or the first in the list. */
  send_type?: OrderSendType
  address: UserAddress | undefined
  address_disabled?: boolean
  /** Who usually takes the goods. */
  contact?: { name: string; mobile: string }
  /** What the buyer should know of deliveries within the city. */
  city_explain?: string
  /** Points that can be used, and what they are worth. */
  integral?: { num: number; price: Money }
  total_price: Money
  /** What it costs besides money, such as "200积分". */
  custom_currency?: string[]
}

export interface CheckoutSubmit {
  form_data: CheckoutForm
  /** The same for each try to submit the same order, so that it is placed once. */
  token: string
  /** What the shopper saw; another price is told before anything is bought. */
  total_price: string
  custom_currency?: string[]
}

/** What a submit answers; both ids name the payment that covers all shops' orders. Without any data there is nothing to pay. */
export interface CheckoutReceipt {
  /** 0: there is nothing to pay. A back end that leaves it out is paid by the other id. */
  pay_id: number
  payment_order_union_id: number
}

/** A coupon that the shopper holds, as the checkout's picker reads it. */
export interface UserCoupon {
  id: number
  type: number
  discount?: Money
  sub_price?: Money
  coupon_min_price: Money
  discount_limit?: Money
  start_time: string
  end_time: string
  coupon_data: Pick<Coupon, 'name' | 'appoint_type'>
  checked?: boolean
}

/** A coupon that came with a purchase; it waits among the shopper's own. */
export type GrantedCoupon = Pick<Coupon, 'name' | 'type' | 'discount' | 'sub_price' | 'min_price' | 'discount_limit' | 'appoint_type'>

/** What a payment has brought. */
export interface PayResult {
  total_pay_price: Money
  order_page_url?: string
  pay_send_data?: { give_type: string; send_num: number; send_bg: string; send_text_color: string }
  send_data?: { send_integral_num?: number; send_balance?: Money }
  user_coupon_list?: GrantedCoupon[]
  card_list?: { name: string; pic_url: string }[]
  rubik_data?: { height: number | string; style: number | string; list: CubePicture[]; hotspot: Hotspot[] }
  shareCheck?: boolean
  becomeCondition?: 'one_consume' | 'total_consume' | 'buy_goods'
}
