import type { Money, PluginSign } from './goods'

/** How an order reaches its buyer. */
export const SendBy = { express: 0, pickup: 1, city: 2, automatic: 3 } as const
export type OrderSendType = (typeof SendBy)[keyof typeof SendBy]

/** How a parcel travels: through a carrier, or another way. In a city that is a delivery service, or the shop's own rider. */
export const ParcelBy = { carrier: 1, other: 2 } as const

/** How an order is paid; 0 before that. */
export const PayBy = { online: 1, onDelivery: 2, balance: 3, cash: 4, terminal: 5 } as const
export type PayType = 0 | (typeof PayBy)[keyof typeof PayBy]

/** Whether a buyer has cancelled, or has `asked` for it, which the shop has yet to agree to. */
export const Cancelling = { none: 0, done: 1, asked: 2 } as const

export type Flag = 0 | 1

/** The dates for which an item was booked. */
export interface SelectDate {
  /** How many units are booked; nothing is shown without any. */
  day?: number | string
  /** 1 a single date, 0 a range. */
  is_alone?: number | ''
  new_before?: string
  new_after?: string
  place_unit?: string
}

/** One answer of a form. For "img_upload" the value is a picture's address or a list of them. */
export interface FormAnswer {
  key: string
  label: string
  key_name?: string
  value: string | string[] | undefined
  required?: number | boolean
}

export interface OrderAttr {
  attr_id?: number
  attr_group_name: string
  attr_name: string
}

/** The goods as they were ordered. */
export interface OrderGoodsInfo {
  name: string
  pic_url: string
  num: number
  total_price: Money
  total_original_price: Money
  attr_list: OrderAttr[]
  page_url: string
  /** The ordered variant. */
  goods_attr?: {
    pic_url?: string
    cover_pic?: string
    name?: string
    price?: Money
    number?: number
    week_number?: number
    select_date?: SelectDate
    extra?: Record<string, any>
  }
}

/** One goods line of an order. */
export interface OrderGoodsLine {
  id: number
  num: number
  total_original_price: Money
  goods_type: string
  attr_list: OrderAttr[]
  form_data?: FormAnswer[]
  /** Lines whose questions were answered together have the same id. */
  form_id?: number
  is_show_apply_refund?: Flag
  refund?: { id: number; status_text: string }
  goods_info: OrderGoodsInfo
}

/** One shipment. */
export interface OrderExpress {
  id: number
  /** Another way is told in `express_content`. */
  send_type: (typeof ParcelBy)[keyof typeof ParcelBy]
  express?: string
  express_no?: string
  /** Some carriers only tell of a parcel to whoever knows for whom it is. */
  customer_name?: string
  express_content?: string
  merchant_remark?: string
  city_name?: string
  city_mobile?: string
  created_at: string
  /** The latest news of a parcel. */
  last_event?: TrackEvent
}

export interface TrackEvent {
  id: number
  desc: string
  datetime: string
}

/** A parcel's way so far, the latest event first. */
export interface ExpressTrace {
  status_text: string
  list: TrackEvent[]
}

/** A parcel with what lies in it. */
export interface OrderParcel extends OrderExpress {
  goods_list: Pick<OrderGoodsInfo, 'name' | 'pic_url' | 'num'>[]
}

/** A city delivery on its way. */
export interface CityDelivery {
  status_text: string
  /** When this state began. */
  time: string
  /** The delivery service; its icon may be missing. */
  corporation_icon: string
  corporation_name: string
  /** Empty while no rider is assigned. */
  city_name: string
  city_mobile: string
  goods: Pick<OrderGoodsInfo, 'name' | 'pic_url' | 'num'>
  rider?: { latitude: number; longitude: number }
  /** Where the goods come from and where they go. */
  shop?: { latitude: number; longitude: number }
  buyer?: { latitude: number; longitude: number }
  /** Where the rider is, in back ends that know no more. */
  latitude?: number
  longitude?: number
}

/** What a buyer says about one line of an order. */
export interface OrderReview {
  /** The line. */
  id: number
  /** 3 good, 2 middling, 1 bad. */
  score: number
  content: string
  pic_url: string[]
  is_anonymous: Flag
}

/** One issue of a periodic purchase. */
export interface WeeklyIssue {
  week_number: number
  is_send: Flag
  /** 0 on schedule, 1 postponed and can be undone, 4 postponed by itself, others postponed. */
  is_delay: number
  send_time: string
  express?: OrderExpress
  /** Each issue is received by itself. */
  is_confirm?: Flag
  confirm_time?: string
}

export interface WeeklyBuy {
  express_list?: WeeklyIssue[]
  send_week?: string
  week_content?: string
  send_time?: string
  /** 0: the freight is charged for every issue. */
  freight_type?: number
  origin_week_number?: number
  week_number?: number
  /** The issue that is due. */
  now_express?: { week_number: number }
}

export interface OrderPluginData {
  /** The number and name of the activity's own unit that was paid, such as points. */
  exchange_count?: number
  price_name?: string
  exchange_list?: { value: Money }[]
  price_list?: { value: Money }[]
  discount_list?: { id: number; label: string; value: Money }[]
  extra?: { weekly_buy?: WeeklyBuy }
}

export interface OrderStore {
  id?: number
  name: string
  mobile: string
  address: string
  latitude: string
  longitude: string
}

/** A bundle inside an order; its goods look like a line's `goods_info`. */
export interface OrderPackage {
  /** `BundleType` */
  type: number
  total_price: Money
  goods_list: OrderGoodsInfo[]
}

/** A customer's order as all order screens read it. */
export interface Order {
  id: number
  order_no: string
  created_at: string
  /** 1: the buyer can ask for the money back while nothing was sent. */
  status: number
  /** The state as it is shown, such as "待发货". */
  status_text: string
  /** Above 1: closed. */
  new_status: number
  is_pay: Flag
  pay_type: PayType
  is_send: Flag
  is_confirm: Flag
  /** 1: the time for after-sale requests is over. */
  is_sale: Flag
  /** 1: nothing is sent before others have joined the buyer's group. */
  is_waiting?: Flag
  cancel_status: (typeof Cancelling)[keyof typeof Cancelling]
  /** When the buyer has asked to cancel, and why; `answer` is what the shop has said to it. */
  cancel_time?: string
  cancel_data?: { cause?: string; remark?: string; mobile?: string; image_list?: string[]; answer?: { agrees: Flag; reason: string } }
  /** Seconds left until the order is removed, received or finished by itself; 0 for none. */
  auto_cancel: number
  auto_confirm: number
  auto_sales: number
  sign: PluginSign | 'teller'
  goods_type: 'goods' | 'form-goods' | 'ecard' | 'scan_code_pay' | 'exchange'
  send_type: OrderSendType
  send_type_text: string
  is_show_send_type: Flag
  /** Heading of the goods block: the shop's name. */
  platform: string
  name: string
  mobile: string
  address: string
  store?: OrderStore
  delivery_config?: { explain?: string }
  city_name?: string
  city_mobile?: string
  city?: { address: string; contact_way: string; explain: string }
  remark: string
  words?: string
  seller_remark?: string
  total_goods_original_price: Money
  total_goods_price: Money
  goods_num: number
  express_price: Money
  member_deduction_price_count: Money
  integral_deduction_price: Money
  coupon_discount_price: Money
  full_reduce_price: Money
  /** The merchant's change: positive lowers the price, negative raises it. */
  back_price: Money
  total_pay_price: Money
  detail: OrderGoodsLine[]
  composition_list?: OrderPackage[]
  detailExpress: OrderExpress[]
  /** Not empty as soon as anything has been sent. */
  detailExpressRelation: { id: number; order_detail_id: number; order_detail_express_id: number }[]
  order_form?: FormAnswer[]
  select_date?: SelectDate
  /** 1: a button named `btn_name` opens the form that was filled in for the order. */
  customization_status?: Flag
  btn_name?: string
  /** The id of that form's record; without it the form is asked for by the order's line. */
  form_record_id?: number
  /** 1: the buyer has reviewed the goods. Without it "评价" stays, and the back end refuses a second review. */
  is_comment?: Flag
  /** `ecard_rule` tells how the codes are used. */
  type_data?: { ecard_rule?: string; ecard?: { key: string; value: string }[][] }
  exchange_code?: { code: string; library_name?: string }
  plugin_data: OrderPluginData
  mch_id?: number
}

/**
 * An order as the clerk sees it at the counter. Clerks of other stores don't learn whose it is. Of a periodic purchase
 * `express_price` is what one issue costs to bring; in all other places it is the freight of all issues.
 */
export interface ClerkOrder extends Order {
  /** Who has verified it; 0 for nobody yet. */
  clerk_id: number
  /** The signed-in clerk verifies orders of its store. */
  is_clerk_permission: boolean
}
