import type { ActivityHome } from '@/core/records/activity'
import type { CommentCount, GoodsComment } from '@/core/records/comment'
import type { GoodsForm } from '@/core/records/form'
import type { GoodsListItem, GoodsSpecification, HotGoods, OwnGoods, PluginSign, RecommendStyle } from '@/core/records/goods'
import type { ListPage } from '@/core/records/list'
import type { PosterSetup } from '@/core/records/poster'
import { post, record, route } from './route'

type Id = number | string

export interface GoodsListQuery {
  page?: number
  cat_id?: Id
  /** 1: in the order of the categories right below `cat_id`; each item then tells its own. */
  by_cat?: number
  /** A shop's goods only; 0 for the mall's own. */
  mch_id?: Id
  /** Goods on which this coupon can be spent. */
  coupon_id?: Id
  /** 1: goods that members get for less. */
  is_member?: Id
  keyword?: string
  /** 1 the mall's order, 2 newest, 3 by price, 4 by sales. */
  sort?: number
  /** By price: 1 cheapest first, 2 dearest first. */
  sort_type?: number
}

export const goods = {
  detail: record<{ id: Id; plugin?: string }, { goods: OwnGoods }>('goods/detail'),
  /** The form that is filled in before some goods are bought. */
  form_data: record<{ id: Id; goods_num: Id }, { customization_data: GoodsForm }>('goods/form-data'),
  /** What the specification picker needs for an item of a list. */
  attr: record<{ id: Id; mch_id?: Id }, GoodsSpecification>('goods/attr'),
  list: route<GoodsListQuery, ListPage<GoodsListItem>>('goods/list'),
  /** What an activity's home page shows besides its goods. */
  activity_home: route<{ sign: PluginSign }, ActivityHome>('goods/activity-home'),
  /** What an activity sells; `cat_id` is one of its own categories. */
  activity_list: route<{ sign: PluginSign; cat_id?: Id; keyword?: string; page?: number }, ListPage<GoodsListItem>>('goods/activity-list'),
  /** What most shoppers look for, for the search page. */
  hot_search: route<unknown, { list: HotGoods[] }>('goods/hot-search'),
  /** Tells the shopper when the item's sale starts, through these message templates. */
  remind: post<{ goods_id: Id; template_message_list: string[] }>('goods/remind'),
  new_recommend: route<{ goods_id?: Id; type?: 'goods' | 'order_pay' | 'cart' }, { list: GoodsListItem[]; comment_style: RecommendStyle }>(
    'goods/new-recommend',
  ),
  /** `status` is the kind's `index`. The kinds may come as `comment_count`, too. */
  comments: route<
    { goods_id: Id; status?: number; page?: number },
    ListPage<GoodsComment> & { commentCount?: CommentCount[]; comment_count?: CommentCount[] }
  >('goods/comments'),
  /** What an item's poster can look like; `poster.goods_new` draws it. */
  poster: record<{ goods_id?: Id }, PosterSetup>('goods/poster'),
  /** The item's link in the shop's video channel. */
  video_number: record<{ goods_id: Id }, { article_url: string }>('goods/video-number'),
}
