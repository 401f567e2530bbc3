import type { Goods, SkuRow } from './goods'
import type { Flag, OrderAttr, OrderExpress, OrderSendType } from './order'

/** So many issues bought together. */
export interface PeriodGroup {
  group_id: number
  title?: string
  number: number
  /** The variants at what one issue then costs, where that is not what the item's own variants cost. */
  attr?: SkuRow[]
}

/** A day on which the deliveries can begin. */
export interface DeliveryOption {
  week_key: string
  week_val: string
  /** The first delivery, in words. */
  least_time?: string
}

export interface WeeklySetting {
  /** Seconds until the sale ends; 0 for no end. */
  reset_time: number
  /** 1: the sale has ended. */
  is_over?: Flag
  /** The mall's own word for the issues. */
  week_custom?: string
  /** The rhythm in words. */
  type: string
  /** The kind of rhythm; 6 delivers on several days of each month. */
  week_type: number
  /** The days on which is delivered. */
  type_list?: number[]
  list?: DeliveryOption[]
}

export interface WeeklyGoods extends Goods {
  groups: PeriodGroup[]
  plugin?: WeeklySetting
}

/** A day of the month. */
export interface MonthDay {
  day: number
  /** Whether the item can be delivered on this day. */
  active: boolean
  /** Whether the day was chosen, or belongs to the deliveries. */
  choose: boolean
}

/** The issues of an order, the first one first. */
export interface PeriodChoice {
  name: string
  is_choose: boolean
}

/** How an issue was sent. */
export interface PeriodExpress extends OrderExpress {
  clerk_name?: string
  store_name?: string
  clerk_mark?: string
}

/** One issue of an order. */
export interface PeriodShipment {
  is_send: Flag
  is_confirm: Flag
  /** As in `WeeklyIssue`. */
  is_delay: number
  send_time: string
  send_type: OrderSendType
  confirm_time: string
  express: PeriodExpress | undefined
  goods_info: {
    goods_attr: { cover_pic: string; name: string; number: number; week_number: number }
    attr_list: OrderAttr[]
  }
  /** Missing while the order waits for its payment. */
  order: { is_sale: Flag; new_status: number; is_confirm: Flag } | undefined
}

export interface PeriodRecord {
  order_no: string
  /** The phone number of the order's rider, where the issue has no rider of its own. */
  city_mobile?: string
  weekly: PeriodChoice[]
  detail: PeriodShipment
}
