import type { Goods, Money, SkuRow } from './goods'
import type { Flag } from './order'

declare module './goods' {
  interface GoodsListItem {
    /** Bargain: some of those who take part, and how many they are in words. */
    avatar_list?: string[]
    partakers?: string
  }
}

/** Why somebody may start no more bargains for now. */
export interface BargainLimit {
  title: string
  sub_title?: string
}

/** Goods whose price friends cut down together. */
export interface BargainGoods extends Goods {
  /** The lowest that it can be cut to. */
  min_price: Money
  begin_time?: string
  end_time?: string
  /** The shopper's own bargain on it that is under way; 0 for none. */
  bargain_id?: number
  limit?: BargainLimit
}

/** The order that a bargain has led to, and how the bargain has ended. */
export interface BargainEnd {
  /** 0 while there is no order. It is how a bargain leads to the order that it has become. */
  order_id?: number
  /** 0: the order waits to be paid. */
  is_pay?: Flag
  content?: string
}

/** Only whoever has started the bargain learns how it has ended. */
export interface BargainDetail extends BargainEnd {
  initiator_avatar: string
  initiator_nickname: string
  cover_pic: string
  goods_name: string
  select_attr_group: { id: number; attr_group_name: string; attr_name: string }[]
  /** Seconds; 0 once it is over. */
  reset_time: number
  now_price: Money
  price: Money
  min_price: Money
  /** What was cut so far, and how much that is of what can be cut, in per cent. */
  bargain_price: Money
  bargain_price_per: number
  /** 1: the shopper's own, and still open; 2: somebody else's, or over. */
  status?: 1 | 2
  /** 1: the visitor has not cut yet. Without it everybody is asked to cut once a visit. */
  can_cut?: Flag
  /** Why the visitor may start none of their own now. */
  limit?: BargainLimit
  /** Where friends start a bargain of their own; without it they are sent to the bargain hall. */
  goods_id?: number
  /** What is bought; the bargain's id names it, too. */
  mch_id?: number
  goodsAttr?: Partial<SkuRow>
}

/** What somebody has cut off. */
export interface BargainCut {
  id: number
  avatar: string
  nickname: string
  price: Money
}

/** The result of a cut: whose bargain it is, and who has cut how much. */
export interface BargainResult {
  bargain: { user_id: number; nickname: string }
  info: { user_id: number; price: Money }
}

/** How the mall wants the page of a bargain to look. */
export interface BargainLook {
  app_image?: Partial<
    Record<
      'bg_pic' | 'header' | 'top1' | 'activity_header' | 'find' | 'join_small' | 'join_big' | 'buy_small' | 'buy_now' | 'go_on',
      string
    >
  >
  /** The ground of the list of cuts. */
  config?: { bg_color?: string; bg_color_type?: string; bg_gradient_color?: string }
}

/** One of the shopper's bargains. */
export interface BargainOrder extends BargainEnd {
  /** By which it goes on, and is bought. */
  id: number
  /** Where one that has ended leads; without it, to the bargain hall. */
  goods_id?: number
  cover_pic: string
  goods_name: string
  select_attr_group_text: string
  /** Seconds; 0 once it is over. */
  reset_time: number
  now_price: Money
  min_price: Money
  /** How it has ended, in a word; `status` 1: it was bought. */
  status_content: string
  status: number
  goods?: { id?: number; mch_id?: number }
  goodsAttr?: Partial<SkuRow>
}
