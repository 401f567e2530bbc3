import type { CheckoutForm, CheckoutMch, CheckoutPreview, CheckoutReceipt, CheckoutSubmit } from '@/core/records/checkout'
import { advance } from './advance'
import { bargain } from './bargain'
import { book } from './book'
import { composition } from './composition'
import { community } from './community'
import { diy } from './diy'
import { exchange } from './exchange'
import { fission } from './fission'
import { gift } from './gift'
import { pond, scratch } from './games'
import { integral_mall } from './integral-mall'
import { lottery } from './lottery'
import { order } from './order'
import { pt } from './pintuan'
import { pick } from './pick'
import type { Route } from './route'
import { wholesale } from './wholesale'
import { weekly_buy } from './weekly-buy'

/** A way to buy. What is left out is as in a plain purchase. */
export interface CheckoutKind {
  preview: Route<{ form_data: CheckoutForm }, CheckoutPreview, 'post'>
  submit: Route<CheckoutSubmit, CheckoutReceipt, 'post'>
  /** The fields of a shop's part that this way to buy needs besides the goods. */
  keys?: (keyof CheckoutMch)[]
  /** The goods were earned before, so the checkout shows no price and takes no coupon. */
  hidesPrices?: boolean
  /** Nothing is sent, so nobody is asked where to. */
  isWithoutDelivery?: boolean
  /** It is picked up, unless the preview names another way; nobody is asked for an address before that. */
  isPickedUp?: boolean
  /** Whoever tells the buyer's number gets the goods. Some back ends read it in the shop's part of the form alone. */
  isHandedByNumber?: boolean
  /** The page that lists its orders, when it is not the mall's own order list. */
  orders?: string
}

const kind = (preview: Route, submit: Route, more: Omit<CheckoutKind, 'preview' | 'submit'> = {}) => ({ preview, submit, ...more }) as CheckoutKind

/** Goods that somebody has won. */
const won = (by: { order_preview: Route; order_submit: Route }) =>
  kind(by.order_preview, by.order_submit, { keys: ['reward_log_id'], hidesPrices: true })

/** Every way to buy, by its sign. An activity that sells through the checkout adds itself here. */
export const checkoutKinds = {
  plain: kind(order.preview, order.submit),
  form: kind(order.form_order_preview, order.form_order_submit, { keys: ['date', 'stock', 'form_id'] }),
  booking: kind(book.order_preview, book.order_submit, { keys: ['date', 'stock'], isPickedUp: true }),
  advance: kind(advance.order_preview, advance.order_submit, { keys: ['advance_id'] }),
  bargain: kind(bargain.order_preview, bargain.order_submit, { keys: ['bargain_id'] }),
  pintuan: kind(pt.order_preview, pt.order_submit, { keys: ['group_id', 'pintuan_id'] }),
  wholesale: kind(wholesale.order_preview, wholesale.order_submit),
  composition: kind(composition.order_preview, composition.order_submit, { keys: ['composition_id'] }),
  pick: kind(pick.order_preview, pick.order_submit, { keys: ['pick_activity_id'] }),
  weekly_buy: kind(weekly_buy.order_preview, weekly_buy.order_submit, { keys: ['group_id', 'week_key'] }),
  community: kind(community.order_preview, community.order_submit, {
    keys: ['activity_id', 'middleman_id'],
    orders: '/plugins/community/order/order?is_user=1',
    isPickedUp: true,
    isHandedByNumber: true,
  }),
  exchange: kind(exchange.exchange_preview, exchange.exchange_submit, { keys: ['code', 'token'], hidesPrices: true }),
  diy: kind(diy.order_preview, diy.order_submit, { keys: ['form_list_id', 'page_id', 'form_id'], isWithoutDelivery: true }),
  gift: kind(gift.order_preview, gift.order_submit, { keys: ['gift'], isWithoutDelivery: true }),
  gift_convert: kind(gift.convert_preview, gift.convert_submit, { keys: ['gift_user_order_id'], hidesPrices: true }),
  integral_mall: kind(integral_mall.order_preview, integral_mall.order_submit),
  fission: won(fission),
  pond: won(pond),
  scratch: won(scratch),
  lottery: won(lottery),
}

export type CheckoutSign = keyof typeof checkoutKinds

/** The way to buy whose pair of routes the checkout was opened with; "plain" without any, and nothing for an unknown pair. */
export const checkoutSignOf = ({ preview_url, submit_url }: { preview_url?: string; submit_url?: string }): CheckoutSign | undefined =>
  preview_url || submit_url
    ? (Object.keys(checkoutKinds) as CheckoutSign[]).find((sign) => {
        const { preview, submit } = checkoutKinds[sign]
        return preview === preview_url && submit === submit_url
      })
    : 'plain'
