import { route } from './route'

export const order = {
  /** The checkout of goods that are sold with a form or booked for some days. */
  form_order_preview: route('order/form-order-preview'),
  form_order_submit: route('order/form-order-submit'),
}
