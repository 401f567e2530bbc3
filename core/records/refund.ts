import type { Money } from './goods'
import type { Flag, OrderGoodsInfo, OrderPluginData, OrderSendType } from './order'

/** What a buyer wants for one line of an order: to return it for the money, another one, or money without returning it. */
export const RefundType = { return: 1, exchange: 2, money: 3 } as const
export type RefundType = (typeof RefundType)[keyof typeof RefundType]

/** How far a request has got. One that was agreed to goes on, with parcels and money. */
export const RefundStatus = { withdrawn: 0, asked: 1, agreed: 2, refused: 3 } as const

/** An after-sale request. */
export interface Refund {
  id: number
  order_id: number
  type: RefundType
  refund_type_text: string
  /** `RefundStatus` */
  status: number
  status_text: string
  hint_text: string
  /** 1: the buyer has sent the goods back. */
  is_send: Flag
  /** 1: the returned goods have arrived. For an exchange, the replacement is on its way then. */
  is_confirm: Flag
  /** 1: the money has been paid back. */
  is_refund: Flag
  /** How the order came to the buyer. */
  send_type: OrderSendType
  /** How the goods went back. */
  express: string
  express_no: string
  /** How the replacement comes. */
  merchant_express: string
  merchant_express_no: string
  merchant_express_content: string
  merchant_remark: string
  customer_name: string
  /** Where the buyer sends the goods. */
  refund_name: string
  refund_mobile: string
  refund_address: string
  refund_remark: string
  platform: string
  goods_info: OrderGoodsInfo
  detail: { goods_info: OrderGoodsInfo }[]
  refund_data: { goods_status: string; cause: string }
  refund_price: Money
  reality_refund_price: Money
  remark: string
  mobile: string
  pic_list: string[]
  created_at?: string
}

/** A line of an order, for which after-sale can be asked. */
export interface RefundLine {
  goods_info: OrderGoodsInfo
  page_url: string
  /** The order's own record, with nothing but this line in its lists. */
  plugin_data: OrderPluginData
  is_confirm: Flag
  sign: string
  order: { sign: string }
  /**
   * The most that can be paid back. Needed where the buyer has paid less than the line's price, after a coupon or for a
   * bundle: without it the form offers that price.
   */
  refund_price?: Money
  /** Where the buyer can be reached about it; without it the number of the account. */
  mobile?: string
  /** The request that is open already; 0 for none. */
  refund_id?: number
}

/** What the buyer fills in. */
export interface RefundForm {
  type: RefundType
  /** Only where the buyer wants money back. The back end checks it against what was paid, whatever the form has offered. */
  refund_price?: Money
  refund_data: Refund['refund_data']
  remark: string
  mobile: string
  pic_list: string[]
}
