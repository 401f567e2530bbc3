import type { CheckoutReceipt, UserCoupon } from '@/core/records/checkout'
import type { CounterBill, CounterPayment, PayCode } from '@/core/records/counter'
import type { Money } from '@/core/records/goods'
import { post, record, route } from './route'

/** A payment by the shop's code. What the code itself asks for counts before `price`. */
interface Paying {
  id?: string
  price: string
  user_coupon_id: number
}

/** The shop shows a code, and the customer pays. */
export const scan_code_pay = {
  /** The shop's code, for one amount or for any. */
  code: record<{ price?: string }, { pic_url: string }>('scan-code-pay/code'),
  /** What a code asks for; without a price the customer says how much. */
  index: route<{ id?: string }, { price?: Money }>('scan-code-pay/index'),
  preview: record<Paying, CounterBill>('scan-code-pay/preview'),
  /** The customer's coupons that a payment of this amount can take. */
  coupon_list: route<{ price: string }, { list: UserCoupon[] }>('scan-code-pay/coupon-list'),
  /** Makes the payment, once for each token. `total_price` is what the customer has seen. */
  submit: post<Paying & { total_price: Money; token: string }, CheckoutReceipt>('scan-code-pay/submit'),
}

/** The customer shows a code, and the counter takes the money. */
export const teller = {
  /** A fresh code. With an `id` it takes the place of the last one. */
  pay_code: post<{ id?: number }, PayCode>('teller/pay-code'),
  /** The payment that the counter has taken by the codes of an `id`; "" for none yet. */
  taken: route<{ id: number }, { payment_id: number | string }>('teller/taken'),
  /** A payment at the counter, whoever has shown the code. */
  detail: record<{ payment_id: number | string }, CounterPayment>('teller/detail'),
}
