import { isClosed, isPaid } from '@/core/forms/order-state'
import type { OfficeOrder, OfficeRefund } from '@/core/records/office'
import { Cancelling } from '@/core/records/order'
import { issueOf } from './buttons'

/** The first text whose rule holds. */
const firstThatHolds = (...rules: [holds: boolean, text: string | undefined][]) => rules.find(([holds]) => holds)?.[1] ?? ''

/** Nothing is sent before others have joined the buyer's group. */
const awaitsOthers = (order: OfficeOrder) => order.is_waiting === 1 && order.is_send === 0

/** Where an order stands, as the owner's list says it. */
export function ownersState(order: OfficeOrder): string {
  const { is_sale, cancel_status, is_send, is_pay, is_confirm, detailExpress } = order
  const issue = issueOf(order)
  const issueText = issue && firstThatHolds([issue.is_confirm === 1, '已收货'], [issue.is_send === 1, '待收货'], [true, '待发货'])
  return firstThatHolds(
    [is_sale === 1 && !isClosed(order), '已完成'],
    [cancel_status === Cancelling.asked, '待退款'],
    [isClosed(order), '已关闭'],
    [!isPaid(order), '待付款'],
    [awaitsOthers(order), order.status_text],
    [issueText !== undefined, issueText ?? ''],
    [is_send === 0 && is_pay === 1 && detailExpress.length > 0, '部分发货'],
    [is_send === 0, '待发货'],
    [is_confirm === 0, '待收货'],
    [is_confirm === 1, '已收货'],
  )
}

/** Where an order stands, as a merchant's list says it. */
export function merchantsState(order: OfficeOrder): string {
  const { is_sale, cancel_status, is_send, is_confirm } = order
  return firstThatHolds(
    [is_sale === 1, '已完成'],
    [cancel_status === Cancelling.done, '已取消'],
    [cancel_status === Cancelling.asked, '待退款'],
    [!isPaid(order), '待付款'],
    [awaitsOthers(order), order.status_text],
    [is_send === 0, '待发货'],
    [is_confirm === 0, '待收货'],
    [is_confirm === 1, '已收货'],
  )
}

/** Where an order stands, as the head of a merchant's order says it. */
export function merchantsHead(order: OfficeOrder): string {
  const { is_sale, cancel_status, is_send, is_confirm } = order
  return firstThatHolds(
    [is_sale === 1, '已完成'],
    [cancel_status === Cancelling.asked, '取消订单 待处理'],
    [cancel_status === Cancelling.done, '订单已取消'],
    [!isPaid(order), '等待买家付款'],
    [awaitsOthers(order), order.status_text],
    [is_send === 0, '等待卖家发货'],
    [is_confirm === 0, '卖家已发货'],
    [is_confirm === 1, '买家已收货'],
  )
}

export const refundKind = ({ type }: OfficeRefund) => ['', '退货退款', '换货', '仅退款'][Number(type)] ?? ''

/** The next step that an order takes by itself: the seconds until then, and what it is. */
export function nextStep(order: OfficeOrder): { left: number; text: string } | undefined {
  const { auto_confirm, auto_cancel, auto_sales, is_send, is_confirm, is_sale } = order
  if (auto_confirm > 0 && is_send === 1 && is_confirm === 0) return { left: auto_confirm, text: '自动确认收货' }
  if (auto_cancel > 0 && !isPaid(order)) return { left: auto_cancel, text: '自动删除' }
  if (auto_sales > 0 && is_sale === 0 && is_confirm === 1) return { left: auto_sales, text: '自动完成订单' }
  return undefined
}

/** "剩余2天9分自动确认收货": hours are left out beside days. */
export function stepText({ left, text }: { left: number; text: string }): string {
  const minutes = Math.max(0, Math.ceil(left / 60))
  const days = Math.floor(minutes / 1440)
  const hours = Math.floor(minutes / 60) % 24
  const time = days ? `${days}天` : hours ? `${hours}小时` : ''
  return `剩余${time}${minutes % 60}分${text}`
}
