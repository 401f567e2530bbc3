import { route } from './route'

/** Reservations. */
export const book = {
  order_preview: route('book/order-preview'),
  order_submit: route('book/order-submit'),
}
