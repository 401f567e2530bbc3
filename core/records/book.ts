import type { Goods } from './goods'

/** A store where something can be booked. */
export interface BookStore {
  /** Opens the store's page. */
  id?: number
  name: string
  address: string
  /** When it is open, in words. */
  time?: string
}

/** Goods that are booked and had at a store. */
export interface BookGoods extends Goods {
  goods_id: number
  store: BookStore[]
}
