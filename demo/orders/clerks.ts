import { $api } from '@/core/backend/api'
import { toCents, toYuan } from '@/core/base/money'
import { isPaid } from '@/core/forms/order-state'
import { SendBy, type ClerkOrder, type WeeklyIssue } from '@/core/records/order'
import { member, type Account } from '../account/users'
import { example, refuse, serve, takeOnce, type Session } from '../frame'
import { checkSeen } from '../seen'
import { behindCode, counterCode, dueIssue, handedOverOf, handOut, issueOf } from './issues'
import { isReady, mayGoBack, orders, ordersOf, payInCash, type BookedOrder } from './orders'
import { orderRecord } from './shipping'

export const worksAt = ({ clerkAt }: Account, order: BookedOrder) => clerkAt.includes(Number(order.store?.id))

/** The order that a clerk has scanned. */
function scanned(id: string, clerk: Account, session: Session): BookedOrder {
  if (!clerk.clerkAt.length) refuse('无核销权限')
  const order = orders(session).find((one) => one.id === Number(id)) ?? refuse('订单不存在')
  if (order.send_type !== SendBy.pickup) refuse('这个订单不是到店自提')
  // `ordersOf` brings the order up to date. It may have been cancelled since, because nobody paid.
  return ordersOf(order.user_id, session).find((one) => one === order)!
}

/** What of the order is fetched: the issue that the code names, else the one that is due; undefined for all of it. */
const fetchedNow = (order: BookedOrder, week_number?: string) =>
  week_number && order.sign === 'weekly_buy' ? issueOf(order, week_number) : dueIssue(order)

function forClerk(order: BookedOrder, clerk: Account, issue?: WeeklyIssue): ClerkOrder {
  const is_clerk_permission = worksAt(clerk, order)
  const nobody = { name: '', mobile: '', address: '', order_form: undefined, detail: order.detail.map((line) => ({ ...line, form_data: undefined })) }
  const clerk_id = handedOverOf(order, issue)?.clerk_id ?? 0
  const told = { ...orderRecord(order), ...(!is_clerk_permission && nobody), clerk_id, is_clerk_permission }
  const weekly = order.plugin_data.extra?.weekly_buy
  if (!issue || !weekly) return told
  // The page at the counter wants the freight of one issue, and multiplies it by their number.
  const express_price = toYuan(Math.round(toCents(order.express_price) / weekly.origin_week_number!))
  return { ...told, express_price, plugin_data: { extra: { weekly_buy: { ...weekly, now_express: issue } } } }
}

serve($api.order.clerk_detail, (asked, session) => {
  const clerk = member(session)
  if (!clerk.clerkAt.length) return { detail: undefined, msg: '无核销权限' }
  const { id, week_number } = 'code' in asked ? behindCode(asked.code, session) : asked
  const order = scanned(id, clerk, session)
  return { detail: forClerk(order, clerk, fetchedNow(order, week_number)), msg: '' }
})

serve($api.order.clerk_affirm_pay, ({ id, seen, token }, session) => {
  const clerk = member(session)
  const order = scanned(id, clerk, session)
  takeOnce(token, session, () => {
    if (!worksAt(clerk, order)) refuse('无该门店核销权限')
    // Nobody else would have seen the money.
    if (order.user_id === clerk.id) refuse('不能给自己的订单收款，请找其他店员')
    if (order.cancel_status) refuse('订单已取消，不能收款')
    // The buyer may have paid on the phone since, or to somebody else.
    if (order.is_pay) refuse('订单已付款，请勿重复收款')
    // It would go back to the balance, whether or not there ever was any cash.
    if (mayGoBack(order, session)) refuse('还没有成团，请顾客在手机上付款')
    checkSeen(seen, order, (now) => `应付金额刚刚变为￥${now.total_pay_price}`)
    payInCash(order, session)
  })
  return { detail: forClerk(order, clerk, dueIssue(order)) }
})

serve($api.order.clerk, ({ id, week_number, code, clerk_remark, token }, session) => {
  const clerk = member(session)
  const order = scanned(id, clerk, session)
  const issue = takeOnce(token, session, () => {
    if (order.cancel_status) refuse('订单已取消，不能核销')
    if (!worksAt(clerk, order)) refuse('无该门店核销权限')
    if (!isPaid(order)) refuse('订单还没有付款')
    if (!isReady(order)) refuse('还没有成团，成团后才能提货')
    const due = fetchedNow(order, week_number)
    if (code !== counterCode(order, due, session)) refuse('请扫描顾客出示的核销码')
    // Nobody else may hand the goods over again, nor the same clerk's other phone.
    if (handedOverOf(order, due)) refuse('订单已核销，请勿重复交付')
    handOut(order, due, clerk, clerk_remark)
    return due
  })
  return { detail: forClerk(order, clerk, issue) }
})

// In the journey through all pages a shopper opens this page, and is told that only clerks may use it.
example('/pages/order/clerk/clerk', { id: 1021 })
