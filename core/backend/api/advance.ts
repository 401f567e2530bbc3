import type { AdvanceGoods, AdvanceOrder } from '@/core/records/advance'
import type { CheckoutReceipt } from '@/core/records/checkout'
import type { ListPage } from '@/core/records/list'
import type { PosterChoice, PosterSetup } from '@/core/records/poster'
import type { DrawnPoster } from './poster'
import { post, route } from './route'

type Id = number | string

/** Pre-sale: a deposit now, the rest later. */
export const advance = {
  detail: route<{ id: Id }, { goods: AdvanceGoods }>('advance/detail'),
  poster_config: route<{ goods_id?: Id }, PosterSetup>('advance/poster-config'),
  poster_generate: route<{ goods_id?: Id } & PosterChoice, DrawnPoster>('advance/poster-generate'),
  /** Orders against a deposit. The same choice again finds the order that still waits for it. */
  deposit: post<{ goods_id: Id; goods_attr_id: Id; num: number }, { pay_id: number }>('advance/deposit'),
  /** Lets the deposit of an order be paid that was left. */
  deposit_pay: post<{ id: Id }, { pay_id: number }>('advance/deposit-pay'),
  /** `status` is a step, 0 stands for all. */
  order_list: route<{ status: number; keyword?: string; page: number }, ListPage<AdvanceOrder>>('advance/order-list'),
  /** The checkout of the rest, which makes a common order. */
  order_preview: post('advance/order-preview'),
  order_submit: post<unknown, CheckoutReceipt>('advance/order-submit'),
}
