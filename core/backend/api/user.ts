import type { ListPage } from '@/core/records/list'
import type { IntegralRecord, UserInfo } from '@/core/records/user'
import type { UserCenterConfig } from '@/core/records/user-center'
import { route } from './route'

export const user = {
  user_info: route<unknown, UserInfo>('user/user_info'),
  /** The page's blocks, or the settings of its fixed layout, lie in a `data` of their own beside the title. */
  center: route<unknown, { title: string; data: UserCenterConfig }>('user/center'),
  /** The movements of the shopper's points; `type` 0 all, 1 gained, 2 spent. */
  integral_log: route<{ type: number; page: number }, ListPage<IntegralRecord>>('user/integral-log'),
  /** Marks goods as a favourite. This and the next are asked by GET, and may come twice. */
  favorite_add: route<{ goods_id: number | string }>('user/favorite-add'),
  favorite_remove: route<{ goods_id: number | string }>('user/favorite-remove'),
}
