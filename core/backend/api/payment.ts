import type { PayAttempt } from '@/core/records/payment'
import { route } from './route'

export const payment = {
  /** Begins an attempt to pay; earlier ones are void from then on. */
  open: route<{ id: number }, PayAttempt>('payment/open'),
  /** Whether it is paid; attempts under way stay as they are. */
  status: route<{ id: number }, { is_pay: number }>('payment/status'),
  /** Pays, or answers the address of the outside page where the shopper pays. */
  pay: route<
    { id: number; trade_no: string; pay_type: string; pay_password?: string },
    { is_pay: number; url?: string }
  >('payment/pay'),
  /** Sets the first password for payments from the balance: six digits. */
  password: route<{ pay_password: string; verify_pay_password: string }>('payment/password'),
}
