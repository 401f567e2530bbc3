import type { Money } from './goods'
import type { Flag } from './order'

/** How a withdrawal is paid, as the picker names it. */
export type CashKey = 'auto' | 'wx' | 'alipay' | 'bank' | 'balance'

/** Where a withdrawal goes. With a payment code the account's own fields are empty. */
export interface CashAccount {
  name?: string
  mobile?: string
  bank_name?: string
  /** Address of the picture of a payment code. */
  qrcode?: string
}

/** What the mall allows for one kind of earnings, and what the visitor used last. */
export interface CashSetting {
  min_money?: Money
  /** Percent of the amount. */
  cash_service_charge?: Money
  /** Amounts between these two are free of charge. */
  free_cash_min?: Money
  free_cash_max?: Money
  /** The most that can be withdrawn in a day; -1 for no limit. */
  cash_max_day?: Money
  /** What can still be withdrawn today. */
  surplusCash?: Money
  /** The methods that are open, without which nothing can be withdrawn; WeChat stands as "wx" or "wechat". */
  pay_type?: string[]
  last_cash_list?: Partial<Record<'wechat' | 'alipay' | 'bank', { use_qrcode?: Flag | string; extra?: CashAccount }>>
  template_message_withdraw?: string[]
}

/** An application as it is sent. */
export interface CashRequest extends CashAccount {
  price: string
  type: string
  use_qrcode: Flag
  /** The same for every try of one application, so that a try whose answer was lost is not a second one. */
  token?: string
}

export interface CashRecord {
  id: number
  pay_type: string
  status_text: string
  use_qrcode?: Flag
  extra?: CashAccount
  time: { created_at: string }
  /** Why it was refused. */
  content?: { reject_content: string }
  cash: { price: Money; service_charge: Money; actual_price?: Money }
}

/** The applications of one day. A day that goes over the end of a page goes on in the next one. */
export interface CashDay {
  id: number | string
  date: string
  list: CashRecord[]
}
