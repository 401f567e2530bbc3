import type { PayAttempt, PayState } from '@/core/records/payment'
import { route } from './route'

export const payment = {
  /** Begins an attempt to pay; earlier ones are void from then on. */
  open: route<{ id: number }, PayAttempt>('payment/open'),
  /** What has become of it; attempts under way stay as they are. */
  status: route<{ id: number }, PayState>('payment/status'),
  /** Pays, or answers the address of the outside page where the shopper pays. */
  pay: route<
    { id: number; trade_no: string; pay_type: string; pay_password?: string },
    { is_pay: number; url?: string }
  >('payment/pay'),
  /**
   * Sets the password for payments from the balance: six digits. Whoever has one proves it with `old_pay_password`; by
   * its `token` a change that was made already is known when it arrives again.
   */
  password: route<{ old_pay_password?: string; pay_password: string; verify_pay_password: string; token?: string }>('payment/password'),
}
