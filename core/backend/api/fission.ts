import type { FissionClaim, FissionLogRow, FissionSetting, FissionWall, StaffContact } from '@/core/records/fission'
import type { PurchaseNotice } from '@/core/records/goods'
import type { DrawnPoster } from './poster'
import { post, record, route } from './route'

type Id = number | string

/** The red-packet wall: friends fill its places, and stages of it bring rewards. */
export const fission = {
  setting: route<unknown, FissionSetting>('fission/setting'),
  /** The wall of an activity, of any when `activity_id` is 0. Posted with `is_open` it also opens the shopper's packet, once. */
  activity: post<{ activity_id: Id; invite_user_id?: Id; is_open?: 1 }, FissionWall>('fission/activity'),
  /** Claims a stage; one that was claimed before answers again. */
  unite: post<{ activity_log_id: Id; reward_id: Id }, FissionClaim>('fission/unite'),
  log: route<{ page: number }, { list: FissionLogRow[]; contact?: StaffContact }>('fission/log'),
  purchase: route<unknown, PurchaseNotice[]>('fission/purchase'),
  poster: record<{ activity_id: Id }, DrawnPoster>('fission/poster'),
  /** Tells that somebody came in through WeChat. */
  wechat: route('fission/wechat'),
  order_preview: post('fission/order-preview'),
  order_submit: post('fission/order-submit'),
}
