import type { Order, OrderGoodsLine, WeeklyBuy } from '@/core/records/order'

/** Flags arrive as numbers or as text. */
const is = (flag: unknown, value = 1) => flag !== '' && flag !== null && flag !== undefined && Number(flag) === value

export const payTypeText = (order: Pick<Order, 'pay_type'>): string =>
  ['', '线上支付', '货到付款', '余额支付', '现金', 'pos机'][Number(order.pay_type)] ?? ''

export const isClosed = (order: Pick<Order, 'new_status'>) => Number(order.new_status) > 1

/** Cash on delivery counts as paid. */
export const isPaid = (order: Pick<Order, 'is_pay' | 'pay_type'>) => is(order.is_pay) || is(order.pay_type, 2)

/** Physical goods that the buyer fetches from a store. */
export const isPickUp = (order: Pick<Order, 'send_type' | 'goods_type'>) =>
  is(order.send_type) && ['goods', 'form-goods'].includes(order.goods_type)

/** The state as the back end words it, unless the order is closed. */
export const stateText = (order: Pick<Order, 'new_status' | 'status_text'>) => (isClosed(order) ? '已关闭' : order.status_text)

/** What the shop has said to a buyer who wanted to cancel. */
export function cancelAnswer({ cancel_data }: Pick<Order, 'cancel_data'>): { label: string; reason: string } | undefined {
  const { agrees, reason } = cancel_data?.answer ?? {}
  return reason ? { label: is(agrees) ? '同意取消理由' : '拒绝取消理由', reason } : undefined
}

/** The state worked out from the flags, for screens that do not take the back end's words. */
export function flagText(order: Order): string {
  if (is(order.is_sale) && !isClosed(order)) return '已完成'
  if (is(order.cancel_status, 2)) return '申请取消'
  if (isClosed(order)) return '已关闭'
  if (is(order.is_pay) && !is(order.is_send) && order.detailExpress.length) return '部分发货'
  if (!is(order.is_pay)) return '待付款'
  if (!is(order.is_send)) return '待发货'
  return is(order.is_confirm) ? '已收货' : '待收货'
}

/** What a periodic purchase tells besides; nothing for other orders. */
export const weeklyOf = <Weekly extends WeeklyBuy>({ sign, plugin_data }: { sign: string; plugin_data: { extra?: { weekly_buy?: Weekly } } }) =>
  sign === 'weekly_buy' ? plugin_data.extra?.weekly_buy : undefined
const issuesOf = (order: Order) => weeklyOf(order)?.express_list ?? []

const isLastIssue = (order: Order) => issuesOf(order).filter((issue) => !is(issue.is_send)).length < 2
/** Whether some issues of a periodic purchase have left already. */
export const isUnderWay = (order: Order) => issuesOf(order).some((issue) => is(issue.is_send))

/** A gift that the buyer sends. Its receivers say where it goes, and have orders of their own. */
export const isSentGift = (order: Pick<Order, 'sign' | 'send_type'>) => order.sign === 'gift' && is(order.send_type, 3)

/** Whether the buyer may ask for the money of an order that was not sent yet. */
export const canAskRefund = (order: Order) =>
  isPaid(order) &&
  !is(order.is_send) &&
  !order.detailExpressRelation.length &&
  is(order.status) &&
  !is(order.cancel_status) &&
  isLastIssue(order) &&
  order.sign !== 'gift'

/** What a line of a sent order offers: asking for after-sale, the request that was made, or nothing. */
export function afterSaleOf(order: Order, line: OrderGoodsLine | undefined): 'apply' | 'made' | '' {
  if (!line || !is(order.is_send)) return ''
  if (is(line.is_show_apply_refund) && order.goods_type !== 'ecard' && isLastIssue(order)) return 'apply'
  return line.refund ? 'made' : ''
}

export const actionTexts = { cancel: '取消订单', pay: '去支付', invite: '邀请好友', gifts: '查看礼物', code: '核销码', confirm: '确认收货', review: '评价' }
export type OrderAction = keyof typeof actionTexts

/** What the buyer can do with an order from the list. */
export function actionsOf(order: Order): OrderAction[] {
  if (isClosed(order) || Number(order.cancel_status)) return []
  if (!isPaid(order)) return ['cancel', 'pay']
  if (isSentGift(order)) return ['gifts']
  if (!is(order.is_send) && is(order.is_waiting)) return ['invite']
  if (!is(order.is_send)) return isPickUp(order) ? ['code'] : []
  if (!is(order.is_confirm)) return ['confirm']
  return is(order.is_comment) || order.sign === 'gift' ? [] : ['review']
}

/** The record of the form that was filled in for an order, or for one of its lines. */
export const formPage = (order: Order, more = '') => `/plugins/diy/detail/detail?id=${order.form_record_id ?? ''}${more}`
