import type { ActivitySign } from '@/core/activities'
import type { Coupon } from './coupon'

/** Money in yuan, as a number or as text such as "19.90". */
export type Money = number | string

/** The activity that sells an item or an order; empty for the plain mall. */
export type PluginSign = '' | ActivitySign | 'diy' | 'mch' | 'vip_card'

/** "ecard" is delivered as a code, "form-goods" is bought together with a form or a booking. */
export type GoodsType = 'goods' | 'ecard' | 'form-goods'

export interface AttrValue {
  attr_id: number
  attr_name: string
  /** Only the first group's values have pictures. */
  pic_url?: string
}

/** One dimension of choice, such as colour or size. */
export interface AttrGroup {
  attr_group_id: number
  attr_group_name: string
  attr_list: AttrValue[]
}

export interface SkuValue {
  attr_group_id: number
  attr_id: number
  attr_group_name?: string
  attr_name?: string
}

/** One variant that can be bought: one value from each group. */
export interface SkuRow {
  /** `goods_attr_id` at the checkout, `attr` in the cart's request. */
  id: number
  goods_id: number
  stock: number
  price: Money
  price_member?: Money
  /** The price for the chosen booking dates. */
  calc_price?: Money
  attr_list: SkuValue[]
}

export interface LimitBuy {
  /** 1: the limit applies. */
  status: number
  /** How many this shopper may still buy. */
  rest_number: number
  /** What to say when the limit is hit. */
  text: string
  /** The badge's text. */
  msg: string
}

/** A super member's advantage: `discount` is an amount in yuan, never a rate, and "0.00" counts as set. */
export interface VipCardAppoint {
  discount?: string | number
  is_vip_card_user?: number
}

/** How goods are booked that are sold with a form. */
export interface FormConfig {
  /** "calendar": the shopper picks dates in the picker. */
  form_mode_type?: 'calendar' | ''
  /** 1: a single day, 0: a range of days. */
  is_alone?: number
  /** 1: a range is counted in nights, one less than its days. */
  has_kuatian?: number
  /** The word after the count, such as "晚". */
  place_unit?: string
  /** 1: a form follows before the checkout. */
  customization_status?: number
}

/** What the specification picker reads. `goods.attr` answers it for an item of a list, which knows the rest. */
export interface GoodsSpecification extends FormConfig {
  id: number
  /** The shop that sells it; 0 or nothing is the mall itself. */
  mch_id?: number
  type: GoodsType
  cover_pic: string
  price: Money
  price_min?: Money
  /** 1: the shopper buys at member prices, 2: could do so as a member. */
  level_show?: number
  goods_num?: number
  /** What an activity has left of it, in place of `goods_num`. */
  goods_stock?: number
  min_number?: number
  unit?: string
  limit_buy?: LimitBuy
  /** Seconds until the sale starts. */
  sell_time?: number
  template_message_list?: string[]
  /** Whether this shopper may buy it. A goods page sells nothing without it; in lists, nothing means yes. */
  buy_goods_auth?: boolean | number
  attr_groups: AttrGroup[]
  /** What can be bought. An item that comes in one kind has no groups, and one row without values. */
  attr: SkuRow[]
  /** In place of these fields on the item itself. */
  form_config?: FormConfig
}

export interface GoodsService {
  name: string
  remark: string
  pic_url?: string
}

export interface GoodsParam {
  label?: string
  value: string
}

/** Delivery rules as ready texts; an empty one shows no row. */
export interface GoodsMarketing {
  limit: string
  shipping: string
  pickup: string
}

/** What a purchase is rewarded with. */
export interface GoodsMarketingAward {
  integral?: { title: string; value: Money }
  balance?: { title: string; value: Money }
  coupon?: { id: number; name: string; type: number; discount?: Money; sub_price?: Money; min_price?: Money; num: number }[]
  card?: { id: number; name: string; pic_url: string; num: number }[]
}

/** An amount off for an order that reaches a threshold. */
export interface FullReduce {
  /** Leads to the goods that count for it. */
  id: number
  name?: string
  /** The rules as one ready text. */
  content: string
  start_at?: string
  end_at?: string
  discount_rule?: { min_money: Money; cut: Money }[]
}

export interface FlashSale {
  /** The item as the sale has it. */
  goods_id?: number
  /** 1 a rate ("折"), 2 an amount off. */
  discount_type: number
  min_discount: Money
  /** 1: not started yet. */
  time_status: number
  start_at: string
  end_at: string
}

/** A bundle is bought as it is, or its main goods with others to choose from. */
export const BundleType = { fixed: 1, matching: 2 } as const

export interface Composition {
  id: number
  /** `BundleType` */
  type: number
  name: string
  goods_list: { id: number; cover_pic: string }[]
  host_list: { id: number; cover_pic: string }[]
  min_composition_price: Money
  max_discount?: Money
}

/** A goods item as its own page reads it; the activities' pages know less of it than the mall's. */
export interface Goods extends GoodsSpecification {
  name: string
  subtitle?: string
  pic_url: { pic_url: string }[]
  video_url?: string
  price_max?: Money
  price_member_min?: Money
  price_member_max?: Money
  original_price?: Money
  /** The most that a distributor earns with it. */
  share?: number
  /** 1: the price is agreed on request, nothing is bought online. */
  is_negotiable?: number
  sales?: number
  /** 1: the page tells the sales. */
  is_sales?: number
  favorite?: boolean
  /** Taken off sale. */
  is_finish_sell?: boolean
  /** Descriptive rich text. */
  detail?: string
  services?: GoodsService[]
  guarantee_title?: string
  guarantee_pic?: string
  param_name?: string
  /** The list, its JSON text, or a text that is shown as it is. */
  param_content?: GoodsParam[] | string
  goods_coupon_center?: Coupon[]
  goods_marketing?: GoodsMarketing
  goods_marketing_award?: GoodsMarketingAward
  express?: string
  goods_activity?: { full_reduce?: FullReduce }
  vip_card_appoint?: VipCardAppoint
  plugin_extra?: {
    flash_sale?: FlashSale
    composition?: { url?: string; list?: Composition[] }
  }
  app_share_title?: string
  app_share_pic?: string
  /** 1: the item has a link in the shop's video channel. */
  is_video_number?: number
  extra_quick_share?: { share_text?: string; share_pic?: { pic_url: string }[] }
}

/** An item on the mall's or a shop's own page, which sells nothing before it knows that it may. */
export type OwnGoods = Goods & Required<Pick<Goods, 'buy_goods_auth' | 'is_negotiable'>>

/** A price as it is shown; lists need it where an item comes without its `price`. */
export interface ReadyPrice {
  /** Such as "￥19.90", "免费" or the words for a price on request. */
  price_content?: string
  /** Its whole yuan, and the point with the decimals. */
  integer?: Money
  float?: string
  /** The same in a record; "免费" stands in the first. */
  priceList?: { priceInt: Money; priceFloat: string }
}

/** A goods item as lists and cards read it. Activities add fields of their own. */
export interface GoodsListItem extends ReadyPrice {
  /** Some lists call it `goods_id`. */
  id: number
  goods_id?: number
  mch_id?: number
  name?: string
  goods_name?: string
  subtitle?: string
  type?: GoodsType
  cover_pic: string
  /** Where a tap leads. */
  page_url?: string
  /** The category that it was listed under, where the list is in sections. */
  cat_name?: string
  price?: Money
  /** The lowest price of a bundle, or to which a bargain can go. */
  min_price?: Money
  original_price?: Money
  is_negotiable?: number
  /** 1: member prices apply. */
  is_level?: number
  level_show?: number
  level_price?: Money
  goods_num?: number
  goods_stock?: number
  sales?: number | string
  is_sales?: number
  unit?: string
  buy_goods_auth?: boolean | number
  vip_card_appoint?: VipCardAppoint
  goodsWarehouse?: { name?: string; cover_pic?: string; original_price?: Money; unit?: string }
  goods?: Partial<GoodsListItem>
  sign?: PluginSign | 'flash-sale' | 'weekly-buy'
  tag?: string
  /** Seconds until the selling activity ends; negative once it has ended. */
  end_prepayment_time?: number
  start_time?: string
  end_time?: string
}

/** One line of the ranking on the search page. */
export interface HotGoods {
  /** Its rank, from 1. */
  sort: number
  cover_pic: string
  title: string
  url: string
}

/** How a list of recommended goods is headed and laid out. */
export interface RecommendStyle {
  /** -1 rows, 0 a sideways row, 1 to 3 columns. */
  list_style: number | string
  pic_url: string
  text: string
  text_color: string
}

/** One entry of the ticker of recent purchases. */
export interface PurchaseNotice {
  avatar: string
  /** How long ago, in words. */
  time_str: string
  content: string
}
