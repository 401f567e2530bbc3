import type { BargainCut, BargainDetail, BargainGoods, BargainLook, BargainOrder, BargainResult } from '@/core/records/bargain'
import type { CheckoutReceipt } from '@/core/records/checkout'
import type { ListPage } from '@/core/records/list'
import type { PosterChoice, PosterSetup } from '@/core/records/poster'
import type { DrawnPoster } from './poster'
import { post, record, route, type Changed } from './route'

type Id = number | string

/** Bargains: somebody starts one, and friends cut the price down. */
export const bargain = {
  detail: record<{ id: Id }, { goods: BargainGoods }>('bargain/detail'),
  poster_config: record<{ goods_id?: Id }, PosterSetup>('bargain/poster-config'),
  poster_generate: record<{ goods_id?: Id } & PosterChoice, DrawnPoster>('bargain/poster-generate'),
  /** Starts a bargain, or finds the one that is under way. A refusal carries a `BargainLimit` when this week's are used up. */
  start: post<{ goods_id: Id; goods_attr_id: Id }, Changed<{ id: number }>>('bargain/start'),
  activity: record<{ id: Id }, { detail: BargainDetail; list?: BargainCut[]; bargainImg?: BargainLook }>('bargain/activity'),
  /** The visitor's one cut; asked for again it answers the same. */
  cut: post<{ id: Id }, BargainResult | null>('bargain/cut'),
  rules: route<unknown, { rules: string }>('bargain/rules'),
  order_list: route<{ page: number }, ListPage<BargainOrder>>('bargain/order-list'),
  /** The checkout at the price that was reached. */
  order_preview: post('bargain/order-preview'),
  order_submit: post<unknown, CheckoutReceipt>('bargain/order-submit'),
}
