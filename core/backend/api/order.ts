import type {
  CheckoutEntry, CheckoutForm, CheckoutPreview, CheckoutReceipt, CheckoutSubmit, CityRange, PayResult, UserCoupon,
} from '@/core/records/checkout'
import type { FormRecord } from '@/core/records/form'
import type { PluginSign } from '@/core/records/goods'
import type { ListPage } from '@/core/records/list'
import type { CityDelivery, ClerkOrder, ExpressTrace, Order, OrderParcel, OrderReview } from '@/core/records/order'
import { post, record, route, type Changed, type Seen } from './route'

type One = { id: number | string }

/** What was searched for; dates such as "2026-01-31", both days included. */
export interface OrderSearch {
  keyword?: string
  start?: string
  end?: string
}

export interface CouponQuery {
  form_data?: CheckoutEntry
  is_cant_use_list: 0 | 1
  sign?: string
}

export const order = {
  /** The mall's own checkout. */
  preview: post<{ form_data: CheckoutForm }, CheckoutPreview>('order/preview'),
  submit: post<CheckoutSubmit, CheckoutReceipt>('order/submit'),
  /** The checkout of goods that are sold with a form or booked for some days. */
  form_order_preview: post('order/form-order-preview'),
  form_order_submit: post('order/form-order-submit'),
  /** Stores the answers of a goods form. `form_id` names them to the checkout, where the back end does not find them by itself. */
  goods_form: post<{ goods_id: number | string; mch_id: number | string; form_data: FormRecord[]; token?: string }, Changed<{ form_id: number }>>(
    'order/goods-form',
  ),
  /** The shopper's coupons for one shop of the order form; `is_cant_use_list` 1 asks for those that do not fit. */
  usable_coupon_list: post<CouponQuery, { list: UserCoupon[] } | null>('order/usable-coupon-list'),
  /** Where the mall's own riders deliver. */
  city_range: route<unknown, CityRange>('order/city-range'),
  pay_result: record<{ payment_order_union_id: number | string }, PayResult>('order/pay-result'),

  /** `status` 0 all, 1 to pay, 2 to be sent, 3 on the way, 4 received, 5 in after-sale; `sign` asks for one activity's orders. */
  list: route<OrderSearch & { status: number | string; page: number; sign?: PluginSign }, ListPage<Order>>('order/list'),
  detail: record<One, { detail: Order }>('order/detail'),
  /** `sign` tells whose number it is: community orders may be numbered apart from the mall's own. */
  pay_data: post<One & { sign?: 'community' }, CheckoutReceipt>('order/pay-data'),
  /** Cancels an unpaid order. This and the next two answer the order as it is then. */
  cancel: post<One, Changed<{ order: Order }>>('order/cancel'),
  /** Asks the shop to take back a paid order that was not sent yet. */
  apply_refund: post<One, Changed<{ order: Order }>>('order/apply-refund'),
  confirm: post<One, Changed<{ order: Order }>>('order/confirm'),
  /**
   * The code that a pick-up order is handed over for, as a picture and in digits. A periodic purchase is fetched issue by
   * issue: `week_number` here and at the counter, or the one that is due.
   */
  clerk_code: record<One & { week_number?: number | string }, { file_path: string; code: string }>('order/clerk-qr-code'),
  /** The order that a clerk has before them, by its id or by the code that the buyer shows; others get none, and `msg` tells why. */
  clerk_detail: route<(One & { week_number?: number | string }) | { code: string }, { detail: ClerkOrder | undefined; msg: string }>(
    'order/clerk-detail',
  ),
  /** The buyer has paid at the counter. This and the next answer the order as it is then; `token` tells a repeated call from a second one. */
  clerk_affirm_pay: post<One & Seen<ClerkOrder> & { token?: string }, Changed<{ detail: ClerkOrder }>>('order/clerk-affirm-pay'),
  /** `code` is what the buyer has shown; the number of an order alone gets nobody its goods. */
  clerk: post<One & { week_number?: number | string; code?: string; clerk_remark: string; token?: string }, Changed<{ detail: ClerkOrder }>>(
    'order/clerk',
  ),
  appraise: post<One & { comments: OrderReview[]; token?: string }, void>('order/appraise'),

  express_detail: route<One & { express: string; express_no: string; customer_name?: string }, ExpressTrace>('order/express-detail'),
  express_list: route<One, { list: OrderParcel[]; send_type: number }>('order/express-list'),
  city_map: record<{ express_id: number | string }, CityDelivery>('order/city-map'),
}
