import type { CashAccount } from './cash'
import type { Money } from './goods'

/** Whose earnings are paid out. */
export type PayoutKind = 'share' | 'bonus' | 'region' | 'stock' | 'mch'

/** A withdrawal that waits for the owner. */
export interface CashApplication {
  id: number
  user: { avatar: string; nickname: string }
  /** Applications without it tell only `money`. */
  cash?: { price: Money; service_charge: Money; actual_price: Money } | null
  money?: Money
  /** "0" waits for a decision, "1" for its money. */
  status: string
  /** How it is paid, in words. */
  pay_type: string
  /** `qrcode` is only there where the application was made with a code. */
  extra?: CashAccount | null
}
