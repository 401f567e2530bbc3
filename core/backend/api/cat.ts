import type { CatDisplay, CatItem } from '@/core/records/category'
import { route } from './route'

export const cat = {
  /** The whole tree of categories, and how the mall shows it. */
  list: route<unknown, { list: CatItem[]; cat_style: CatDisplay }>('cat/list'),
}
