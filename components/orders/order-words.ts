import { isClosed, isPaid, isPickUp, issuesOf } from '@/core/forms/order-state'
import { Cancelling, PayBy, SendBy, type Order, type OrderGoodsLine } from '@/core/records/order'
import { RefundStatus, RefundType, type Refund } from '@/core/records/refund'
import { buildAddress } from '@/core/screens/address'

export const payTypeText = (order: Pick<Order, 'pay_type'>): string =>
  ['', '线上支付', '货到付款', '余额支付', '现金', 'pos机'][Number(order.pay_type)] ?? ''

/** How a buyer gets the money of a cancelled order back. */
export const refundText = ({ pay_type }: Partial<Pick<Order, 'pay_type'>>) => (pay_type === PayBy.balance ? '退回账户余额' : '由商家退还')

/** How goods travel without a carrier, which the shop may have put into words. */
export const otherWayText = (content?: string) => `物流信息: 其它方式${content ? `(${content})` : ''}`

/** Whether the buyer's next step is to send the goods back. Whoever gets money alone keeps them. */
export const sendsBack = ({ status, type, is_send }: Pick<Refund, 'status' | 'type' | 'is_send'>) =>
  Number(status) === RefundStatus.agreed && Number(type) !== RefundType.money && is_send === 0

/** The state as the back end words it, unless the order is closed. */
export const stateText = (order: Pick<Order, 'new_status' | 'status_text'>) => (isClosed(order) ? '已关闭' : order.status_text)

/** What the shop has said to a buyer who wanted to cancel. */
export function cancelAnswer({ cancel_data }: Pick<Order, 'cancel_data'>): { label: string; reason: string } | undefined {
  const { agrees, reason } = cancel_data?.answer ?? {}
  return reason ? { label: agrees ? '同意取消理由' : '拒绝取消理由', reason } : undefined
}

const isLastIssue = (order: Order) => issuesOf(order).filter((issue) => !issue.is_send).length < 2
/** Whether some issues of a periodic purchase have left already. */
export const isUnderWay = (order: Order) => issuesOf(order).some((issue) => issue.is_send)

/** A gift that the buyer sends. Its receivers say where it goes, and have orders of their own. */
export const isSentGift = (order: Pick<Order, 'sign' | 'send_type'>) => order.sign === 'gift' && order.send_type === SendBy.automatic

/** Whether an order brings its buyer something; member cards and forms don't. */
export const hasDelivery = (order: Pick<Order, 'sign' | 'send_type'>) => !['vip_card', 'diy'].includes(order.sign) && !isSentGift(order)

/** Whether the buyer may ask for the money of an order that was not sent yet. */
export const canAskRefund = (order: Order) =>
  isPaid(order)
  && !order.is_send
  && !order.detailExpressRelation.length
  && Number(order.status) === 1
  && order.cancel_status !== Cancelling.done
  && isLastIssue(order)
  && order.sign !== 'gift'

/** Said before an order is cancelled: who wants to drop one of several items has to know that the others go with it. */
export const allGo = ({ goods_num = 1 }: Partial<Pick<Order, 'goods_num'>>) => (goods_num > 1 ? `订单里的${goods_num}件商品会一起取消，` : '')

/** What a line of a sent order offers: asking for after-sale, the request that was made, or nothing. */
export function afterSaleOf(order: Order, line: OrderGoodsLine | undefined): 'apply' | 'made' | '' {
  if (!line || !order.is_send) return ''
  if (line.is_show_apply_refund && order.goods_type !== 'ecard' && isLastIssue(order)) return 'apply'
  return line.refund ? 'made' : ''
}

export const actionTexts = { cancel: '取消订单', pay: '去支付', invite: '邀请好友', gifts: '查看礼物', code: '核销码', confirm: '确认收货', review: '评价' }
export type OrderAction = keyof typeof actionTexts

/** What the buyer can do with an order from the list. */
export function actionsOf(order: Order): OrderAction[] {
  if (isClosed(order) || order.cancel_status) return []
  if (!isPaid(order)) return ['cancel', 'pay']
  if (isSentGift(order)) return ['gifts']
  if (!order.is_send && order.is_waiting) return ['invite']
  // Captains know their neighbours by their phone numbers.
  if (!order.is_send) return isPickUp(order) && order.sign !== 'community' ? ['code'] : []
  if (!order.is_confirm) return ['confirm']
  return order.is_comment || order.sign === 'gift' ? [] : ['review']
}

/** What the button to an order's form is called; not every back end says so. */
export const formButton = ({ btn_name }: { btn_name?: string }) => btn_name || '表单详情'

/** The form that was filled in for an order, or for one of its lines. Those who sell say where they stand. */
export function formPage(order: { form_record_id?: number; detail: { id: number }[] }, position?: 'clerk' | 'mch', line?: number) {
  const { form_record_id: id, detail } = order
  return buildAddress('/plugins/diy/detail/detail', { id, order_detail_id: line ?? (id ? undefined : detail[0]?.id), position })
}
