/** One of the mall's stores, where goods are picked up and card vouchers used. */
export interface StoreItem {
  id: number
  name: string
  cover_url: string
  /** Whole points; each is a star. */
  score: number | string
  mobile: string
  latitude: number | string
  longitude: number | string
  address?: string
  /** Such as "1.2km"; missing without a place. */
  distance?: string
}

/** A store as its own page reads it. */
export interface StoreDetail extends StoreItem {
  address: string
  /** When it is open, in words. */
  time: string
  /** Rich text. */
  description: string
}
