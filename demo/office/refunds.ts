import { toCents } from '@/core/base/money'
import { needsParcel } from '@/core/forms/order-state'
import type { OfficeRefund, ReturnAddress } from '@/core/records/office'
import { RefundStatus, RefundType } from '@/core/records/refund'
import { addressesOf } from '../account/addresses'
import { isFound, pageOf, refuse, type Session } from '../frame'
import { afterSaleState, isUnsettled, type AfterSale } from '../orders/after-sale'
import { casesOf, changeRefund, payBack, receiveReturn, refundRecord, type Case } from '../orders/after-sale-pages'
import { ordersIn } from '../orders/orders'
import { isListed } from '../periods'
import { checkSeen } from '../seen'
import { admin, serveOffice } from '../staff/office'
import { must, officeLine, officeOrder, readAmount, refundNote } from './orders'

export const requestsIn = (shop: number, session: Session) =>
  casesOf(ordersIn(shop, session)).toSorted((a, b) => b.one.created_at.localeCompare(a.one.created_at))

/** A request to a shop; another shop's is none. Who decides on it tells what was `seen` of it. */
export function requestOf(id: string, session: Session, shop: number, seen?: string): Case {
  const found = requestsIn(shop, session).find(({ one }) => one.id === Number(id)) ?? refuse('售后申请不存在')
  checkSeen(seen, officeRefund(found), (now) => `售后刚刚变为${now.status_text}`)
  return found
}

const isAgreed = ({ status }: AfterSale) => status === RefundStatus.agreed
const awaitsReceipt = (one: AfterSale) => isAgreed(one) && one.is_send === 1 && !one.is_confirm
const awaitsMoney = (one: AfterSale) => isAgreed(one) && one.type !== RefundType.exchange && one.is_confirm === 1 && !one.is_refund
const isGoingOn = (one: AfterSale) => isAgreed(one) && isUnsettled(one)

export function officeRefund(found: Case): OfficeRefund {
  const { order, one } = found
  const hasExchanged = isAgreed(one) && one.type === RefundType.exchange && one.is_confirm === 1
  const status_text = hasExchanged ? '已换货' : afterSaleState(one, order).status_text
  const { name, mobile, address, send_type, order_no, select_date } = order
  return {
    ...refundRecord(found),
    order_no,
    select_date,
    order: { name, mobile, address, send_type },
    status_text,
    status_cn: status_text,
    refund_status_cn: status_text,
    refund_note: refundNote(order),
    detail: order.detail.filter(({ id }) => id === one.line_id).map(officeLine),
    action_status: {
      is_show_apply: one.status === RefundStatus.asked ? 1 : 0,
      is_show_cancel_refund: isGoingOn(one) ? 1 : 0,
      is_show_confirm: awaitsReceipt(one) && one.type === RefundType.return ? 1 : 0,
      is_show_refund: awaitsMoney(one) ? 1 : 0,
    },
  }
}

const states: Record<string, (one: AfterSale) => boolean> = {
  new: ({ status }) => status === RefundStatus.asked,
  buyer: (one) => isGoingOn(one) && !one.is_send,
  shop: (one) => isGoingOn(one) && one.is_send === 1,
  done: (one) => !isUnsettled(one) && one.status !== RefundStatus.withdrawn,
}

serveOffice((api) => api.refund_list, (search, session, shop) => {
  const holds = states[search.state]
  const found = requestsIn(shop, session).filter(({ order, one }) => {
    const names = shop ? [] : [order.name, ...order.detail.map(({ goods_info }) => goods_info.name)]
    return (!holds || holds(one)) && isListed(search, one.created_at) && isFound(search.keyword, order.order_no, ...names)
  })
  const { list, pagination } = pageOf(found, search.page)
  return { list: list.map(officeRefund), pagination }
})

serveOffice((api) => api.refund_detail, ({ id }, session, shop) => {
  const found = requestOf(id, session, shop)
  return { detail: officeRefund(found), order: officeOrder(found.order, session) }
})

/** The merchants' return addresses. They are entered in the mall's web back office. */
const shopAddresses: Record<number, ReturnAddress[]> = {
  1: [{ id: 1, name: '南坡果园', mobile: '400-000-0001', address: '浙江省台州市临海市', address_detail: '涌泉镇梅岘村 18 号' }],
}

function returnAddresses(session: Session, shop: number): ReturnAddress[] {
  if (shop) return shopAddresses[shop] ?? []
  return addressesOf(session, admin(session), true).map(({ id, name, mobile, address, detail }) => ({
    id, name, mobile, address: address.slice(0, -detail.length), address_detail: detail,
  }))
}

serveOffice((api) => api.return_address, (_, session, shop) => ({ list: returnAddresses(session, shop) }))

serveOffice((api) => api.refund_answer, ({ id, seen, code, reason = '', address_id }, session, shop) => {
  const found = requestOf(id, session, shop, seen)
  const { order, one } = found
  if (code === '0') {
    if (!reason.trim()) refuse('请输入拒绝理由')
    must(one.status === RefundStatus.asked || isGoingOn(one), '售后状态已变化，请核对')
    // The returned goods are in stock again, so the money has to be paid back.
    if (one.type === RefundType.return && one.is_confirm) refuse('已经收到退回的商品，不能取消售后')
    // Once the goods have left, the shop would have them and the money.
    return changeRefund(found, { status: RefundStatus.refused, merchant_remark: reason.trim(), reopened_at: one.sent_at && Date.now() })
  }
  must(one.status === RefundStatus.asked, '售后状态已变化，请核对')
  const comesBack = one.type !== RefundType.money
  must(Number(code) === (comesBack ? (needsParcel(order) ? 1 : 4) : 3), '请按售后类型处理')
  const to = code === '1' ? (returnAddresses(session, shop).find((one) => one.id === Number(address_id)) ?? refuse('请选择退货地址')) : undefined
  changeRefund(found, {
    status: RefundStatus.agreed,
    is_send: comesBack && needsParcel(order) ? 0 : 1,
    is_confirm: comesBack ? 0 : 1,
    returnTo: to && { refund_name: to.name, refund_mobile: to.mobile, refund_address: to.address + to.address_detail },
  })
})

serveOffice((api) => api.refund_receive, ({ id, seen }, session, shop) => {
  const found = requestOf(id, session, shop, seen)
  must(awaitsReceipt(found.one) && found.one.type === RefundType.return, '售后状态已变化，请核对')
  receiveReturn(found, session)
})

serveOffice((api) => api.refund_pay, ({ id, seen, price }, session, shop) => {
  const found = requestOf(id, session, shop, seen)
  must(awaitsMoney(found.one), '售后状态已变化，请核对')
  const cents = readAmount(price)
  const most = toCents(found.one.refund_price)
  if (cents > most) refuse(`退款金额不能超过￥${found.one.refund_price}`)
  if (!cents && most) refuse('退款金额要大于0')
  payBack(found, session, cents)
})
