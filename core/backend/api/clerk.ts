import type { ClerkFigures, StoreCard, StoreOrder } from '@/core/records/clerk'
import type { ListPage } from '@/core/records/list'
import type { Flag } from '@/core/records/order'
import { record, route } from './route'

type One = { id: number | string }
/** `state`: 0 all, 1 not verified yet, 2 verified. */
type Search = { state: number; keyword: string; page: number }

/** What a clerk sees of the orders and cards of their own stores; verifying them is done under `order` and `card`. */
export const clerk = {
  /** `is_mall`: the clerk works for the mall itself, not for a merchant. */
  index: route<unknown, { is_mall: Flag; is_scan_code_pay: Flag }>('clerk/index'),
  order_list: route<Search, ListPage<StoreOrder>>('clerk/order-list'),
  card_list: route<Search, ListPage<StoreCard>>('clerk/card-list'),
  /** One order or card. What the buyer asks for after the sale only stands in the list, which also calls a card's name differently. */
  order_detail: record<One, Omit<StoreOrder, 'refund'>>('clerk/order-detail'),
  card_detail: record<One, Omit<StoreCard, 'name'>>('clerk/card-detail'),
  /** `num`: 1 today, 2 yesterday, 3 the last seven days, 4 the last thirty. */
  statistics: route<{ num: number }, ClerkFigures>('clerk/statistics'),
}
