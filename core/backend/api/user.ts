import type { UserInfo } from '@/core/records/user'
import type { UserCenterConfig } from '@/core/records/user-center'
import { route } from './route'

export const user = {
  user_info: route<unknown, UserInfo>('user/user_info'),
  center: route<unknown, { title: string; data: UserCenterConfig }>('user/center'),
  favorite_add: route<{ goods_id: number | string }>('user/favorite-add'),
  favorite_remove: route<{ goods_id: number | string }>('user/favorite-remove'),
}
