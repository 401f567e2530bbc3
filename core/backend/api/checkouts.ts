import type { CheckoutForm, CheckoutMch, CheckoutPreview, CheckoutReceipt } from '@/core/records/checkout'
import { book } from './book'
import { diy } from './diy'
import { exchange } from './exchange'
import { fission } from './fission'
import { order } from './order'
import type { Route } from './route'

export interface CheckoutSubmit {
  form_data: CheckoutForm
  /** The same for each try to submit the same order, so that it is placed once. */
  token: string
  /** What the shopper saw; another price is told before anything is bought. */
  total_price: string
}

export interface CheckoutKind {
  preview: Route<{ form_data: CheckoutForm }, CheckoutPreview>
  submit: Route<CheckoutSubmit, CheckoutReceipt>
  /** What its shops carry besides their goods. */
  keys: (keyof CheckoutMch)[]
}

const kind = (preview: Route, submit: Route, ...keys: CheckoutKind['keys']) => ({ preview, submit, keys }) as CheckoutKind

/** Every way to buy: its own routes in one pair. An activity that sells through the checkout adds itself here. */
export const checkoutKinds = {
  plain: kind(order.preview, order.submit),
  form: kind(order.form_order_preview, order.form_order_submit, 'date', 'stock'),
  booking: kind(book.order_preview, book.order_submit, 'date', 'stock'),
  exchange: kind(exchange.exchange_preview, exchange.exchange_submit, 'code', 'token'),
  diy: kind(diy.order_preview, diy.order_submit, 'form_list_id', 'page_id'),
  fission: kind(fission.order_preview, fission.order_submit, 'reward_log_id'),
}

/** The pair that a hand-off names; the plain one when it names none, and nothing when it names no known pair. */
export const checkoutKindOf = ({ preview_url, submit_url }: { preview_url?: string; submit_url?: string }): CheckoutKind | undefined =>
  preview_url || submit_url
    ? Object.values(checkoutKinds).find(({ preview, submit }) => preview === preview_url && submit === submit_url)
    : checkoutKinds.plain
