import type { WholesaleGoods } from '@/core/records/wholesale'
import { post, record } from './route'

/** Wholesale. */
export const wholesale = {
  detail: record<{ id: number | string }, { goods: WholesaleGoods }>('wholesale/detail'),
  /** Puts several variants into the cart at once, all or none; `attr` is the JSON text of `WholesaleRow`s. Once for each token. */
  cart: post<{ attr: string; token?: string }>('wholesale/cart'),
  order_preview: post('wholesale/order-preview'),
  order_submit: post('wholesale/order-submit'),
}
