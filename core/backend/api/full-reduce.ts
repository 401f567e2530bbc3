import type { FullReduce, GoodsListItem } from '@/core/records/goods'
import type { ListPage } from '@/core/records/list'
import { route } from './route'

export const full_reduce = {
  /** An amount off from a spending threshold, and the goods that count for it. Without an id the one that runs. */
  goods: route<{ activity_id?: number | string; keyword?: string; page?: number }, ListPage<GoodsListItem> & { full_reduce?: FullReduce }>(
    'full-reduce/goods',
  ),
}
