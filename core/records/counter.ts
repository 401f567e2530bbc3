import type { UserCoupon } from './checkout'
import type { Money } from './goods'

/** What somebody is about to pay at the counter. */
export interface CounterBill {
  /** Before anything is taken off. */
  price: Money
  member_discount_price: Money
  coupon_discount_price: Money
  /** The coupon that counts, and how many could. */
  coupon: UserCoupon | undefined
  coupon_count: number
  total_price: Money
}

/** The code that a customer shows at the counter. It pays only for a short while, and stands in no address. */
export interface PayCode {
  /** The phone uses this number to ask whether the counter has taken the money. A fresh code keeps it. */
  id: number
  /** The picture itself. */
  pic_url: string
  /** For how long it pays. */
  seconds: number
  balance: Money
}

/** A payment that was made at the counter. */
export interface CounterPayment {
  amount: Money
  total_goods_original_price: Money
  member_discount_price: Money
  integral_deduction_price: Money
  coupon_discount_price: Money
  full_reduce_price: Money
  vip_card_discount: Money
  /** In words. */
  pay_type: string
  created_at: string
  order_no: string
}
