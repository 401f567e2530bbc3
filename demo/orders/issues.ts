import { toCents, toYuan } from '@/core/base/money'
import { timeText } from '@/core/base/time'
import { today } from '@/core/forms/days'
import { issuesOf } from '@/core/forms/order-state'
import { Cancelling, ParcelBy, type Flag, type OrderExpress, type WeeklyIssue } from '@/core/records/order'
import { moveBalance } from '../account/balance'
import { newCode } from '../account/cards'
import { people, type Account } from '../account/users'
import { keep, refuse, type Session } from '../frame'
import { putBack } from '../goods/goods'
import { dayWords } from './data/rhythm'
import { cancelOrder, changeOrder, handOver, isReady, type BookedOrder } from './orders'
import { takeBack } from './presents'

// A periodic purchase is paid once and delivered in issues, each of which is sent, received or put off by itself.

/**
 * The next issue to leave; those that were put off come at the end. Once all have left, the last that is still on its way.
 * Nothing for other orders.
 */
export function dueIssue(order: BookedOrder): WeeklyIssue | undefined {
  const issues = issuesOf(order)
  const open = issues.filter(({ is_send }) => !is_send)
  return open.find(({ is_delay }) => !is_delay) ?? open[0] ?? issues.findLast(({ is_confirm }) => !is_confirm) ?? issues.at(-1)
}

export const issueOf = (order: BookedOrder, week_number: number | string) =>
  issuesOf(order).find((one) => one.week_number === Number(week_number)) ?? refuse('没有这一期')

const openOf = (order: BookedOrder) => issuesOf(order).filter(({ is_send }) => !is_send)

function checkOpen(order: BookedOrder) {
  if (order.cancel_status === Cancelling.asked) refuse('退款申请处理中，暂时不能操作')
  if (!isReady(order) || order.cancel_status) refuse('订单状态已变化，请核对')
}

/** Issues that are put off follow after the last of the cycle, in their order; all others keep their first day. */
function plan(order: BookedOrder) {
  const issues = issuesOf(order)
  const days = (order.deliveries ?? []).map(dayWords)
  let last = Math.max(issues.length - 1, ...issues.map(({ is_send, send_time }) => (is_send ? days.indexOf(send_time) : 0)))
  for (const issue of openOf(order)) issue.send_time = days[issue.is_delay ? ++last : issue.week_number - 1] ?? ''
}

/** Puts an issue off, or takes that back as long as its first day has not passed. */
export function putOff(order: BookedOrder, week_number: number | string, is_delay: Flag) {
  const issue = issueOf(order, week_number)
  checkOpen(order)
  if (issue.is_send) refuse('这一期已经发出，不能顺延')
  if (issue.is_delay > 1) refuse('超时顺延的期次不能取消顺延')
  if (issue.is_delay && !is_delay && (order.deliveries?.[issue.week_number - 1] ?? '') < today()) refuse('原来的配送日期已经过了，不能取消顺延')
  issue.is_delay = is_delay
  plan(order)
}

export function sendIssue(order: BookedOrder, parcel: Partial<OrderExpress>, week_number: number | string = dueIssue(order)!.week_number) {
  const issue = issueOf(order, week_number)
  checkOpen(order)
  if (issue.is_send) refuse('订单状态已变化，请核对')
  Object.assign(issue, {
    is_send: 1,
    is_delay: 0,
    express: { id: order.id * 10 + issue.week_number, send_type: ParcelBy.carrier, created_at: timeText(), ...parcel },
  })
  if (!openOf(order).length) changeOrder(order, { is_send: 1 })
}

/** The buyer has an issue; with the last of them the order is received. */
export function confirmIssue(order: BookedOrder, week_number: number | string) {
  const issue = issueOf(order, week_number)
  if (issue.is_confirm) return
  checkOpen(order)
  if (!issue.is_send) refuse('这一期还没有发出')
  Object.assign(issue, { is_confirm: 1, confirm_time: timeText() })
  if (issuesOf(order).every(({ is_confirm }) => is_confirm)) changeOrder(order, { is_confirm: 1 })
}

const codes = keep(() => new Map<string, string>())
/**
 * The code that the buyer shows at the counter to be handed an order, or one issue of it. An order's number would not do,
 * because anybody can guess it.
 */
export function counterCode(order: BookedOrder, issue: WeeklyIssue | undefined, session: Session): string {
  const key = `${order.id}-${issue?.week_number ?? ''}`
  const known = codes(session)
  if (!known.has(key)) known.set(key, newCode())
  return known.get(key)!
}

/** What a code at the counter stands for. */
export function behindCode(code: string, session: Session) {
  const [key] = [...codes(session)].find(([, known]) => known === code) ?? refuse('没有这个核销码')
  const [id, week_number] = key.split('-') as [string, string]
  return { id, week_number }
}

/** Who has handed out what at the counter: the order, or one issue of it. */
export const handedOverOf = (order: BookedOrder, issue?: WeeklyIssue) => (issue ? order.issuesHandedOver?.[issue.week_number] : order.handedOver)

/** A clerk hands an order over at the counter; of a periodic purchase only the issue that was shown. */
export function handOut(order: BookedOrder, issue: WeeklyIssue | undefined, clerk: Account, remark = '') {
  if (!issue) return handOver(order, clerk, remark)
  sendIssue(order, { send_type: ParcelBy.other }, issue.week_number)
  order.issuesHandedOver = { ...order.issuesHandedOver, [issue.week_number]: { clerk_id: clerk.id, at: Date.now(), remark } }
  confirmIssue(order, issue.week_number)
}

/** Ends a periodic purchase early: what has not left is paid back, the rest stays bought. */
export function endEarly(order: BookedOrder, session: Session) {
  const issues = issuesOf(order)
  const open = openOf(order).length
  if (!open || open === issues.length || order.cancel_status === Cancelling.done) refuse('订单状态已变化，请核对')
  const partOf = (amount: unknown) => Math.floor((toCents(amount as string) * open) / issues.length)
  const back = partOf(order.total_pay_price)
  const freight = partOf(order.express_price)
  const user = people(session).accounts.find(({ id }) => id === order.user_id)!
  moveBalance(user, back, '交易中断，退回未发货的期次', session, order.order_no)
  const lines = order.taken.map((_, at) => ({ at, part: open / issues.length }))
  takeBack(order, { lines, kept: toCents(order.total_pay_price) - back, why: '交易中断' }, session)
  const taken = order.taken.map((one) => {
    const rest = (one.num * open) / issues.length
    putBack(one.goods_id, one.row_id, rest, session)
    return { ...one, num: one.num - rest }
  })
  const express_list = issues.filter(({ is_send }) => is_send)
  Object.assign(order.plugin_data.extra!.weekly_buy!, { express_list, origin_week_number: express_list.length })
  const { discount_list = [] } = order.plugin_data
  order.plugin_data.discount_list = [...discount_list, { id: 0, label: '未发货期次商品退款', value: toYuan(back - freight) }]
  // What went back is no longer part of what was paid, or an after-sale request would pay it a second time.
  changeOrder(order, {
    is_send: 1,
    is_confirm: express_list.every(({ is_confirm }) => is_confirm) ? 1 : 0,
    cancel_status: Cancelling.none,
    taken,
    total_pay_price: toYuan(toCents(order.total_pay_price) - back),
    express_price: toYuan(toCents(order.express_price) - freight),
  })
}

/** The buyer may ask for the last issue's money when all others have left. */
export const isAtLastIssue = (order: BookedOrder) => issuesOf(order).length > 1 && openOf(order).length === 1

/** Gives a buyer who asked for it what the shop still owes. */
export const payBack = (order: BookedOrder, session: Session) => (isAtLastIssue(order) ? endEarly(order, session) : cancelOrder(order, session))
