import type { CatItem } from '@/core/records/category'
import { route } from './route'

export const cat = {
  /** The whole tree of categories. */
  list: route<{ cat_id?: number | string }, { list: CatItem[] }>('cat/list'),
}
