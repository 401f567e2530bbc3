import type { Money } from './goods'

/** Whether a shop is open for business; the mall itself is shop 0. */
export interface ShopStatus {
  mch_id: number
  name: string
  /** 1 open, 2 closed. */
  is_open: number
  /** When it opens again by itself, or "". */
  auto_open_text: string
}

/** A merchant shop as its own pages read it. */
export interface ShopInfo {
  mch_id: number
  name: string
  /** The logo. */
  cover_url: string
  description: string
  /** 1: this shopper follows the shop. */
  is_favorite: number
  goods_count: number
  order_goods_count: number
  comment_count: number
  /** 1: service is a web page, else a phone call. */
  is_web_service: number
  web_service_url: string
  service_mobile: string
  pic_url: { pic_url: string }[]
  qr_code_url: string
}

/** A merchant shop as lists of shops read it. */
export interface ShopCard {
  id: number
  name: string
  pic_url: string
  /** The larger picture that rows of shops show. */
  picUrl?: string
  /** Such as "1.2km"; missing without a place. */
  distance?: string
  favorite_num: number
  goods_num: number
  order_num: number
  goodsList: { id: number; picUrl: string; price: Money; page_url?: string }[]
}
