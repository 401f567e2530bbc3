import type { UserInfo } from '@/core/records/user'
import { route } from './route'

export const user = {
  user_info: route<unknown, UserInfo>('user/user_info'),
  center: route<unknown, { title: string; data: Record<string, any> }>('user/center'),
  favorite_add: route<{ goods_id: number | string }>('user/favorite-add'),
  favorite_remove: route<{ goods_id: number | string }>('user/favorite-remove'),
}
