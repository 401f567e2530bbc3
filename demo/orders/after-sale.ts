import { toCents } from '@/core/base/money'
import { timeText } from '@/core/base/time'
import { needsParcel } from '@/core/forms/order-state'
import { ParcelBy, PayBy, type Flag, type OrderExpress, type OrderGoodsLine } from '@/core/records/order'
import { RefundStatus, RefundType, type Refund } from '@/core/records/refund'
import type { BookedOrder } from './orders'

type Kept =
  | 'id' | 'type' | 'status' | 'is_send' | 'is_confirm' | 'is_refund' | 'express' | 'express_no' | 'merchant_express' | 'merchant_express_no'
  | 'merchant_express_content' | 'merchant_remark' | 'refund_data' | 'refund_price' | 'reality_refund_price' | 'remark' | 'mobile' | 'pic_list'

/** An after-sale request in the shop's books. What it is about stands in its order. */
export interface AfterSale extends Pick<Refund, Kept> {
  line_id: number
  created_at: string
  /** Where the goods go, if the shop has named another place than usual. */
  returnTo?: Pick<Refund, 'refund_name' | 'refund_mobile' | 'refund_address'>
  /** Moments, 0 for not yet. */
  sent_at: number
  received_at: number
  /** When the shop took back its consent although the goods had left. The buyer can ask again from then on. */
  reopened_at?: number
  /** Points that went back with the money, or in its place. */
  points?: number
}

/**
 * Whether the mall gets an order's money. What is paid to a shop in cash, on delivery or at its counter, stays with the
 * shop: the mall passes on none of it, pays none of it back, and thanks nobody for it.
 */
export const reachesMall = ({ mch_id, pay_type }: Pick<BookedOrder, 'mch_id' | 'pay_type'>) =>
  !mch_id || pay_type === PayBy.online || pay_type === PayBy.balance

type State = Pick<AfterSale, 'type' | 'status' | 'is_send' | 'is_confirm' | 'is_refund' | 'reality_refund_price' | 'points' | 'reopened_at'>

/** What has gone back, and where to. */
const backText = ({ reality_refund_price: price, points }: State, inCash: boolean) =>
  [toCents(price) && `￥${price} ${inCash ? '由商家退还现金' : '已退回您的账户余额'}`, points && `${points}积分已退回`].filter(Boolean).join('，')

/** A request's state in words, and what happens next. */
export function afterSaleState(one: State, order: Pick<BookedOrder, 'send_type' | 'mch_id' | 'pay_type'>): { status_text: string; hint_text: string } {
  const inCash = !reachesMall(order)
  const say = (status_text: string, hint_text = '') => ({ status_text, hint_text })
  if (one.status === RefundStatus.withdrawn) return say('已撤销')
  if (one.status === RefundStatus.asked) return say('待商家处理', '商家会在 48 小时内处理')
  if (one.status === RefundStatus.refused) return say('商家已拒绝', one.reopened_at ? '商品已经寄出，您可以在 7 天内重新申请' : '如有疑问，请联系客服')
  if (one.is_refund) return say('已退款', backText(one, inCash))
  if (!one.is_send) return say('待寄回商品', '商家已同意，请在 7 天内寄回商品并填写快递单号')
  if (!one.is_confirm) return needsParcel(order) ? say('待商家收货', '商品寄到后，商家会尽快处理') : say('待门店收货', '请把商品交回门店')
  if (one.type === RefundType.exchange) return say('换货已发出', '新的商品正在路上')
  // Merchants' pages know by these words that money is due.
  return say('待退款', inCash ? '您付的是现金，由商家直接退给您' : '款项很快会退回您的账户余额')
}

export const isUnsettled = ({ status, type, is_confirm, is_refund }: AfterSale) =>
  status === RefundStatus.asked || (status === RefundStatus.agreed && !is_refund && !(type === RefundType.exchange && is_confirm))

type Asked = Pick<AfterSale, 'id' | 'line_id' | 'type'> & Partial<AfterSale>

/** A request as it is written down; what is not given has not happened yet. */
export const newRequest = (given: Asked): AfterSale => ({
  status: RefundStatus.asked,
  is_send: 0,
  is_confirm: 0,
  is_refund: 0,
  express: '',
  express_no: '',
  merchant_express: '',
  merchant_express_no: '',
  merchant_express_content: '',
  merchant_remark: '',
  refund_data: { goods_status: '', cause: '' },
  refund_price: '0.00',
  reality_refund_price: '0.00',
  remark: '',
  mobile: '',
  pic_list: [],
  created_at: timeText(),
  sent_at: 0,
  received_at: 0,
  ...given,
})

/** The latest request for a line; one that was withdrawn leaves no trace there. */
export const afterSaleOf = ({ after_sales }: BookedOrder, lineId: number): AfterSale | undefined =>
  after_sales.findLast((one) => one.line_id === lineId && one.status !== RefundStatus.withdrawn)

/** Parts of an amount in the proportions of some weights. They add up to it. */
export function divide(amount: number, weights: number[]): number[] {
  const whole = weights.reduce((sum, weight) => sum + weight, 0)
  let weight = 0
  let given = 0
  return weights.map((one) => {
    weight += one
    const part = whole ? Math.round((amount * weight) / whole) - given : 0
    given += part
    return part
  })
}

function valuesOf({ detail }: BookedOrder): number[] {
  const values = detail.map((line) => toCents(line.goods_info.total_price))
  // The owner may ask money for what had cost nothing.
  return values.some(Boolean) ? values : values.map(() => 1)
}

/** What was paid for each line, in cents: its share of the order without the freight. */
export const paidFor = (order: BookedOrder) => divide(Math.max(0, toCents(order.total_pay_price) - toCents(order.express_price)), valuesOf(order))

/** The points that were spent on each line: its share of those that paid a part of the order, or its own price in the points mall. */
export function pointsFor(order: BookedOrder): number[] {
  const prices = order.sign === 'integral_mall' ? order.plugin_data.exchange_list! : []
  return divide(order.points ?? 0, valuesOf(order)).map((points, at) => points + Number(prices[at]?.value ?? 0))
}

/** What was paid back of an order, in cents. */
export function paidBack({ after_sales, returned = [] }: BookedOrder): number {
  const refunds = after_sales.map((one) => toCents(one.reality_refund_price))
  return [...refunds, ...returned.map(({ cents }) => cents)].reduce((sum, cents) => sum + cents, 0)
}

/** What is still paid for an order, in cents. */
export const stillPaid = (order: BookedOrder) => toCents(order.total_pay_price) - paidBack(order)

/** Whether a line's goods are the buyer's no more: they were sent back, for whatever sum, or their whole price went back. */
export function isGone(order: BookedOrder, line: OrderGoodsLine): boolean {
  const price = paidFor(order)[order.detail.indexOf(line)]!
  return order.after_sales.some(({ line_id, type, is_confirm, is_refund, reality_refund_price }) =>
    line_id === line.id && ((type === RefundType.return && is_confirm === 1) || (is_refund === 1 && toCents(reality_refund_price) >= price)))
}

/** What a buyer has paid for the goods of an order and not got back, in cents. */
export const worthOf = (order: BookedOrder) => paidFor(order).reduce((sum, cents) => sum + cents, 0) - paidBack(order)

interface SentParcel extends OrderExpress {
  /** Whether the parcel goes to the shop. */
  isReturn: boolean
  is_confirm: Flag
  confirmed_at: number
}

/** The parcels of returned and of replaced goods. */
export const returnParcels = (order: BookedOrder): SentParcel[] =>
  order.after_sales.flatMap((one) => {
    const { id, express, express_no, merchant_express, merchant_express_no, is_confirm, sent_at, received_at } = one
    const back = { express, express_no, created_at: timeText(sent_at), isReturn: true, is_confirm, confirmed_at: received_at }
    const replaced = { express: merchant_express, express_no: merchant_express_no, created_at: timeText(received_at) }
    const parcels = [back, { ...replaced, isReturn: false, is_confirm: 0 as const, confirmed_at: 0 }]
    return parcels.flatMap((parcel) => (parcel.express_no ? { id, send_type: ParcelBy.carrier, ...parcel } : []))
  })
