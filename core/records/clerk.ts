import type { UserCard } from './card'
import type { Money } from './goods'
import type { OfficeLine, OfficeOrder } from './office'
import type { Flag } from './order'

/** An order that is picked up at a store, as the store's clerks read it. */
export interface StoreOrder extends OfficeOrder {
  is_use: Flag
  /** Who has handed it over; 0 for nobody yet. */
  clerk_id: number
  detail: (OfficeLine & Required<Pick<OfficeLine, 'num' | 'total_price'>>)[]
  /** The code that the buyer would show. Clerks also hand over orders from their own list, where nobody shows one. */
  code?: string
  /** What the buyer asks for after the sale, in words; nothing is handed over meanwhile. */
  refund?: string
}

type CardParts =
  'id' | 'name' | 'card_name' | 'pic_url' | 'number' | 'use_number' | 'is_use' | 'receive_id' | 'start_time' | 'end_time' | 'content' | 'clerked_at'

/** A customer's card voucher, as it is read by the clerks of the stores that take it. */
export interface StoreCard extends Pick<UserCard, CardParts> {
  /** The code that the holder would show. */
  code?: string
  /** Its holder, where that person comes from, and what the mall calls them. */
  nickname: string
  platform_icon: string
  remark_name: string
  created_at: string
  is_show_history: Flag
}

/** What a store's clerks have verified in a time. */
export interface ClerkFigures {
  order_num?: number
  total_pay_price?: Money
  card_num?: number
  /** How many orders and cards together were verified, by the hour or the day. */
  list: { name: string; value?: number }[]
}
