import type { FavoriteGoods } from '@/core/records/favorite'
import type { ListPage } from '@/core/records/list'
import type { ShopCard } from '@/core/records/shop'
import type { TopicItem } from '@/core/records/topic'
import { post, route } from './route'

type Id = number | string

export interface FavoriteQuery {
  /** One of the reply's categories; 0 for all. */
  cat_id?: Id
  /** An item's `status_type`; 0 for all. */
  status?: number
  /** Marks older than this one: the next page stays right when some of this one are deleted. */
  before?: number
  /** Only this item, as it is by now. */
  goods_id?: Id
}

export const favorite = {
  goods: route<FavoriteQuery, ListPage<FavoriteGoods> & { cats?: { id: number; name: string }[] }>('favorite/goods'),
  /** Forgets goods; `user.favorite_remove` does so for one. */
  remove: post<{ goods_ids: Id[] }>('favorite/remove'),
  topics: route<unknown, { list: TopicItem[] }>('favorite/topics'),
  shops: route<unknown, { list: ShopCard[] }>('favorite/shops'),
}
