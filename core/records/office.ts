import type { Money } from './goods'
import type { Flag, Order, OrderGoodsLine, OrderSendType, SelectDate, TrackEvent, WeeklyBuy, WeeklyIssue } from './order'

/** The period of a list: 0 all, 1 today, 2 yesterday, 3 the last seven days, 4 from `date_start` to `date_end`. */
export interface ListPeriod {
  time: number
  date_start?: string
  date_end?: string
}

/** Which orders a list shows. */
export type OrderState = 'all' | 'unpaid' | 'unsent' | 'sent' | 'received' | 'done' | 'cancelling' | 'closed'

export interface OfficeSearch extends ListPeriod {
  state: string
  keyword: string
  page: number
}

/** Which buttons the back end offers for a record. */
export interface ActionStatus {
  is_edit_address?: Flag
  is_show_confirm?: Flag
  is_show_refund?: Flag
  is_show_cancel_refund?: Flag
  is_show_apply?: Flag
}

export interface OfficeLine extends OrderGoodsLine {
  total_price: Money
  unit_price?: Money
}

/** The issue of a periodic purchase that is next, or on its way. */
export interface CurrentIssue extends WeeklyIssue {
  send_content: string
  is_confirm: Flag
}

/** An order as those read it who sell the goods. */
export interface OfficeOrder extends Omit<Order, 'detail' | 'plugin_data'> {
  detail: OfficeLine[]
  plugin_data: Omit<Order['plugin_data'], 'extra'> & { extra?: { weekly_buy?: WeeklyBuy & { now_express?: CurrentIssue } } }
  nickname: string
  user: { nickname: string }
  member_discount_price: Money
  /** The order's only parcel, where several goods are in it. */
  express?: string
  express_no?: string
  /** Where the address lies, as far as the buyer has told. */
  latitude?: number
  longitude?: number
  /** 1: the freight is named beside the order's sum. */
  is_show_express: Flag
  /** 1 while an after-sale request is open. */
  have_refund: Flag
  action_status: ActionStatus
  /** Who handed over an order that was picked up, above 0 once that is done. */
  clerk_id: number
  clerk?: { nickname: string } | null
  orderClerk?: { created_at: string; clerk_remark: string } | null
}

/** An after-sale request as those read it who answer it. */
export interface OfficeRefund {
  id: number
  order_id: number
  order_no: string
  order: { name: string; mobile: string; address: string; send_type: OrderSendType }
  created_at: string
  /** 1 return and refund, 2 exchange, 3 refund only. */
  type: number
  refund_type_text: string
  /** 1 waits for an answer, 2 agreed, also once it has ended. */
  status: number
  status_text: string
  /** The same words under the names that the owner's pages read. */
  status_cn: string
  refund_status_cn: string
  /** 1 once the buyer has sent the goods back, once they have arrived, and once the money is paid. */
  is_send: Flag
  is_confirm: Flag
  is_refund: Flag
  refund_price: Money
  reality_refund_price?: Money | null
  detail: OfficeLine[]
  select_date?: SelectDate | null
  action_status: ActionStatus
  refund_data: { goods_status?: string; cause?: string }
  remark: string
  mobile: string
  pic_list: string[]
  /** The parcel with what comes back. */
  express: string
  express_no: string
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

/** What a shipment is put together from. */
export interface SendData {
  order: OfficeOrder
  /** `choose`: 2 in an earlier parcel, which `express_id` names; 1 to be sent. */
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
  express: { list: TrackEvent[] } | null
}

/** Somebody who may hand over orders, with the stores where. */
export interface Clerk {
  id: number
  user_id: number
  user: { nickname: string }
  store: { name: string }[]
}

/** What the owner sees first. */
export interface OfficeHome {
  new_msg_num: { order_num: number; review_num: number; cash_num: number }
  /** Which programmes are on; their people apply and withdraw. */
  info: { share: Flag; mch: Flag; bonus: Flag; stock: Flag }
  is_scan_code_pay: Flag
  /** What the chart can count, and of which orders. */
  pay_list: Choice[]
  plugins_list: Choice[]
}

export interface Choice {
  id: string
  name: string
}

export interface OfficeFigures {
  order_num: number
  total_pay_price: Money
  user_num: number
  data_num: number
  wait_send_num: number
  pro_order: number
}

/** Something that has happened to an order. */
export interface OfficeMessage {
  id: number
  order_no: string
  created_at: string
  nickname: string
  /** The activity that has sold a new order. */
  plugin_name: string
  /** Of an after-sale request: 1 return and refund, 2 exchange, 3 refund only. */
  type: number
  /** The line that a request is about, else all lines of the order. */
  detail: { goods_info: { goods_attr: Pictured } } | { goods: { goodsWarehouse: Pictured } }[]
}

interface Pictured {
  cover_pic: string
  name: string
}

/** What a merchant sees first. */
export interface ShopHome {
  mch_id: number
  detail: {
    day_order_pay_price_count: Money
    visit_count: number
    order_pay_count: number
    order_goods_count: number
    page_url: string
  }
}
