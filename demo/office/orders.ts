import { $api } from '@/core/backend/api'
import { isAmount, toCents, toYuan } from '@/core/base/money'
import { timeText } from '@/core/base/time'
import { issuesOf } from '@/core/forms/order-state'
import type { StoreOrder } from '@/core/records/clerk'
import type { CurrentIssue, OfficeOrder, OrderState } from '@/core/records/office'
import { Cancelling, PayBy, SendBy, type OrderGoodsLine, type PayType } from '@/core/records/order'
import { addressesOf } from '../account/addresses'
import { cityDelivery } from '../config/stores'
import { people } from '../account/users'
import { returnDeposits } from '../activities/advance'
import { isFound, pageOf, refuse, type Session } from '../frame'
import { shelves } from '../goods/goods'
import { mallConfig } from '../config/mall'
import { isUnsettled, reachesMall } from '../orders/after-sale'
import { awaitsPayment, cancelOrder, changeOrder, isReady, isUntouched, ordersIn, type BookedOrder } from '../orders/orders'
import { sendTypesOf } from '../orders/delivery'
import { dueIssue, endEarly, payBack, putOff } from '../orders/issues'
import { orderRecord } from '../orders/shipping'
import { isListed } from '../periods'
import { checkSeen } from '../seen'
import { serveOffice, serveOwner } from '../staff/office'

const checkOrder = (order: BookedOrder, session: Session, seen?: string, wanted?: Partial<OfficeOrder>) =>
  checkSeen(seen, officeOrder(order, session), (now) => `订单刚刚变为${now.status_text}，￥${now.total_pay_price}`, wanted)

/** An order of a shop; another shop's is none. Who changes it tells what was `seen` of it. */
export function orderOf(id: number | string, session: Session, shop: number, seen?: string): BookedOrder {
  const order = ordersIn(shop, session).find((one) => one.id === Number(id)) ?? refuse('订单不存在')
  checkOrder(order, session, seen)
  return order
}

export const officeLine = (line: OrderGoodsLine): StoreOrder['detail'][number] => ({ ...line, total_price: line.goods_info.total_price })

function currentIssue(order: BookedOrder): CurrentIssue | undefined {
  const issue = dueIssue(order)
  return issue && { ...issue, send_content: issue.send_time, is_confirm: issue.is_confirm || (issue.is_send && order.is_confirm) }
}

/**
 * Whether an order can go by express. Goods that are only picked up or brought by riders can't, nor can those that a
 * captain hands over.
 */
function canTravel({ send_type, sign, taken }: BookedOrder, session: Session): boolean {
  if (send_type === SendBy.express) return true
  const { items } = shelves(session)
  const canBeSent = ({ goods_id }: { goods_id: number }) => {
    const item = items.find(({ id }) => id === goods_id)
    return !item || sendTypesOf(item).includes(SendBy.express)
  }
  return send_type !== SendBy.automatic && sign !== 'booking' && sign !== 'community' && taken.every(canBeSent)
}

/** What is paid in cash; for the mall's own orders it is somebody's word alone that it was, the buyer's or a clerk's. */
const cashNames: Partial<Record<PayType, string>> = { [PayBy.onDelivery]: '货到付款', [PayBy.cash]: '到店付款' }

/** What the shop should know before it pays back. What buyers pay a shop in cash never passes through the mall. */
export function refundNote(order: BookedOrder): string | undefined {
  if (!reachesMall(order)) return order.is_pay ? '买家付的是现金，请您直接退给买家' : '买家还没有付款，您不用退钱'
  const cash = cashNames[order.pay_type]
  return cash && `${cash}订单，请核对是否收到货款`
}

const isInAfterSale = (order: BookedOrder) => order.after_sales.some(isUnsettled)

/** What only some ways of delivery need. */
function deliveryOf(order: BookedOrder, session: Session): Partial<OfficeOrder> {
  if (order.send_type === SendBy.city) {
    const buyer = people(session).accounts.find(({ id }) => id === order.user_id)
    const { latitude, longitude } = order.place ?? (buyer && addressesOf(session, buyer).find(({ address }) => address === order.address)) ?? {}
    const contact_way = mallConfig(session).mall.setting.contact_tel ?? ''
    return { latitude, longitude, city: { address: cityDelivery.address.address, contact_way, explain: '两小时内送达' } }
  }
  const [parcel, ...others] = order.detailExpress
  if (!parcel?.express_no || others.length || order.detail.length === 1) return {}
  return { express: parcel.express, express_no: parcel.express_no }
}

/** An order as the shop reads it. */
export function officeOrder(order: BookedOrder, session: Session): OfficeOrder & Pick<StoreOrder, 'clerk_id' | 'detail'> {
  const { accounts } = people(session)
  const nicknameOf = (id?: number) => accounts.find((one) => one.id === id)?.nickname ?? ''
  const nickname = nicknameOf(order.user_id)
  const { plugin_data, detail, handedOver, ...record } = { ...orderRecord(order), handedOver: order.handedOver }
  const weekly = plugin_data.extra?.weekly_buy
  const now_express = currentIssue(order)
  return {
    ...record,
    ...deliveryOf(order, session),
    detail: detail.map(officeLine),
    // A periodic purchase is on its way from its first issue on.
    is_send: issuesOf(order).some(({ is_send }) => is_send) ? 1 : record.is_send,
    plugin_data: { ...plugin_data, extra: weekly && { weekly_buy: { ...weekly, now_express } } },
    nickname,
    user: { nickname },
    member_discount_price: record.member_deduction_price_count,
    is_show_express: order.send_type === SendBy.automatic ? 0 : 1,
    have_refund: isInAfterSale(order) ? 1 : 0,
    refund_note: refundNote(order),
    action_status: { is_edit_address: isUntouched(order) && !order.cancel_status && canTravel(order, session) ? 1 : 0 },
    clerk_id: handedOver?.clerk_id ?? 0,
    clerk: handedOver && { nickname: nicknameOf(handedOver.clerk_id) },
    orderClerk: handedOver && { created_at: timeText(handedOver.at), clerk_remark: handedOver.remark },
  }
}

const isOpen = (order: BookedOrder) => !order.cancel_status
const orderStates: Record<OrderState, (order: BookedOrder) => boolean> = {
  all: () => true,
  unpaid: awaitsPayment,
  unsent: (order) => isOpen(order) && isReady(order) && !order.is_send,
  sent: (order) => isOpen(order) && order.is_send === 1 && !order.is_confirm,
  received: (order) => isOpen(order) && order.is_confirm === 1 && !order.is_sale,
  done: (order) => isOpen(order) && order.is_sale === 1,
  cancelling: (order) => order.cancel_status === Cancelling.asked,
  closed: (order) => order.cancel_status === Cancelling.done,
}

serveOffice((api) => api.order_list, (search, session, shop) => {
  const holds = orderStates[search.state as OrderState] ?? orderStates.all
  const found = ordersIn(shop, session).filter((order) => {
    const names = shop ? [] : [order.name, ...order.detail.map(({ goods_info }) => goods_info.name)]
    return holds(order) && isListed(search, order.created_at) && isFound(search.keyword, order.order_no, ...names)
  })
  const newest = found.toSorted((a, b) => b.created_at.localeCompare(a.created_at))
  const { list, pagination } = pageOf(newest, search.page)
  return { list: list.map((order) => officeOrder(order, session)), pagination }
})

serveOffice((api) => api.order_detail, ({ id }, session, shop) => officeOrder(orderOf(id, session, shop), session))

/** Steps are taken in their order and once; whoever comes late or again is told. */
export function must(holds: boolean, why = '订单状态已变化，请核对') {
  if (!holds) refuse(why)
}

/** Yuan with at most two decimals, in cents. */
export const readAmount = (text: string | undefined) => (isAmount(text ?? '') ? toCents(text) : refuse('请输入正确的金额'))

serveOffice((api) => api.order_price, ({ id, seen, price, express_price }, session, shop) => {
  const order = orderOf(id, session, shop)
  const before = toCents(order.total_pay_price) - toCents(order.express_price)
  const now = order.sign === 'gift' ? before : readAmount(price)
  const express = readAmount(express_price)
  const wanted = { express_price: toYuan(express), total_pay_price: toYuan(now + express) }
  checkOrder(order, session, seen, wanted)
  must(isOpen(order) && !order.is_pay && !order.is_send)
  changeOrder(order, { ...wanted, back_price: toYuan(toCents(order.back_price) + before - now) })
})

serveOffice((api) => api.order_cancel, ({ id, seen }, session, shop) => {
  const order = orderOf(id, session, shop, seen)
  must(isOpen(order) && isUntouched(order))
  cancelOrder(order, session, true)
  returnDeposits(session)
})

serveOffice((api) => api.order_answer, ({ id, seen, agrees, reason = '' }, session, shop) => {
  const order = orderOf(id, session, shop, seen)
  must(order.cancel_status === Cancelling.asked)
  if (agrees !== '1' && !reason.trim()) refuse('请输入拒绝理由')
  if (agrees === '1') payBack(order, session)
  else changeOrder(order, { cancel_status: Cancelling.none })
  changeOrder(order, { cancel_data: { ...order.cancel_data, answer: { agrees: agrees === '1' ? 1 : 0, reason: reason.trim() } } })
})

serveOffice((api) => api.order_confirm, ({ id, seen }, session, shop) => {
  const order = orderOf(id, session, shop, seen)
  must(isOpen(order) && order.is_send === 1 && !order.is_confirm)
  // Whoever pays on delivery has paid by now.
  changeOrder(order, { is_confirm: 1, is_pay: 1 })
})

serveOwner($api.app_admin.order_remark, ({ id, seen, remark: seller_remark = '' }, session) => {
  if (seller_remark.length > 15) refuse('备注最多15个字')
  const order = orderOf(id, session, 0)
  checkSeen(seen, order, (now) => (now.seller_remark ? `备注刚刚改为“${now.seller_remark}”` : '备注刚刚被删除'), { seller_remark })
  changeOrder(order, { seller_remark })
})

serveOwner($api.app_admin.order_delay, ({ id, seen, week_number, is_delay }, session) => {
  const order = orderOf(id, session, 0, seen)
  putOff(order, week_number, Number(is_delay) ? 1 : 0)
})

serveOwner($api.app_admin.order_stop, ({ id, seen }, session) => {
  const order = orderOf(id, session, 0, seen)
  must(isOpen(order))
  endEarly(order, session)
})
