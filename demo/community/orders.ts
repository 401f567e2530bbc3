/*
 * Answers the requests for listing, opening and confirming community orders, for buyers and
 * captains alike. ordersAs first narrows the orders to those the visitor bought or hands over, and
 * the list and the detail both search only in that set. communityOrder then shapes each order for
 * the reply, leaving out goods that are gone from its count. Confirming a pickup looks the order
 * up by itself, since either side may do it.
 */
import { $api } from '@/core/backend/api'
import { toYuan } from '@/core/base/money'
import { isPaid } from '@/core/forms/order-state'
import type { CommunityOrder, CommunityOrderDetail } from '@/core/records/community'
import { Cancelling } from '@/core/records/order'
import { member, people } from '../account/users'
import { example, isFound, pageOf, refuse, serve, type Session } from '../frame'
import { isGone, paidBack, stillPaid } from '../orders/after-sale'
import { awaitsPayment, changeOrder, ordersIn, ordersOf, type BookedOrder } from '../orders/orders'
import { isListed } from '../periods'
import { activityRecord, findActivity, ordersFor } from './activities'
import { captainOf, captainRecord, ownCaptain } from './captains'

/** Goods that went back, or whose money did, are neither counted nor handed over. */
const linesLeft = (order: BookedOrder) => order.detail.filter((line) => !isGone(order, line))
/**
 * A sent order stops waiting once all its lines are gone, as nothing is left to hand over. Any
 * cancel_status other than zero takes it out too, even before the cancelling is done.
 */
export const awaitsPickUp = (order: BookedOrder) => order.is_send === 1 && !order.is_confirm && !order.cancel_status && linesLeft(order).length > 0

/**
 * Reads the number after the space: "community 6" leads to activity 6.
 */
const activityOf = ({ made_from }: BookedOrder, session: Session) => findActivity(made_from?.split(' ')[1], session)

/** An order as its buyer and its captain read it. */
export function communityOrder(order: BookedOrder, session: Session): CommunityOrder {
  const { id, order_no, created_at, cancel_status, is_pay, is_send, is_confirm, is_sale, name, mobile, remark, detail } = order
  const activity = activityOf(order, session)
  // Gives the order its number among this captain's orders in the activity: the list is reversed,
  // so its last entry becomes number 1. toReversed makes a copy and leaves the source as it is. An
  // order absent from the list would get 0.
  const before = ordersFor(activity, session, order.captain_id).toReversed()
  // Holds the same line objects as detail, which is why includes can tell below which lines are
  // gone.
  const left = linesLeft(order)
  return {
    id, order_no, created_at, cancel_status, is_pay, is_send, is_confirm, is_sale, name, mobile, remark,
    detail: detail.map((line) => ({ ...line, is_gone: left.includes(line) ? 0 : 1 })),
    no: String(before.indexOf(order) + 1),
    title: activity.title,
    activity_id: activity.id,
    user_avatar: people(session).accounts.find((one) => one.id === order.user_id)?.avatar ?? '',
    num: left.reduce((sum, { num }) => sum + num, 0),
    total_price: toYuan(stillPaid(order)),
  }
}

/**
 * A cancelling that is asked for but not done leaves the order open, so it stays in the lists by
 * progress.
 */
const isOpen = (order: BookedOrder) => order.cancel_status !== Cancelling.done
/** Which orders a list shows, by `status`. */
const orderStates: ((order: BookedOrder) => boolean)[] = [
  () => true,
  awaitsPayment,
  (order) => isOpen(order) && isPaid(order) && !order.is_send,
  awaitsPickUp,
  (order) => isOpen(order) && order.is_confirm === 1 && !order.is_sale,
  (order) => isOpen(order) && order.is_sale === 1,
  (order) => !isOpen(order),
]

/** The visitor's own orders, or those that the visitor hands over. */
function ordersAs(isBuyer: boolean, session: Session): BookedOrder[] {
  // Orders without a captain_id were not bought through a captain and are left out.
  if (isBuyer) return ordersOf(member(session).id, session).filter(({ captain_id }) => captain_id)
  const { user_id } = ownCaptain(session)
  return ordersIn(0, session).filter(({ captain_id }) => captain_id === user_id)
}

serve($api.community.order_list, ({ is_user, status, keyword, activity_id, page, ...period }, session) => {
  const isBuyer = Number(is_user) === 1
  // The status is a position in orderStates: 3 shows what awaits pickup. An unknown or unreadable
  // one falls back to the first entry, which shows everything.
  const holds = orderStates[Number(status)] ?? orderStates[0]!
  const found = ordersAs(isBuyer, session).filter((order) => {
    // A buyer searches by the captain's mobile number, a captain by the activity's title or the
    // buyer's mobile number.
    const words = isBuyer ? [captainOf(order.captain_id, session)?.mobile] : [activityOf(order, session).title, order.mobile]
    // Without an activity_id, or with 0, orders of every activity pass.
    const isAsked = !Number(activity_id) || order.made_from === `community ${activity_id}`
    return holds(order) && isAsked && isFound(keyword, ...words) && isListed(period, order.created_at)
  })
  // Cut to one page first, so that only the orders shown are worked out in full.
  const { list, pagination } = pageOf(found, page)
  return { list: list.map((order) => communityOrder(order, session)), pagination }
})

serve($api.community.order_detail, ({ id, is_user }, session): { detail: CommunityOrderDetail } => {
  // Somebody else's order gets the same answer as one that does not exist.
  const order = ordersAs(Number(is_user) === 1, session).find((one) => one.id === Number(id)) ?? refuse('订单不存在')
  const { auto_cancel, waits_until, total_goods_original_price, full_reduce_price, coupon_discount_price, total_pay_price } = order
  return {
    detail: {
      ...communityOrder(order, session),
      auto_cancel, total_goods_original_price, full_reduce_price, coupon_discount_price, total_pay_price,
      refund_price: toYuan(paidBack(order)),
      middleman: captainRecord(captainOf(order.captain_id, session), session),
      end_at: activityRecord(activityOf(order, session), session).end_at,
      is_waiting: waits_until && isOpen(order) ? 1 : 0,
    },
  }
})

serve($api.community.order_confirm, ({ id }, session) => {
  const user = member(session)
  // The order needs a captain, and the visitor has to be its buyer or that captain.
  const order = ordersIn(0, session).find((one) => one.id === Number(id) && one.captain_id && [one.user_id, one.captain_id].includes(user.id))
  if (!order) refuse('订单不存在')
  // Buyer and captain may both confirm that the goods were picked up. The second time changes nothing.
  if (!order.is_confirm) {
    // Stops orders that are not sent yet, are being cancelled or have no goods left.
    if (!awaitsPickUp(order)) refuse('订单状态已变化，请刷新后再试')
    changeOrder(order, { is_confirm: 1 })
  }
  return { order: communityOrder(order, session) }
})

example('/plugins/community/order/order', { is_user: 1 })
example('/plugins/community/order-detail/order-detail', { id: 707 })
