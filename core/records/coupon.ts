import type { Money } from './goods'

/** A rate ("折"), or an amount off. */
export const CouponType = { rate: 1, amount: 2 } as const

/** A coupon that the mall offers. Its `type` may arrive as text: compare by value. */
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
  /** 1 categories, 2 goods, 3 the whole mall, 4 face-to-face payment, 5 gift cards. */
  appoint_type: number | string
  cat?: { id: number; name: string }[]
  goods?: { id: number; name: string }[]
  /** 1: `expire_day` days from receipt, 2: from `begin_time` to `end_time`. */
  expire_type: number
  expire_day?: number
  begin_time?: string
  end_time?: string
  /** 1: this shopper has taken it. */
  is_receive?: number
  /** For the viewer: 0 offered, 1 usable, 2 used, 3 expired, 4 claimed: it went to a friend. */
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

/** A coupon as the friend sees it who got a link to it. Only once it is the friend's own, its `status` is 1. */
export interface GivenCoupon extends OpenCoupon, GiftButtons {
  /** Who sends it. */
  avatar: string
  nickname: string
  /** The scope in one line. */
  appoint_type_text: string
}
