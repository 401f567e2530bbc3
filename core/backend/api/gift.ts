import type { GiftConfig, GiftSummary, GiftTab, GiftUserOrder, GiftView, IncomingGift, SentGift } from '@/core/records/gift'
import type { GoodsListItem } from '@/core/records/goods'
import type { ListPage } from '@/core/records/list'
import type { GoodsListQuery } from './goods'
import { post, record, route, type Changed } from './route'

type Id = number | string

/** What a gift's link carries; nobody gets at a gift without its `turn_no`. */
export interface GiftLink {
  gift_id: Id
  turn_no: string
}

/** Goods that are sent to friends by a link. */
export const gift = {
  config: route<unknown, GiftConfig>('gift/config'),
  goods_list: route<GoodsListQuery, ListPage<GoodsListItem>>('gift/goods-list'),
  /** The sender buys a pack. */
  order_preview: post('gift/order-preview'),
  order_submit: post('gift/order-submit'),
  /** The receiver has goods of a gift sent. */
  convert_preview: post('gift/convert-preview'),
  convert_submit: post('gift/convert-submit'),

  /** What a link offers, and taking it; taking it again changes nothing. `status` is the tab where the gift is then. */
  incoming: record<GiftLink, { list: IncomingGift }>('gift/incoming'),
  receive: post<GiftLink, Changed<{ gift_id: number; status: GiftTab }>>('gift/receive'),

  /** Sent and joined gifts. */
  list: route<{ status: GiftTab; page: number }, ListPage<GiftSummary>>('gift/list'),
  received: route<{ page: number }, ListPage<GiftUserOrder>>('gift/received'),
  /** A gift as its sender sees it, and somebody's share of one. */
  detail: record<{ id: Id }, SentGift>('gift/detail'),
  user_detail: record<{ id: Id }, GiftUserOrder>('gift/user-detail'),
  /** How a gift stands; `status` 0 asks as its sender. */
  view: record<{ gift_id: Id; status: Id }, GiftView>('gift/view'),
}
