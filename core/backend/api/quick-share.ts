import type { ListPage } from '@/core/records/list'
import type { Material, MaterialTab } from '@/core/records/quick-share'
import type { DrawnPoster } from './poster'
import { record, route } from './route'

/** What shoppers can share about the mall and its goods. */
export const quick_share = {
  /** `sort` counts for goods: 1 and 2 newest goods, 3 and 4 newest material, 5 and 6 sales; the even ones turn the order round. */
  list: route<{ type: MaterialTab; sort: number; page: number }, ListPage<Material>>('quick-share/list'),
  poster: record<{ id?: number | string }, DrawnPoster>('quick-share/poster'),
}
