import type { GiftButtons } from './coupon'
import type { Flag } from './order'
import type { StoreItem } from './store'

/** What lists, the detail and the counter read of a card voucher: a service that can be used a number of times. */
interface CardFacts {
  card_name: string
  pic_url: string
  /** All uses, and those that a clerk has written off. */
  number: number
  use_number: number
  /** 0 while uses can still be written off. */
  is_use: Flag
  /** 0 while the viewer has not given it away. */
  receive_id: number
  start_time: string
  end_time: string
  /** Notes on its use. */
  content: string
}

/** How a card voucher stands for whoever holds it or has held it. Any other number means that it has expired, too. */
export const CardStatus = { given: 0, usable: 1, used: 2, expired: 3 } as const

/** A card voucher that somebody holds or has given away. */
export interface UserCard extends CardFacts {
  id: number
  name: string
  /** `CardStatus` */
  status: number
  receive_user_name: string
  /** 1: may be given to a friend. */
  is_allow_send: Flag
  /** 1: the list offers its code. */
  is_may_use: Flag
  surplus_number: number
  /** The latest write-off. */
  clerked_at: string
  is_show_history: boolean
  store_list: StoreItem[]
  store_count: number
  /**
   * For a link that gives it away. Send one that nobody can guess: without it the link carries the card's id, and the next
   * id is somebody else's card, so nobody's card may be given away for an id alone.
   */
  token?: string
}

/** A card voucher as the friend sees it who got a link to it. */
export interface GivenCard extends Pick<UserCard, 'card_name' | 'pic_url' | 'start_time' | 'end_time' | 'number'>, GiftButtons {
  /** Who sends it. */
  avatar: string
  nickname: string
  /** Nobody has taken it yet. */
  is_waiting?: boolean
  /** The card itself, for its sender and for who has taken it. */
  card?: UserCard
}

/** A card voucher as a clerk sees it. */
export interface ClerkCard extends CardFacts {
  /** Who holds it; "" for clerks of other stores. */
  name: string
  mobile: string
  created_at: string
  /** 0: the clerk's stores may not write it off. */
  is_store_permission: Flag
}

/** One write-off of a card voucher. */
export interface ClerkHistory {
  id: number
  use_number: number
  clerked_at: string
  store_name: string
  clerk_user: string
}
