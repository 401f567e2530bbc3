import type { Money } from './goods'
import type { Flag, Order } from './order'

export const CommunityStatus = { coming: 0, running: 1, ended: 2, takenOff: 3 } as const
export type CommunityStatus = (typeof CommunityStatus)[keyof typeof CommunityStatus]

/** A community-buying activity, in the state that the back end has worked out. */
export interface CommunityActivity {
  id: number
  title: string
  activity_status: CommunityStatus
  /** The same state for goods pages, to which an activity that was taken off has ended. */
  status: 0 | 1 | 2
  status_name: '未开始' | '进行中' | '已结束'
  /** The state in words: on cards, and beside a running activity for its captain. */
  statusText: string
  status_text?: string
  start_at: string
  end_at: string
  /** Seconds until it starts, 0 from then on. */
  time: number
  /** What must be reached for it to succeed: 0 nothing, 1 a number of buyers, 2 a number of pieces. */
  condition: 0 | 1 | 2
  num: number
  condition_count: number | undefined
  /** How much of it is reached, in per cent; this and the sums may be left out while nobody has bought. */
  rate?: number
  user_num?: number
  all_sales?: number
  is_success: Flag
  /** 1: the captain has told the buyers to come for their goods. */
  is_remind: Flag
  full_price?: { full_price: Money; reduce_price: Money }[]
  goods_count: number
  /** The first goods, for cards. */
  communityGoods_4: { id: number; cover_pic: string }[]
}

/** Where a captain hands the goods over. */
export interface PickUpPlace {
  province_id: number
  city_id: number
  district_id: number
  province: string
  city: string
  district: string
  detail: string
  /** The place on the map; without a position, or with 0, when it was only typed. */
  location?: string
  latitude?: number
  longitude?: number
}

/** A captain as buyers see one; `id` 0 stands for none. */
export interface Middleman extends PickUpPlace {
  id: number
  /** The captain's id in shared links. */
  user_id: number
  name: string
  nickname: string
  avatar: string
  mobile: string
  /** 1: the buyer may choose another one. */
  is_allow_change: Flag
  /** How far away, such as "860m"; "" while the buyer's place is not known. */
  space: string
}

/** How far somebody is on the way to becoming a captain; the entry fee comes before the review. */
export const MiddlemanStatus = { none: -2, unpaid: -1, waiting: 0, captain: 1, refused: 2, removed: 3 } as const
export type MiddlemanStatus = (typeof MiddlemanStatus)[keyof typeof MiddlemanStatus]

/** What captains, and those who want to be one, read of themselves. */
export interface OwnMiddleman extends Middleman {
  status: MiddlemanStatus
  /** When the application was reviewed; for captains, the day on which they joined. */
  apply_at: string
  reason: string
  /** The entry fee. */
  pay_price: Money
  /** Profit that can be withdrawn, and all that was settled; nothing for somebody who has earned none. */
  money?: Money
  total_money?: Money
}

/** What somebody writes who wants to be a captain. */
export interface MiddlemanApplication extends Omit<PickUpPlace, 'province' | 'city' | 'district'> {
  name: string
  mobile: string
}

export interface CommunitySetting {
  /** The mall's word for its captains. */
  middleman: string
  apply_money_name: string
  banner: string
  /** Rich text. */
  recruit_content: string
}

/** An item of an activity. */
export interface CommunityGoods {
  id: number
  name: string
  cover_pic: string
  min_price: Money
  goods_stock: number
  sales?: number
  buy_goods_auth: boolean
  goodsWarehouse?: { unit: string }
}

/** An item of an activity as the captain sees it. */
export interface CaptainGoods extends CommunityGoods {
  /** 1: sold to the captain's buyers. */
  switch: Flag
  /** 1: there are several variants, and `profit_price` is a span. */
  use_attr: Flag
  profit_price?: Money | { min_price: Money; max_price: Money }
}

export interface CommunityCartLine {
  id: number
  /** The item and its variant, by which the checkout knows them. */
  goods_id: number
  attr_id: number
  name: string
  pic_url: string
  price: Money
  num: number
  /** The pieces in stock, and the fewest that can be bought, where the number is limited. */
  stock?: number
  min_number?: number
  attr_list: { attr_group_name: string; attr_name: string }[]
  /** 0: the item or its variant is gone. */
  is_exist: Flag
}

/** The visitor's cart of one activity. */
export interface CommunityCart {
  list: CommunityCartLine[]
  /** What its valid lines cost, less what the activity takes off. */
  total: Money
  minus: Money
}

/** What a buyer sees on opening an activity. */
export interface CommunityVisit {
  activity: CommunityActivity
  /** Who collects the visitor's orders; nobody yet with `id` 0, or without a record. */
  middleman?: Middleman
  setting?: CommunitySetting
  /** The visitor is a captain. */
  is_middleman: Flag | boolean
  nav_list: { id: number; name: string }[]
  /** The latest buyers, the newest last, and when that one bought. */
  user_list: { avatar: string }[]
  end_time?: string
  /** The visitor's phone number, by which the captain finds the order. */
  mobile?: string
  /** Without it, it is asked for by itself. */
  cart?: CommunityCart
}

export interface CommunityOrderLine {
  id: number
  /** The latest after-sale request. */
  refund?: { id: number; status_text: string }
  /** 1: it was sent back, or its whole price was paid back, so it is not handed over. */
  is_gone?: Flag
  goods_info: {
    pic_url: string
    name: string
    attr_list?: { attr_group_name: string; attr_name: string }[]
    num: number
    total_original_price: Money
  }
}

/** An order of an activity, as buyer and captain read it. */
export interface CommunityOrder extends Pick<
  Order,
  'id' | 'order_no' | 'created_at' | 'cancel_status' | 'is_pay' | 'is_send' | 'is_confirm' | 'is_sale' | 'name' | 'mobile' | 'remark'
> {
  /** Its number within the activity, which is called out when the goods are handed over. */
  no: string
  /** The activity's title, and its number, by which the order leads back to it. */
  title: string
  activity_id?: number
  user_avatar: string
  /** Pieces, and what is paid for them, without those whose money went back. */
  num: number
  total_price: Money
  detail: CommunityOrderLine[]
}

export interface CommunityOrderDetail extends CommunityOrder {
  /** Where the buyer picks it up. */
  middleman?: Middleman
  pay_type?: Order['pay_type']
  /** Seconds left to pay it, 0 for none. */
  auto_cancel: number
  /** When the activity ends, and whether others are still waited for until then. */
  end_at?: string
  is_waiting?: Flag
  /** What the goods cost before anything was taken off; either is enough. */
  total_goods_original_price?: Money
  total_goods_price?: Money
  full_reduce_price: Money
  coupon_discount_price: Money
  /** Without it, `total_price` is what was paid. */
  total_pay_price?: Money
  /** What of that went back. */
  refund_price?: Money
}

/** One activity in numbers. What is nothing yet may be left out. */
export interface CommunityRecord {
  order_num?: number
  order_price?: Money
  user_num?: number
  log_num?: number
  list: { index: number; avatar: string; nickname: string; created_at: string }[]
}

/** What a captain earns with one activity. */
export interface ActivityProfit {
  activity: Pick<CommunityActivity, 'title' | 'start_at'> & { id?: number }
  order_num?: number
  total_pay_price?: Money
  profit_price?: Money
  /** What of it can be withdrawn. */
  stay_price?: Money
}

export interface OrderProfit {
  order_no: string
  profit_price: Money
  created_at: string
  status: string
}

/** What an activity's poster can look like, and what stands on it. */
export interface CommunityPosterSetup {
  config: { color?: string[]; activity_poster_style: string[]; image_bg: string }
  /** Nobody, where the sharer is no captain and has none. */
  middleman?: Middleman
  activity: CommunityActivity & {
    goods_list: { cover_pic: string; name: string; price: Money; original_price: Money }[]
    qrcode: string
  }
}
