import type { StoreDetail, StoreItem } from '@/core/records/store'
import { record, route } from './route'

export const store = {
  /** The mall's stores, or those that a word names or that take one of the shopper's card vouchers. */
  list: route<{ keyword?: string; card_id?: number | string }, { list: StoreItem[] }>('store/list'),
  detail: record<{ id: number | string }, StoreDetail>('store/detail'),
}
