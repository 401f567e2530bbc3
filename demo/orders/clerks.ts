import { $api } from '@/core/backend/api'
import type { ClerkOrder } from '@/core/records/order'
import { member, type Account } from '../account/users'
import { example, keep, refuse, serve, type Session } from '../frame'
import { handOver, isPaid, isReady, orders, ordersOf, payInCash, type BookedOrder } from './orders'
import { shown } from './shipping'

const worksAt = ({ clerkAt }: Account, order: BookedOrder) => clerkAt.includes(Number(order.store?.id))

/** The order that a clerk has scanned. */
function scanned(id: string, clerk: Account, session: Session): BookedOrder {
  if (!clerk.clerkAt.length) refuse('无核销权限')
  const order = orders(session).find((one) => one.id === Number(id)) ?? refuse('订单不存在')
  if (order.send_type !== 1) refuse('这个订单不是到店自提')
  // It may have been cancelled since, because nobody paid.
  return ordersOf(order.user_id, session).find((one) => one === order)!
}

const forClerk = (order: BookedOrder, clerk: Account): ClerkOrder => ({
  ...shown(order),
  clerk_id: order.handedOver?.clerk_id ?? 0,
  is_clerk_permission: worksAt(clerk, order),
})

serve($api.order.clerk_detail, ({ id }, session) => {
  const clerk = member(session)
  if (!clerk.clerkAt.length) return { detail: null, msg: '无核销权限' }
  return { detail: forClerk(scanned(id, clerk, session), clerk), msg: '' }
})

/** The calls by which orders were paid at the counter. */
const cashedBy = keep(() => new Map<number, string | undefined>())

serve($api.order.clerk_affirm_pay, ({ id, token }, session) => {
  const clerk = member(session)
  const order = scanned(id, clerk, session)
  if (order.cancel_status) refuse('订单已取消，不能收款')
  // The buyer may have paid on the phone since, or to somebody else.
  if (order.is_pay && (!token || cashedBy(session).get(order.id) !== token)) refuse('订单已付款，请勿重复收款')
  if (!order.is_pay) {
    payInCash(order, session)
    cashedBy(session).set(order.id, token)
  }
  return { detail: forClerk(order, clerk) }
})

serve($api.order.clerk, ({ id, clerk_remark, token }, session) => {
  const clerk = member(session)
  const order = scanned(id, clerk, session)
  if (order.cancel_status) refuse('订单已取消，不能核销')
  if (!worksAt(clerk, order)) refuse('无该门店核销权限')
  if (!isPaid(order)) refuse('订单还没有付款')
  if (!isReady(order)) refuse('还没有成团，成团后才能提货')
  // The same call again, after a lost answer, is no second one; nobody else may hand the goods over again, nor the same clerk's other phone.
  if (order.handedOver && (!token || order.handedOver.token !== token)) refuse('订单已核销，请勿重复交付')
  if (!order.handedOver) handOver(order, clerk, clerk_remark, token)
  return { detail: forClerk(order, clerk) }
})

// A clerk is no shopper: the shopper who opens it is told so.
example('/pages/order/clerk/clerk', { id: 1021 })
