import type { Goods, GoodsSpecification, Money, SkuRow } from './goods'
import type { Flag } from './order'

/** One size of group, with the variants at its prices. */
export interface PintuanTier {
  groups: { id: number; people_num: number }
  attr: SkuRow[]
}

export interface PintuanGoods extends Goods {
  /** The sizes that are offered; without any the item is only bought alone. */
  groups?: PintuanTier[]
  /** An end of zeros is none. */
  pintuanGoods: { start_time: string; end_time: string }
  /** 1: it can be bought alone too, at the item's own prices. */
  is_alone_buy?: number
}

/** A group that still needs people. */
export interface OpenGroup {
  id: number
  avatar: string
  nickname: string
  surplus_people: number
  surplus_date_time: string
}

/** A group waits for people until it is full; the last two have failed alike. */
export const GroupStatus = { open: 1, full: 2, failed: 3, lapsed: 4 } as const
export type GroupStatus = (typeof GroupStatus)[keyof typeof GroupStatus]

export interface GroupDetail {
  goods_id: number
  /** The item with which a new group is opened. */
  one_goods_id: number
  goods_cover_pic: string
  goods_name: string
  people_num: number
  surplus_people: number
  price: Money
  original_price: Money
  /** What buying together saves. */
  group_economize_price: Money
  status: GroupStatus
  surplus_date_time: string
  group_users: { avatar: string; is_parent: Flag }[]
  is_join: Flag
  /** The order with which the visitor has taken a place, as long as it waits to be paid. */
  order_id?: number
  /** The id of the group's size, and the item at its price. Where they are left out, the item's own page tells them. */
  group_id?: number
  goods?: GoodsSpecification
}

/** One of the visitor's groups. Where it comes as its own page has it, it has no order, and goes by the group's picture and price. */
export interface OwnGroup extends Partial<Pick<GroupDetail, 'goods_cover_pic' | 'price'>> {
  id: number
  order_id?: number
  /** 0: the group is joined once this is paid. */
  is_pay?: Flag
  group_id?: number
  goods_name: string
  cover_pic?: string
  attr_text?: string
  total_pay_price?: Money
  people_num: number
  surplus_people: number
  surplus_date_time: string
  status: GroupStatus
}
