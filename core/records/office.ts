import type { Money } from './goods'
import type {
  Cancelling, Flag, FormAnswer, Order, OrderAttr, OrderExpress, OrderPluginData, OrderSendType, OrderStore, SelectDate, TrackEvent, WeeklyBuy,
} from './order'

/** The back office handles orders and after-sale requests in the same lists and pages. */
export const OfficeKind = { order: 1, refund: 2 } as const
export type OfficeKind = (typeof OfficeKind)[keyof typeof OfficeKind]

/** The period of a list: 0 all, 1 today, 2 yesterday, 3 the last seven days, 4 from `date_start` to `date_end`. */
export interface ListPeriod {
  time: number
  date_start?: string
  date_end?: string
}

/** Which orders a list shows. */
export type OrderState = 'all' | 'unpaid' | 'unsent' | 'sent' | 'received' | 'done' | 'cancelling' | 'closed'

/** Which after-sale requests: those that wait for the shop's answer, then for the buyer, then for the shop again, and those that have ended. */
export type RefundState = 'all' | 'new' | 'buyer' | 'shop' | 'done'

export interface OfficeSearch<State extends OrderState | RefundState> extends ListPeriod {
  state: State
  keyword: string
  page: number
}

/** Which buttons the back end offers for a record. */
export interface ActionStatus {
  /** Without it, the address may change until something has left. */
  is_edit_address?: Flag
  is_show_confirm?: Flag
  is_show_refund?: Flag
  is_show_cancel_refund?: Flag
  is_show_apply?: Flag
}

/** A line of an order as those read it who sell the goods, or hand them over. */
export interface OfficeLine {
  id: number
  /** What was bought: as it was then, or as it is listed. Either is enough. */
  goods_info?: OfficeGoods
  goods?: { goodsWarehouse: Pictured }
  attr_list?: OrderAttr[]
  goods_type?: string
  /** Pieces, unless `goods_info` names them. */
  num?: number
  /** What the line comes to before and after everything that was taken off. */
  total_original_price?: Money
  total_price?: Money
  unit_price?: Money
  form_data?: FormAnswer[]
  /** Lines whose questions were answered together have the same id. */
  form_id?: number
}

export interface OfficeGoods {
  name?: string
  pic_url?: string
  num?: number
  attr_list?: OrderAttr[]
  /** The variant that was chosen; its name and picture go before those of the item. */
  goods_attr?: (Partial<Pictured> & { pic_url?: string; select_date?: SelectDate })
}

interface Pictured {
  cover_pic: string
  name: string
}

/** The issue of a periodic purchase that is next, or on its way. */
export interface CurrentIssue {
  week_number: number
  is_send: Flag
  is_confirm: Flag
  /** Above 0: postponed. */
  is_delay: number
  send_time: string
  send_content: string
}

/**
 * An order as those read it who sell the goods. What is optional is empty in many orders, or only told to the mall's
 * owner, or only to merchants; where it is missing, screens leave it out.
 */
export interface OfficeOrder {
  id: number
  order_no: string
  created_at: string
  sign: Order['sign']
  is_pay: Flag
  pay_type: Order['pay_type']
  is_send: Flag
  is_confirm: Flag
  /** 1: completed, the time for after-sale requests is over. */
  is_sale: Flag
  cancel_status: (typeof Cancelling)[keyof typeof Cancelling]
  cancel_time?: string
  cancel_data?: Order['cancel_data']
  /** Above 1: closed. */
  new_status?: number
  /** The state in words; a merchant pays back what is "待退款". */
  status_text?: string
  /** 1: nothing is sent before others have joined the buyer's group. */
  is_waiting?: Flag
  /** Above 0 while the order is about to be removed, received or completed by itself: the seconds until then. */
  auto_cancel: number
  auto_confirm: number
  auto_sales: number
  goods_type?: Order['goods_type']
  send_type: OrderSendType
  /** The receiver. */
  name: string
  mobile: string
  address: string
  /** Where the address lies, as far as the buyer has told. */
  latitude?: number
  longitude?: number
  /** The buyer, where the order has no receiver. */
  nickname?: string
  user?: { nickname: string }
  /** The rider, unless the parcel names one. */
  city_name?: string
  city_mobile?: string
  /** Where riders come from, and what the buyer was told. */
  city?: { address: string; contact_way: string; explain: string }
  /** Where it is picked up, and who has handed it over: `clerk_id` is above 0 once that is done. */
  store?: Pick<OrderStore, 'name' | 'mobile' | 'address'>
  clerk_id?: number
  clerk?: { nickname: string }
  orderClerk?: { created_at: string; updated_at?: string; clerk_remark?: string }
  /** What the buyer wrote; then what the shop did. */
  remark?: string
  words?: string
  seller_remark?: string

  detail: OfficeLine[]
  composition_list?: OfficePackage[]
  select_date?: SelectDate
  order_form?: FormAnswer[]
  /** Not empty as soon as anything has been sent. */
  detailExpress: OrderExpress[]
  /** The order's only parcel, where several goods are in it. */
  express?: string
  express_no?: string
  exchange_code?: { code: string; library_name?: string }

  /** What the goods cost: the first is read by the owner, the second by merchants and clerks. */
  total_goods_original_price?: Money
  total_goods_price?: Money
  express_price: Money
  /** 1: the freight is named beside the order's sum. */
  is_show_express?: Flag
  member_discount_price: Money
  integral_deduction_price: Money
  coupon_discount_price: Money
  full_reduce_price: Money
  /** The shop's change: positive lowers the price, negative raises it. */
  back_price?: Money
  total_pay_price: Money
  /** What a shop should know before it pays this back, such as that the mall never had it. */
  refund_note?: string
  /** What activities tell besides. */
  plugin_data: Omit<OrderPluginData, 'extra'> & { extra?: { weekly_buy?: WeeklyBuy & { now_express?: CurrentIssue } } }

  /** 1 while an after-sale request is open. */
  have_refund?: Flag
  /** The owner sees no buttons without it. */
  action_status?: ActionStatus
  /** 1: a button named `btn_name` opens the form that was filled in for the order. */
  customization_status?: Flag
  btn_name?: string
  form_record_id?: number
}

/** Goods that were sold together. */
export interface OfficePackage {
  /** `BundleType` */
  type: number
  total_price: Money
  goods_list: (OfficeGoods & { total_price: Money })[]
}

/** An after-sale request as those read it who answer it. What is optional is only told to the owner, or only to merchants. */
export interface OfficeRefund {
  id: number
  order_no: string
  order: { name: string; mobile: string; address?: string; send_type?: OrderSendType }
  created_at?: string
  /** 1 return and refund, 2 exchange, 3 refund only. */
  type: number
  refund_type_text?: string
  /** 1 waits for an answer, 2 agreed, also once it has ended. */
  status?: number
  /** The state in words, for merchants; then for the owner, in the request itself and in lists. */
  status_text?: string
  status_cn?: string
  refund_status_cn?: string
  /** 1 once the buyer has sent the goods back, once they have arrived, and once the money is paid. */
  is_send?: Flag
  is_confirm?: Flag
  is_refund: Flag
  refund_price: Money
  reality_refund_price?: Money
  /** As in its order. */
  refund_note?: string
  detail: OfficeLine[]
  select_date?: SelectDate
  /** Which buttons the owner sees; merchants' follow from the states. */
  action_status?: ActionStatus
  /** What the buyer gave as a reason, and wrote besides. */
  refund_data?: { goods_status?: string; cause?: string }
  remark?: string
  mobile?: string
  pic_list: string[]
  /** The parcel with what comes back. */
  express?: string
  express_no?: string
  /** What the shop wrote. */
  words?: string
  customization_status?: Flag
  btn_name?: string
}

export interface ReturnAddress {
  id: number
  name: string
  mobile: string
  address: string
  address_detail: string
}

/** Whom an order goes to. */
export interface Receiver {
  name: string
  mobile: string
  province_id: number
  city_id: number
  district_id: number
  detail: string
}

/** A way to send: a carrier, a rider of one's own, or a delivery service. */
export interface Carrier {
  id: number
  name: string
}

/** What is sent, and how. */
export interface Shipment {
  /** An order, or with `status` 2 an after-sale request, whose replacement goes out. */
  id: number | string
  status: number | string
  /** The parcel that is on its way already and gets other data in place of its own. */
  express_id?: number
  /** The issue of a periodic purchase. */
  week_number?: number
  /** The order's lines that go into it; without any, all lines that wait to be sent. */
  detail_ids?: number[]
  /** 1 by a carrier or a delivery service, 0 another way, 2 by a rider of one's own. */
  is_express: number
  express?: string
  express_no?: string
  /** The receiver's postcode. */
  code?: string
  /** A note for the buyer. */
  words?: string
  /** How it travels without a carrier. */
  express_content?: string
  /** The rider or the delivery service. */
  delivery?: string
}

/** Whether a line of an order is still to be sent, or lies in an earlier parcel. */
export const SendLine = { due: 1, sent: 2 } as const

/** What a shipment is put together from. */
export interface SendData {
  order: OfficeOrder
  /** `choose` is a `SendLine`; `express_id` names the earlier parcel where there are several. */
  lines: (OfficeLine & { choose: number; express_id?: number })[]
  /** Carriers, the shop's own riders, and delivery services. */
  express_list: Carrier[]
  delivery_list: Carrier[]
  service_list: Carrier[]
}

/** A parcel with its way so far; none is known before the carrier has it. */
export interface TrackedParcel {
  express_company: string
  express_no: string
  express: { list: TrackEvent[] } | undefined
}

/** Somebody who may hand over orders, with the stores where. */
export interface Clerk {
  id: number
  user_id: number
  user: { nickname: string }
  store?: { name: string }[]
}

/** What the owner sees first. */
export interface OfficeHome {
  new_msg_num?: { order_num?: number; review_num?: number; cash_num?: number }
  /** Which programmes are on; their people apply and withdraw. */
  info?: { share?: Flag; mch?: Flag; bonus?: Flag; stock?: Flag }
  is_scan_code_pay: Flag
  /** What the chart can count, and of which orders. Without these choices there is no chart. */
  pay_list?: Choice[]
  plugins_list?: Choice[]
}

export interface Choice {
  id: string
  name: string
}

/** What is nothing yet may be left out. */
export interface OfficeFigures {
  order_num?: number
  total_pay_price?: Money
  user_num?: number
  data_num?: number
  wait_send_num?: number
  pro_order?: number
}

type MessageLine = Pick<OfficeLine, 'goods_info' | 'goods'>

/** Something that has happened to an order. */
export interface OfficeMessage {
  id: number
  order_no: string
  created_at: string
  nickname: string
  /** The activity that has sold a new order. */
  plugin_name?: string
  /** Of an after-sale request: 1 return and refund, 2 exchange, 3 refund only. */
  type?: number
  /** The line that a request is about, else all lines of the order. */
  detail: MessageLine | MessageLine[]
}

/** What a merchant sees first. On a quiet day some back ends tell no sum and no count, and before the first one nothing at all. */
export interface ShopHome {
  mch_id: number
  detail?: {
    day_order_pay_price_count?: Money
    visit_count?: number
    order_pay_count?: number
    order_goods_count?: number
    page_url?: string
  }
}
