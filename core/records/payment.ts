import type { Money } from './goods'

export interface PayMethod {
  /** "balance" asks for the payment password, "online_pay" leads to an outside page, "huodao" is paid on delivery. */
  key: 'online_pay' | 'balance' | 'huodao' | (string & {})
  name: string
  /** A second line; "账户余额不足" marks a balance that is too low. */
  desc?: string
  icon: string
  checked: boolean
  /** Of the balance: 0 when no payment password is set yet. */
  is_pay_password?: number
}

/** With these WeChat opens its own payment, for one attempt. */
export interface WechatPayment {
  timestamp: number | string
  nonceStr: string
  /** What WeChat calls "package". */
  packAge: string
  signType: string
  paySign: string
}

/** How far a payment has got. */
export interface PayState {
  /** 1: paid already. */
  is_pay: number
  /** 1: what it was for was cancelled, and nothing was paid; it can't be made any more. */
  is_cancelled?: number
}

/** What the pay-type sheet shows. */
export interface PaySheet {
  /** Yuan. */
  amount: Money
  list: PayMethod[]
}

/** One try to pay. Opening another makes this one void, so that a call which got lost can't pay later. */
export interface PayAttempt extends PaySheet, PayState {
  trade_no: string
}
