import type { DiyBlock } from './diy'
import type { Money } from './goods'

export interface TopicTag {
  id: number
  name: string
}

/** An article of the mall as lists of topics read it. */
export interface TopicItem {
  id: number
  title: string
  abstract: string
  tag?: { name: string; extra_attributes?: { color?: string } }
  /** 1 a carousel of the pictures, 2 a grid, 3 the first picture at the side. */
  layout_type: number
  /** Of the carousel: 1 tall, 2 medium, else short. */
  proportion?: number
  pic_url: { pic_url: string }[]
  goods_list?: { id: number; name: string; cover_pic: string; price: Money; original_price: Money }[]
  read_number: number
}

export interface TopicDetail extends TopicItem {
  /** 1: this shopper keeps it among the favourites. */
  is_favorite: number
  detail: DiyBlock[]
  share_title?: string
  share_pic_url?: string
  qr_code_url?: string
}
