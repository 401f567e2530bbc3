import type { Coupon } from './coupon'
import type { Money } from './goods'
import type { JumpLink } from './link'
import type { MemberGrade } from './member'

interface Picture {
  url: string
}

/** How the mall has set up the page of the balance. */
export interface BalanceSetting extends Pick<JumpLink, 'open_type' | 'params'> {
  /** The picture behind the head of the page. */
  bj_pic_url?: Picture
  /** The icon that leads to the explanation. */
  re_pic_url?: Picture
  /** The text of the recharge button. */
  re_name?: string
  /** 1: shoppers may set a payment password there. */
  is_pay_password?: number
  /** An advert below the head, and where it leads. */
  ad_pic_url?: Picture
  page_url?: string
}

export interface BalanceLog {
  /** Opens the transaction's page, which tells more; without it that page shows this line. */
  id?: number
  desc: string
  created_at: string
  /** 1 came in, others went out. */
  type: number | string
  /** Without a sign. */
  money: Money
}

/** A card voucher that comes with a package. */
export interface PackageCard extends Pick<Coupon, 'expire_type' | 'expire_day' | 'begin_time' | 'end_time'> {
  pic_url: string
  name: string
  /** How often it can be used. */
  number: number | string
  description: string
}

/** A coupon that comes with a package; `content` says where it can be used. */
export type PackageCoupon = Omit<Coupon, 'id' | 'appoint_type' | 'cat' | 'goods'> & { content: string }

/** An amount that the mall recommends, and what it adds to it. */
export interface RechargePackage {
  /** Names the package to the back end; without it, what it costs does. */
  id?: number
  pay_price: Money
  /**
   * Which rewards it carries, as bits: 1 balance, 2 points, 4 member level, 8 coupons, 16 card vouchers, 32 lottery
   * chances. Each comes with its field, in the same order.
   */
  send_type: number
  send_price?: Money
  send_integral?: number | string
  member?: Pick<MemberGrade, 'name' | 'rights'>
  coupons?: PackageCoupon[]
  cards?: PackageCard[]
  lottery_limit?: number | string
}

/** What the page of recharging shows. */
export interface RechargeData {
  /** `type` 1: any amount can be typed. */
  setting?: { type?: number | string }
  customPage?: {
    balance_title?: string
    recharge_amount_title?: string
    recharge_explanation_title?: string
    recharge_btn_title?: string
    recharge_btn_radius?: number | string
    recharge_btn_color?: string
    recharge_btn_background?: string
  }
  c_customPage?: { is_lottery_open: number | string; lottery_type: string; lottery_icon_url: string }
  balance: Money
  list?: RechargePackage[]
}
