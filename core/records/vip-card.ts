import type { FormField } from './checkout'
import type { GoodsListItem, Money } from './goods'
import type { Flag } from './order'

/** A time for which the super member card is sold. */
export interface VipSubCard {
  id: number
  name: string
  price: Money
  /** Days. */
  expire_day: number
  /** What comes with it. */
  send_integral_num: number
  send_balance: Money
  vipCoupons: { id: number; type: number; sub_price?: Money; discount?: Money; min_price: Money }[]
  vipCards: { id: number; pic_url: string; name: string }[]
  /** How it is used, in words. */
  title?: string
  content?: string
}

/** A picture of the cube; place and size are half an rpx each. */
export interface VipCubePicture {
  x: number
  y: number
  w: number
  h: number
  pic: string
  url: string
  open_type: string
  id?: string
}

export type VipSection = 'member' | 'right' | 'gift' | 'rubik'

/** How the card's pages look. */
export interface VipForm {
  card_bg: string
  head_card: string
  card_color: string
  vip_bg: string
  vip_color: string
  vip_icon_list: { img: string; name: string }[][]
  right_list: { img: string; big: string; big_color: string; small: string; small_color: string }[]
  integral_icon: string
  balance_icon: string
  coupon_icon: string
  card_icon: string
  rubik?: { height: number; list: VipCubePicture[] }
  sort: VipSection[]
  bottom_style_1: string
  bottom_style_2: string
  bottom_btn_style_1: string
  bottom_btn_style_2: string
}

export interface VipCardSetting {
  name: string
  is_agreement: Flag
  agreement_title: string
  agreement_content?: string
  is_order_form: Flag
  order_form?: FormField[]
  form: VipForm
}

/** What the card gives. */
export interface VipRights {
  /** 0 is free. */
  discount: Money
  /** False: it gives no discount. */
  is_discount?: boolean
  is_free_delivery: Flag
}

/** Somebody's membership. */
export interface VipMember {
  order: { detail_name: string; expire: number; created_at: string }[]
  image_discount: Money
  image_is_free_delivery: Flag
  /** Days left, below 0 once it is over. */
  expire: number
}

export interface VipCardHome {
  list: VipCardSetting
  card: VipRights & { detail: VipSubCard[] }
  user?: VipMember
  /** From when to when the membership is good. */
  start_time?: string
  end_time?: string
}

/** What the discount applies to. */
export interface VipTargets {
  all: boolean
  cats: { label: string; value: number }[]
  goods: GoodsListItem[]
}

/** One duration as it is bought. */
export interface VipPurchase {
  list: VipCardSetting
  card: Pick<VipSubCard, 'name' | 'expire_day' | 'send_integral_num' | 'send_balance'> & {
    /** As it was on the screen it travels back with the order, so that nobody pays another one. */
    price?: Money
    main?: VipRights
    type_info?: { all: boolean; ignore_goods: number[]; ignore_cats: number[]; cats: number[]; goods: number[] }
    coupons: { id: number; name: string; send_num: number }[]
    cards: { id: number; name: string; send_num: number }[]
  }
  /** Until when the buyer is a member already; "" or 0 for nobody who is. */
  end_time: string | 0
}
