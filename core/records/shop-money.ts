import type { CashSetting } from './cash'
import type { Money } from './goods'
import type { Flag } from './order'

/** What a shop has earned. Some back ends leave out sums of nothing. */
export interface ShopMoney {
  mch_id?: number
  /** What can be withdrawn. */
  account_money?: Money
  not_close_money?: Money
  close_money?: Money
  /** What the mall keeps for its service, in words. */
  fee_text?: string
}

/** An order whose money has come to the shop, or is about to. */
export interface SettledOrder {
  id?: number
  order_status_text: string
  total_pay_price: Money
  order_no: string
  goods_name: string
}

export interface ShopWithdrawal {
  id?: number
  /** 0 waits for review, 1 agreed, others refused. */
  status: number
  /** Of one that was agreed: "0" not paid yet, "1" paid, "2" not paid out. */
  transfer_status: string
  created_at: string
  money: Money
}

/** A merchant's account under the names that the shops' routes use. */
export interface ShopAccount {
  account?: string
  nickname?: string
  bank_name?: string
  qrcode?: string
}

export interface ShopCashSetting extends Omit<CashSetting, 'pay_type' | 'last_cash_list' | 'template_message_withdraw'> {
  cash_type: string[]
  last_cash_list?: Partial<Record<'wechat' | 'alipay' | 'bank', { use_qrcode?: Flag | string; type_data?: ShopAccount }>>
}

export interface ShopCashRequest {
  mch_id: number | string
  money: string
  type: string
  type_data: Required<ShopAccount> & { cash_money: string }
  use_qrcode: Flag
  token?: string
}

/** A month of a shop's sales. */
export interface ShopMonth {
  monthly_order_pay_price_average?: Money
  monthly_order_pay_price_count?: Money
  contrast_prev_monthly?: string
  list: { name: string; value?: number }[]
}

export interface ShopYear {
  /** The year, as the page names it under the months. */
  year: string
  month_list: { month: string; name_en: string; name_cn: string }[]
}
