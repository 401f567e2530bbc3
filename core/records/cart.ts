import type { LimitBuy, Money, SkuValue } from './goods'

/** How goods reach the buyer: by express, delivered within the city, or picked up at a store. */
export type SendKind = 'express' | 'city' | 'offline'

/** One variant in the cart with its number. What may be left out only makes the line richer. */
export interface CartItem {
  id: number
  goods_id: number
  /** The variant. */
  attr_id: number
  /** Nothing for an item that comes in one kind. */
  attr_list?: SkuValue[]
  name: string
  /** The variant's picture. */
  cover: string
  page_url?: string
  /** What the shopper pays for one piece. */
  price: Money
  num: number
  /** Without it, the back end says when there are too few. */
  stock?: number
  min_number?: number
  unit?: string
  /** The fewest pieces in one order, all variants of the item together. */
  rise_num?: number
  limit_buy?: LimitBuy
  /** Express, where nothing is said. */
  send_kind?: SendKind
  /** Why it cannot be bought, or "". */
  invalid?: string
  /** When it can be bought, if that is still to come. */
  start_time?: string
}

/** One shop's part of the cart. */
export interface CartShopGroup {
  /** 0 is the mall itself. */
  mch_id: number
  name: string
  list: CartItem[]
}

/** The chosen lines of one delivery kind. */
export interface CartSendPart {
  name: string
  number: number
  price: Money
  /** By shop. */
  list: { mch_id: number; goods_list: CartItem[] }[]
}

export type CartSendSplit = Record<SendKind, CartSendPart>
