import type { Goods, Money, SkuRow } from './goods'
import type { Flag, PayType } from './order'

/** So many pieces sold bring everybody this discount, in tenths of the price ("9" is nine tenths). */
export interface LadderRule {
  num: number
  discount: Money
}

/** When a pre-sale takes deposits, and for how many days after that the rest can be paid. */
export interface AdvanceTimes {
  start_prepayment_at?: string
  /** The deadline for deposits; the rest is paid from then on. Without it nothing is counted down. */
  end_prepayment_at?: string
  /** -1: the rest has no deadline. */
  pay_limit?: number
}

/** The terms of a pre-sale: a deposit now, which counts for more when the rest is paid. */
export interface AdvanceSetting extends AdvanceTimes {
  /** These two count for all variants that have none of their own. */
  deposit?: Money
  swell_deposit?: Money
  /** The smallest number first. */
  ladder_rules?: LadderRule[]
}

/** A variant with its deposit and what that counts for. */
export interface AdvanceRow extends SkuRow {
  deposit?: Money
  swell_deposit?: Money
}

/** Goods that are sold before they can be had. */
export interface AdvanceGoods extends Goods {
  attr: AdvanceRow[]
  advanceGoods: AdvanceSetting
  group_min_member_price?: Money
  group_max_member_price?: Money
}

/** A pre-sale order's deposit is to be paid, or was; its rest is to be paid; nothing is left to do; its rest was not paid in time. */
export const AdvanceStep = { unpaid: 1, booked: 2, due: 3, done: 4, lapsed: 9 } as const
export type AdvanceStep = (typeof AdvanceStep)[keyof typeof AdvanceStep]

/** A pre-sale order. Once its rest is to be paid, it leads to a common order. */
export interface AdvanceOrder extends AdvanceTimes {
  /** By which its deposit and its rest are paid. */
  id: number
  advance_no: string
  status_num: AdvanceStep
  /** Without their `id`, here or in the variant, the order does not lead to them. Both are missing once they are deleted. */
  goods?: { id?: number; mch_id?: number; goodsWarehouse?: { cover_pic: string; name: string } }
  goodsAttr?: Partial<SkuRow>
  /** The variant in words. */
  attr_name: string
  goods_num: number
  /** These three are for all pieces. */
  deposit: Money
  swell_deposit: Money
  tail_money: Money
  is_pay: Flag
  /** The order for the rest; 0 while there is none. */
  order_id: number
  pay_type: PayType
}
