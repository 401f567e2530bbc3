/** Whoever is signed in. */
export interface UserInfo {
  nickname: string
  avatar: string
  mobile: string
  platform: string
  cart_nums: number
  /** What somebody is in the mall; nothing for those who are no more than shoppers. */
  identity?: {
    /** 1: may open the owner's back office. */
    is_admin?: number
    /** The member level, 0 for none, with its name and picture. */
    member_level?: number
    level_name?: string
    member_pic_url?: string
    /** Who has invited them, for distributors. */
    parent_name?: string
  }
  /** `user_id` tells people apart. */
  options: { user_id: number; avatar?: string }
  integral: number | string
  balance: number | string
  coupon: number | string
  card: number | string
  favorite?: number | string
  footprint?: number | string
  /** Present once after a registration, with what was granted for it. */
  register?: { coupon_list?: GrantItem[] }
  /** What checking in brings today, and for how many days in a row the shopper has. */
  check_in?: { todayAward: string; continue: number }
  wechat_logo?: string
  wechat_name?: string
  qrcode?: string
  unionid?: string
  /** In WeChat: the pages that invite to follow the official account, such as "index"; and 0 for who does not follow it. */
  other_config?: string | string[]
  subscribe?: number
  is_vip_card_user?: number
  /** 0: has never set a password to sign in with. */
  is_password?: number
  /** 1: has set a password for payments from the balance. */
  is_pay_password?: number
  /** 1: may pay at the counter with a code on the phone. */
  is_show_pay_code?: number
  /** Orders that wait for payment, for sending, for receipt, done ones that want a review, and those in after-sale. */
  order_nums?: number[]
}

/** A movement of somebody's points. */
export interface IntegralRecord {
  id?: number
  desc: string
  /** With its sign: "+35", "-120". */
  integral: string
  created_at: string
}

/** What a shopper can be granted. */
export const Grant = { packet: 1, points: 2, card: 3, coupon: 4 } as const

/** One thing that the shopper was granted: on registration, on receipt, for inviting friends. */
export interface GrantItem {
  id?: number
  /** `Grant` */
  share_type: number
  /** Of a coupon, `CouponType`. */
  type?: number
  sub_price?: number | string
  discount?: string
  name: string
  content: string
  discount_limit?: number | string
  pic_url?: string
  page_url?: string
  /** How often the shopper can still take the coupon; only in the first item of a "receive" pop-up. */
  rest?: number
}

export interface CouponModal {
  type: 'register' | 'receive' | 'invite' | ''
  list: GrantItem[]
}
