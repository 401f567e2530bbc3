import type { ListPage } from '@/core/records/list'
import type { GroupDetail, OpenGroup, OwnGroup, PintuanGoods } from '@/core/records/pintuan'
import type { PosterChoice, PosterSetup } from '@/core/records/poster'
import type { DrawnPoster } from './poster'
import { post, record, route } from './route'

type Id = number | string

/** Group buying. */
export const pt = {
  detail: record<{ id: Id }, { detail: PintuanGoods; pintuan_list: OpenGroup[] }>('pt/detail'),
  /** With `pintuan_id` the poster invites to that group, else to the goods. */
  poster_config: record<{ goods_id?: Id; pintuan_id?: Id }, PosterSetup>('pt/poster-config'),
  poster_generate: record<{ goods_id?: Id; pintuan_id?: Id } & PosterChoice, DrawnPoster>('pt/poster-generate'),
  group: record<{ id: Id }, { detail: GroupDetail }>('pt/group'),
  rules: route<unknown, { rules: string }>('pt/rules'),
  /** The visitor's groups; `status` 0 all of them, or as in `GroupStatus`. */
  order_list: route<{ status: number; page: number }, ListPage<OwnGroup>>('pt/order-list'),
  order_preview: post('pt/order-preview'),
  order_submit: post('pt/order-submit'),
}
