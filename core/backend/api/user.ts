import type { ListPage } from '@/core/records/list'
import type { IntegralRecord, UserInfo } from '@/core/records/user'
import type { UserCenterConfig } from '@/core/records/user-center'
import { post, route } from './route'

export const user = {
  user_info: route<unknown, UserInfo>('user/user_info'),
  center: route<unknown, { title: string; data: UserCenterConfig }>('user/center'),
  /** The movements of the shopper's points; `type` 0 all, 1 gained, 2 spent. */
  integral_log: route<{ type: number; page: number }, ListPage<IntegralRecord>>('user/integral-log'),
  favorite_add: post<{ goods_id: number | string }>('user/favorite-add'),
  favorite_remove: post<{ goods_id: number | string }>('user/favorite-remove'),
}
