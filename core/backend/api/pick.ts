import type { PickActivity, PickGoods, PickHome, PoolRow } from '@/core/records/pick'
import { post, record, route } from './route'

type Id = number | string

/** Any-pick: what was gathered waits in a pool until it makes whole sets. */
export const pick = {
  index: route<unknown, PickHome>('pick/index'),
  detail: record<{ id: Id }, { goods: PickGoods }>('pick/detail'),
  /** The pool, and the activity while it goes on; without an id that is the present one. */
  pond: route<{ pick_activity_id?: Id }, { activity?: PickActivity; pond: PoolRow[] }>('pick/pond'),
  /** Puts pieces of a variant into the pool, once for each token. */
  add: post<{ goods_id: Id; attr: Id; num: Id; token?: string }>('pick/add'),
  edit: post<{ id: number; num: number }>('pick/edit'),
  delete: post<{ ids: number[] }>('pick/delete'),
  order_preview: post('pick/order-preview'),
  order_submit: post('pick/order-submit'),
}
