import { formButton } from '@/components/orders/order-words'
import { isClosed, isPaid, issuesOf, weeklyOf } from '@/core/forms/order-state'
import type { OfficeOrder, OfficeRefund } from '@/core/records/office'
import { Cancelling, SendBy } from '@/core/records/order'
import { RefundStatus, RefundType } from '@/core/records/refund'

/** What can be done with an order or with an after-sale request: in a dialog, or on a page of its own. */
export type OfficeAct =
  | 'confirm' | 'price' | 'cancel' | 'remark' | 'agreeCancel' | 'refuseCancel' | 'stop' | 'delay'
  | 'agree' | 'refuse' | 'endRefund' | 'receive' | 'pay' | 'reason'
  | 'send' | 'changeSend' | 'express' | 'address' | 'clerk' | 'afterSale' | 'form'

export interface Button {
  act: OfficeAct
  text: string
  isMain: boolean
}

export interface Place {
  isOwner: boolean
  isDetail: boolean
  /** The list's tab of after-sale requests. */
  tab?: string
}

export const issueOf = (order: OfficeOrder) => weeklyOf(order)?.now_express

// Shared facts.
const isOpen = (order: OfficeOrder) => order.cancel_status === Cancelling.none && !isClosed(order)
/** A periodic purchase counts as sent from its first issue on; its next one waits all the same. */
const isUnsent = (order: OfficeOrder) => (issueOf(order)?.is_send ?? order.is_send) === 0
const waits = (order: OfficeOrder) => isOpen(order) && isUnsent(order)
/** What goes out by itself, such as codes, is nobody's to send. */
const canSend = (order: OfficeOrder) => waits(order) && isPaid(order) && !order.is_waiting && order.send_type !== SendBy.automatic
const canPrice = (order: OfficeOrder) => waits(order) && order.is_pay === 0
/** Goods that have left can't be taken back by cancelling. */
const canCancel = (order: OfficeOrder) => waits(order) && order.is_send === 0 && !order.detailExpress.length
const canReaddress = (order: OfficeOrder) => {
  const { is_edit_address } = order.action_status ?? {}
  return is_edit_address === undefined ? canCancel(order) && order.send_type !== SendBy.automatic : is_edit_address === 1
}
const isOnItsWay = (order: OfficeOrder) => isOpen(order) && order.is_send === 1 && order.is_confirm === 0
const canChangeSend = (order: OfficeOrder) => isOnItsWay(order) && order.detailExpress.length > 0 && !weeklyOf(order)
const isFollowed = ({ send_type, detailExpress }: OfficeOrder) => send_type === SendBy.express && detailExpress.some(({ express_no }) => express_no)
const isInAfterSale = (order: OfficeOrder) => order.have_refund === 1 && order.is_sale === 0

/** A periodic purchase of which nothing is left to send can't be ended early. */
const canStop = (order: OfficeOrder) => {
  const issues = issuesOf(order)
  return Boolean(weeklyOf(order)) && isOnItsWay(order) && (!issues.length || issues.some(({ is_send }) => !is_send))
}

const changeSendText = ({ send_type }: OfficeOrder) => (send_type === SendBy.city ? '修改配送员' : '修改物流')

type Rule = [act: OfficeAct, text: string, applies: boolean, isMain?: boolean]
const dueButtons = (rules: Rule[]): Button[] => rules.flatMap(([act, text, applies, isMain = false]) => (applies ? [{ act, text, isMain }] : []))

function ownersOrder(order: OfficeOrder, { isDetail }: Place): Rule[] {
  const asks = order.cancel_status === Cancelling.asked
  const issue = issueOf(order)
  const isFetched = order.send_type === SendBy.pickup
  const hasMore = moreButtons(order, true).length > 0
  return [
    ['stop', '中断交易', isDetail && canStop(order)],
    ['agreeCancel', '同意', asks, true],
    ['refuseCancel', '拒绝', asks],
    ['price', '修改价格', canPrice(order), true],
    ['confirm', '确认收货', isOnItsWay(order) && !isUnsent(order) && !issue?.is_confirm, true],
    ['express', '查看物流', isFollowed(order) && !(isDetail && hasMore), true],
    ['address', '修改地址', isOpen(order) && canReaddress(order)],
    ['afterSale', '售后中', isInAfterSale(order)],
    ['cancel', '强制取消', canCancel(order)],
    ['delay', issue?.is_delay ? '取消顺延' : '顺延', canSend(order) && issue?.is_send === 0],
    ['remark', '备注', !hasMore],
    ['send', '发货', canSend(order) && !isFetched, true],
    ['clerk', '核销', canSend(order) && isFetched, true],
    ['form', formButton(order), order.customization_status === 1],
  ]
}

function merchantsOrder(order: OfficeOrder, { isDetail }: Place): Rule[] {
  const asks = order.cancel_status === Cancelling.asked
  const changesSend = canChangeSend(order) && (isDetail || !order.have_refund)
  return [
    ['agreeCancel', '同意', asks, true],
    ['refuseCancel', '拒绝', asks],
    ['price', '修改价格', canPrice(order), true],
    ['changeSend', '修改物流', changesSend, true],
    ['send', '发货', canSend(order), true],
    ['afterSale', '售后中', isInAfterSale(order)],
    ['cancel', '取消订单', canCancel(order)],
    ['address', '修改地址', order.action_status?.is_edit_address === 1],
    ['agreeCancel', '退款', isDetail && order.status_text === '待退款', true],
    ['form', formButton(order), order.customization_status === 1],
  ]
}

/** What stands behind "更多", so that the row of a sent order stays short. */
export function moreButtons(order: OfficeOrder, isOwner: boolean): Button[] {
  if (!isOwner || !order.action_status || !canChangeSend(order)) return []
  return dueButtons([['changeSend', changeSendText(order), true], ['remark', '备注', true], ['express', '查看物流', isFollowed(order)]])
}

/** The replacement of an exchange goes out once the buyer has sent the goods back, which only follows a yes. */
export const sendsAgain = ({ status = RefundStatus.agreed, is_send, is_confirm, type }: OfficeRefund) =>
  Number(status) === RefundStatus.agreed && is_send === 1 && is_confirm === 0 && Number(type) === RefundType.exchange

function ownersRefund(refund: OfficeRefund, { tab }: Place): Rule[] {
  const { is_show_confirm, is_show_refund, is_show_cancel_refund, is_show_apply } = refund.action_status ?? {}
  return [
    // Sending the replacement confirms the receipt; confirmed by itself, it would leave nothing to send.
    ['receive', '确认收货', is_show_confirm === 1 && !sendsAgain(refund), true],
    ['pay', '退款', is_show_refund === 1, true],
    ['endRefund', '取消售后', is_show_cancel_refund === 1, tab === 'all' || tab === 'buyer'],
    ['send', '发货', sendsAgain(refund), true],
    ['agree', '同意', is_show_apply === 1, true],
    ['refuse', '拒绝', is_show_apply === 1],
    ['reason', '售后理由', true],
    ['express', '物流详情', Boolean(refund.express_no)],
    ['form', formButton(refund), refund.customization_status === 1],
  ]
}

function merchantsRefund(refund: OfficeRefund, { isDetail, tab }: Place): Rule[] {
  const { status_text = '', is_send, is_confirm, is_refund } = refund
  const status = Number(refund.status)
  const type = Number(refund.type)
  const isAgreed = status === RefundStatus.agreed
  const hasEnded = is_refund === 1 || ['已换货', '已退款'].includes(status_text)
  return [
    ['pay', '退款', status_text === '待退款' && type !== RefundType.exchange && (isDetail || (isAgreed && is_confirm === 1)), true],
    ['receive', '确认收货', !isDetail && isAgreed && is_send === 1 && is_confirm === 0 && type === RefundType.return, true],
    ['send', '发货', sendsAgain(refund), true],
    ['endRefund', '取消售后', isAgreed && !hasEnded, isDetail ? !['待商家处理', '待退款'].includes(status_text) : tab === 'buyer'],
    ['agree', '同意', status === RefundStatus.asked, true],
    ['refuse', '拒绝', status === RefundStatus.asked],
    ['reason', '售后理由', true],
    ['form', formButton(refund), refund.customization_status === 1],
  ]
}

/** The buttons of a record, in their order. An owner's record without `action_status` has none. */
export function buttonsOf(record: { order: OfficeOrder } | { refund: OfficeRefund }, place: Place): Button[] {
  const { action_status } = 'order' in record ? record.order : record.refund
  if (place.isOwner && !action_status) return []
  if ('order' in record) return dueButtons((place.isOwner ? ownersOrder : merchantsOrder)(record.order, place))
  return dueButtons((place.isOwner ? ownersRefund : merchantsRefund)(record.refund, place))
}
