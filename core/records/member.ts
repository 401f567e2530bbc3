import type { Money } from './goods'

/** Something that a level brings. */
export interface GradeRight {
  id: number
  pic_url: string
  title: string
  /** Rich text. */
  content: string
}

/** A membership level. Level 0 is the ordinary shopper, who has none. */
export interface MemberGrade {
  id: number
  level: number
  name: string
  pic_url: string
  /** The card's own picture; `pic_url` stands in for it. */
  bg_pic_url?: string
  /** In tenths of the price: 9.5 is "9.5折". */
  discount: Money
  /** What somebody must have spent to reach it; counts while `auto_update` is not 0. */
  money: Money
  auto_update: number
  /** What it costs; counts while `is_purchase` is not 0. */
  price: Money
  is_purchase: number
  rules: string
  rights: GradeRight[]
}

export interface MemberCoupon {
  id: number
  /** 2 an amount off, others a rate. */
  type: number | string
  sub_price?: Money
  discount?: Money
  min_price: Money
  /** "0" while the shopper has not taken it. */
  user_count: number | string
}

export interface MemberGoods {
  id: number
  cover_pic: string
  name: string
  price: Money
  original_price: Money
  page_url?: string
}

/** What the member centre shows. */
export interface MemberCenter {
  list: { consumption_money: Money; mall_member?: number | string | boolean; member_bg_pic_url: string }
  /** The shopper's level; null at level 0. */
  detail: MemberGrade | undefined
  level: number | string
  member_pic_url: string
  nextMember: MemberGrade | undefined
  /** The levels above. */
  nextList: MemberGrade[]
  recharge: number | string
  balance: Money
  coupon: MemberCoupon[]
  goods: MemberGoods[]
}
