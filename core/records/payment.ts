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

/** What the pay-type sheet shows. */
export interface PaySheet {
  /** Yuan. */
  amount: Money
  list: PayMethod[]
}

/** One try to pay. Opening another makes this one void, so that a call which got lost can't pay later. */
export interface PayAttempt extends PaySheet {
  /** 1: paid already. */
  is_pay: number
  trade_no: string
}
