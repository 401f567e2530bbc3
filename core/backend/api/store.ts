import type { StoreDetail, StoreItem } from '@/core/records/store'
import { route } from './route'

export const store = {
  /** The mall's stores, or those that a word names. */
  list: route<{ keyword?: string }, { list: StoreItem[] }>('store/list'),
  detail: route<{ id: number | string }, StoreDetail>('store/detail'),
}
