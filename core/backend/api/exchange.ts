import { route } from './route'

/** Goods that are had for a redemption code. */
export const exchange = {
  exchange_preview: route('exchange/exchange-preview'),
  exchange_submit: route('exchange/exchange-submit'),
}
