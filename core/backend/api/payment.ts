import type { PayAttempt, PayState, WechatPayment } from '@/core/records/payment'
import { post, route } from './route'

export const payment = {
  /**
   * Begins an attempt to pay; earlier ones are void from then on. Where one of them was handed to another till, such as
   * WeChat's, that is asked first and its order closed: `is_pay` 0 promises that none can be paid any more. Where that is
   * not known, the back end refuses.
   */
  open: post<{ id: number }, PayAttempt>('payment/open'),
  /** Whether a payment was made. Unlike `open`, this ends no attempt that is under way. */
  status: route<{ id: number }, PayState>('payment/status'),
  /**
   * Pays, or answers where the shopper pays: the address of an outside page or, in WeChat mode, WeChat's own values. An
   * outside page opens in a tab of its own, and `status` is asked from when the shopper is back from there until it tells of
   * the payment. From the balance, those who have set no payment password pay without one.
   */
  pay: post<
    { id: number; trade_no: string; pay_type: string; pay_password?: string },
    { is_pay: number; url?: string; wechat?: WechatPayment }
  >('payment/pay'),
  /**
   * Sets the password for payments from the balance: six digits. Whoever has one proves it with `old_pay_password`; by
   * its `token` a change that was made already is known when it arrives again.
   */
  password: post<{ old_pay_password?: string; pay_password: string; verify_pay_password: string; token?: string }>('payment/password'),
}
