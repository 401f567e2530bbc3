import type { Money } from './goods'

/** A rate ("折"), or an amount off. */
export const CouponType = { rate: 1, amount: 2 } as const

/** What a coupon can be spent on: goods of some categories, certain goods, all goods, paying at the counter, gift cards. */
export const CouponFor = { categories: 1, goods: 2, mall: 3, counter: 4, giftCards: 5 } as const

/** A coupon is good for some days from its receipt, or from one date to another. */
export const CouponTerm = { days: 1, dates: 2 } as const

/** How a coupon stands for the viewer. One that was `given` was claimed by a friend. */
export const CouponStatus = { offered: 0, usable: 1, used: 2, expired: 3, given: 4 } as const

/** A coupon that the mall offers. Its codes may arrive as text: compare by value. */
export interface Coupon {
  id: number
  name: string
  /** `CouponType` */
  type: number | string
  /** Of a rate, such as 8.5. */
  discount?: Money
  /** Of an amount off. */
  sub_price?: Money
  /** The order amount from which it applies; 0 for none. */
  min_price?: Money
  /** The most that a rate takes off; nothing or 0 for no cap. */
  discount_limit?: Money
  /** `CouponFor` */
  appoint_type: number | string
  cat?: { id: number; name: string }[]
  goods?: { id: number; name: string }[]
  /** `CouponTerm` */
  expire_type: number
  expire_day?: number
  begin_time?: string
  end_time?: string
  /** 1: this shopper has taken it. */
  is_receive?: number
  /** `CouponStatus` */
  status?: number | string
  /** Free notes on its use. */
  rule?: string
  /** The id of the coupon in the viewer's hands, where it is not the coupon's own; missing for coupons that the mall offers. */
  user_coupon_id?: number
  /** Who has taken it from the viewer. */
  receive_user_name?: string
  /**
   * For a link that gives the coupon away, or recommends one that the mall offers. Without it the link carries the
   * coupon's id, which anybody can guess: send a token for each that somebody holds, and give none away for an id alone.
   */
  token?: string
}

/** A coupon in a list that offers it. */
export type OfferedCoupon = Coupon & Required<Pick<Coupon, 'is_receive'>>
/** A coupon on a page of its own. */
export type OpenCoupon = Coupon & Required<Pick<Coupon, 'status'>>

/** By which id the holder of a coupon opens it and gives it away. */
export const heldCouponId = ({ user_coupon_id, id }: Pick<Coupon, 'id' | 'user_coupon_id'>) => user_coupon_id || id

/** The pictures of the buttons under a gift: to pass it on, to use it, to take it. */
export interface GiftButtons {
  img_share?: string
  img_use?: string
  img_receive?: string
}

/** A coupon as the friend sees it who got a link to it. Only once it is the friend's own, it is usable. */
export interface GivenCoupon extends OpenCoupon, GiftButtons {
  /** Who sends it. */
  avatar: string
  nickname: string
  /** The scope in one line. */
  appoint_type_text: string
}
