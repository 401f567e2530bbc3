import type { CommunityOrder } from '@/core/records/community'
import { people } from '../account/users'
import type { Session } from '../frame'
import type { BookedOrder } from '../orders/orders'
import { findActivity, ordersFor } from './activities'

export const activityOf = ({ made_from }: BookedOrder, session: Session) => findActivity(made_from?.split(' ')[1], session)

/** An order as its buyer and its captain read it. */
export function communityOrder(order: BookedOrder, session: Session): CommunityOrder {
  const { id, order_no, created_at, cancel_status, is_pay, is_send, is_confirm, is_sale, name, mobile, remark, goods_num, detail } = order
  const activity = activityOf(order, session)
  const before = ordersFor(activity, session, order.captain_id).toReversed()
  return {
    id, order_no, created_at, cancel_status, is_pay, is_send, is_confirm, is_sale, name, mobile, remark, detail,
    no: String(before.indexOf(order) + 1),
    title: activity.title,
    activity_id: activity.id,
    user_avatar: people(session).accounts.find((one) => one.id === order.user_id)?.avatar ?? '',
    num: goods_num,
    total_price: order.total_pay_price,
  }
}
