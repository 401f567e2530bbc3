import type { Money, SkuRow } from './goods'
import type { Flag, OrderExpress, OrderSendType, OrderStore } from './order'

/** How friends get a gift: at once, at a set time, or when enough of them have joined. */
export type GiftPlayType = 'direct_open' | 'time_open' | 'num_open'

/** Whose list a gift was opened from: those somebody sent, received, or joined. */
export type GiftTab = 0 | 1 | 2

export interface GiftConfig {
  /** The name of a gift theme's class, one of those in `core/styles/gift-themes.css`. */
  theme?: string
  /** The play types on offer. */
  type: GiftPlayType[]
  /** Stands in the greeting's field until something is typed. */
  bless_word: string
  /** The look of the card that offers a gift; the text's place is in pixels. */
  background?: { bg_pic: string; color: string; top: number | string; left: number | string }
  /** The picture of a gift with several kinds of goods. */
  big_gift_pic?: string
  rules?: string
  template_message_captain_gift_form_user: string[]
  template_message_captain_gift_convert: string[]
}

/** One line of the pack that is being put together. */
export interface GiftPackLine {
  /** The item. */
  id: number
  pic_url: string
  name: string
  attr_str: string
  number: number
  /** The variant; its stock is the most that can be packed. */
  attr: SkuRow
}

/** How a pack is to reach its receivers, and with which words. */
export interface GiftWish {
  type: GiftPlayType
  /** Of "direct_open": 0 one friend gets everything, 1 each friend one piece. */
  open_type: Flag
  /** Of "time_open". */
  open_time: string
  /** Of "num_open". */
  open_num: number
  bless_word: string
  bless_music: string
}

export interface GiftPerson {
  nickname: string
  userInfo?: { avatar: string }
}

/** What a link tells before the gift is taken. */
export interface IncomingGift {
  bless_word: string
  bless_music: string
  type: GiftPlayType
  user?: GiftPerson
}

/** Goods in a gift. */
export interface GiftGoods {
  goods_id: number
  goods_attr_id: number
  name: string
  cover_pic: string
  /** The variant's own picture. */
  goods_info?: { pic_url?: string }
  /** The chosen specification in words. */
  attr: string
  num: number
  /** 1 once it is on its way to the receiver, -1 when it can no longer be had. */
  is_convert: -1 | 0 | 1
}

/** Those goods of a sent gift that are in the same state, such as on their way. */
export interface GiftGroup {
  list: GiftGoods[]
  total_price: Money
}

/** What both sides read of a gift. */
export interface GiftFacts {
  order_no: string
  /** In words. */
  status: string
  type: GiftPlayType
  pay_time: string
  open_time: string
  open_num: number
}

/** A gift in the lists of those that were sent or joined. */
export interface GiftSummary {
  /** The gift, or the friend's own record of it. */
  id: number
  name: string
  /** Pieces. */
  num: number
  is_big_gift: Flag
  goods_info?: { pic_url?: string }
  cover_pic: string
  type: GiftPlayType
  status: string
  /** Who sent it, and when. */
  nickname: string
  created_at: string
}

/** A gift as its sender sees it. */
export interface SentGift extends GiftFacts {
  id: number
  /** Nobody has these yet. */
  wait_list?: GiftGroup
  /** Taken by friends. */
  convert_list?: GiftGroup
  /** Received. */
  success_list?: GiftGroup
  refund_list?: GiftGroup
}

/** What somebody got of a gift, or may still get. */
export interface GiftUserOrder {
  id: number
  gift_id: number
  /** The token of the link that passes the gift on; "" when it can't be passed on. */
  turn_no: string
  order_no: string
  status: string
  /** 1 an address is wanted, 2 the goods are on their way; others ask nothing of the receiver. */
  status_num: number
  /** The freight is still to be paid. */
  notPayOrder: boolean
  is_big_gift: Flag
  detail: GiftGoods[]
  sendUser?: { nickname: string }
  giftLog: Pick<GiftFacts, 'type' | 'open_time' | 'open_num'> & {
    bless_word: string
    /** The sender's. Its goods may be deleted by now. */
    sendOrder?: { pay_time: string; detail?: { goods?: { goodsWarehouse?: { cover_pic: string } } }[] }[]
  }
  giftOrder?: {
    order_id: number
    order: { send_type: OrderSendType; is_send: Flag; store?: OrderStore; detailExpress: OrderExpress[] }
  }[]
}

/** How a gift stands, for its sender and for those who have opened its link. */
export interface GiftView extends Pick<GiftWish, 'type' | 'open_type' | 'bless_word' | 'bless_music'> {
  open_time?: string
  open_num?: number
  /** The receiver's own record, 0 for the sender. Without it the address is given from the list of received gifts. */
  gift_user_order_id?: number
  /** The token of the gift's link; "" for viewers who may not hand it on. */
  turn_no: string
  /** 1: the viewer still has to say where the goods go. */
  address_status: number
  /** 0 there is something left to take, 1 everything is taken, 3 the rest went back to the sender. */
  win_goods_status: number
  /** 0: not drawn yet. */
  open_status: number
  nickname: string
  avatar: string
  is_big_gift: Flag
  goods_info?: { pic_url?: string }
  cover_pic: string
  big_gift_pic: string
  name: string
  /** A short word on the goods' picture, "" for none. */
  status: string
  userOrder: { user?: GiftPerson }[]
  winUser: { user?: GiftPerson }[]
  /** Pieces in the gift. */
  num: number
  /** 0: friends have taken everything, at `win_time`. */
  is_status: Flag
  win_time: string
}
