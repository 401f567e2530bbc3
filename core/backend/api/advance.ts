import type { AdvanceGoods, AdvanceOrder } from '@/core/records/advance'
import type { CheckoutReceipt } from '@/core/records/checkout'
import type { ListPage } from '@/core/records/list'
import type { PosterChoice, PosterSetup } from '@/core/records/poster'
import type { DrawnPoster } from './poster'
import { post, record, route } from './route'

type Id = number | string

/** Pre-sale: a deposit now, the rest later. */
export const advance = {
  detail: record<{ id: Id }, { goods: AdvanceGoods }>('advance/detail'),
  poster_config: record<{ goods_id?: Id }, PosterSetup>('advance/poster-config'),
  poster_generate: record<{ goods_id?: Id } & PosterChoice, DrawnPoster>('advance/poster-generate'),
  /** Orders goods against a deposit. The same choice again finds the order whose deposit is still unpaid. */
  deposit: post<{ goods_id: Id; goods_attr_id: Id; num: number; token?: string }, { pay_id: number }>('advance/deposit'),
  /** Makes the payment for an order whose deposit was left unpaid. */
  deposit_pay: post<{ id: Id }, { pay_id: number }>('advance/deposit-pay'),
  /** `status` is an `AdvanceStep`, or 0 for all. */
  order_list: route<{ status: number; keyword?: string; page: number }, ListPage<AdvanceOrder>>('advance/order-list'),
  /** The checkout of what the deposit leaves to pay; it makes an ordinary order. */
  order_preview: post('advance/order-preview'),
  order_submit: post<unknown, CheckoutReceipt>('advance/order-submit'),
}
