/*
 * Takes an after-sale request from the buyer's form to its end: the buyer asks, withdraws or sends
 * goods back through endpoints, and the shop answers on a desk page. A request lives in the
 * after_sales of its order, so functions pass both around as a pair. Once it is filed, its changes
 * go through changeRefund, which also updates the order. A return runs from asked through agreed,
 * sent and received to paid back; an exchange ends when the goods are received, and refundActs
 * reads from the request's fields which step is open to the shop.
 */
import { $api } from '@/core/backend/api'
import { toCents, toYuan } from '@/core/base/money'
import { needsParcel } from '@/core/forms/order-state'
import { RefundStatus, RefundType, type Refund, type RefundForm } from '@/core/records/refund'
import { moveBalance } from '../account/balance'
import { movePoints } from '../account/points'
import { member, people } from '../account/users'
import { desk, safe } from '../desk'
import { example, pageOf, refuse, serve, serveOnce, type Session } from '../frame'
import { putBack } from '../goods/goods'
import { checkPictures } from '../upload'
import { afterSaleState, isGone, isUnsettled, newRequest, paidFor, pointsFor, reachesMall, stillPaid, type AfterSale } from './after-sale'
import { changeOrder, orders, ordersOf, type BookedOrder } from './orders'
import { takeBack } from './presents'

const refundKinds: Record<RefundType, string> = { [RefundType.return]: '退货退款', [RefundType.exchange]: '换货', [RefundType.money]: '仅退款' }
export const carriers = ['拾光速运', '山风快递', '青鸟邮政', '云雀速递']
const home = { refund_name: '拾光小集售后组', refund_mobile: '0571-00000009', refund_address: '浙江省杭州市余杭区仓前街道海创路 12 号 3 号库' }

/** A request with its order. */
export interface Case {
  order: BookedOrder
  one: AfterSale
}

export const casesOf = (all: BookedOrder[]): Case[] => all.flatMap((order) => order.after_sales.map((one) => ({ order, one })))
const ownCases = (session: Session) => casesOf(ordersOf(member(session).id, session))
/**
 * Searches the member's own orders only, so the id of somebody else's request is answered as not
 * found.
 */
const ownCase = (id: string, session: Session) => ownCases(session).find(({ one }) => one.id === Number(id)) ?? refuse('售后申请不存在')

export function refundRecord({ order, one }: Case): Required<Refund> {
  // The fields named with underscores are taken out so that told goes to the buyer without them. A
  // new internal field of AfterSale has to be added here, or it is sent along.
  const { line_id: _, sent_at: __, received_at: ___, points: ____, reopened_at: _____, returnTo, ...told } = one
  const { goods_info } = order.detail.find((line) => line.id === one.line_id)!
  // Later spreads win: a returnTo on the request replaces the default address in home, and the
  // fields of afterSaleState replace those of the same name in the request.
  return {
    ...told,
    ...afterSaleState(one, order),
    ...home,
    ...returnTo,
    order_id: order.id,
    refund_type_text: refundKinds[one.type],
    send_type: order.send_type,
    customer_name: order.name,
    refund_remark: '请不要寄到付件；包裹里放一张写有订单号的纸条，处理得更快',
    platform: order.platform,
    goods_info,
    detail: [{ goods_info }],
  }
}

/** Changes a request; its order tells of it. */
export function changeRefund({ order, one }: Case, changes: Partial<AfterSale>) {
  Object.assign(one, changes)
  // Called without changes of its own, only because a request of the order has changed.
  changeOrder(order, {})
}

/**
 * Finds the line by its id, then works with its position: paidFor, pointsFor, taken and the plugin
 * lists are all read with the same index as detail, so their order must stay the same.
 */
function lineOf(id: string, session: Session) {
  const order = ordersOf(member(session).id, session).find(({ detail }) => detail.some((line) => line.id === Number(id))) ?? refuse('订单不存在')
  const at = order.detail.findIndex((line) => line.id === Number(id))
  // A line can have earlier requests that are settled; only an unsettled one counts as open and
  // blocks the next.
  const open = order.after_sales.find((one) => one.line_id === Number(id) && isUnsettled(one))
  return { order, at, line: order.detail[at]!, open, most: paidFor(order)[at]! }
}

serve($api.refund.line, ({ id }, session) => {
  const { order, at, line, open, most } = lineOf(id, session)
  // These two lists run parallel to the order's lines, so the page gets the entry of its line
  // alone. A slice keeps it a list, and an empty one if there is no such entry.
  const { exchange_list, price_list, ...plugin_data } = order.plugin_data
  return {
    goods_info: line.goods_info,
    page_url: line.goods_info.page_url,
    plugin_data: {
      ...plugin_data,
      ...(exchange_list && { exchange_list: exchange_list.slice(at, at + 1) }),
      ...(price_list && { price_list: price_list.slice(at, at + 1) }),
    },
    is_confirm: order.is_confirm,
    sign: order.sign,
    order: { sign: order.sign },
    refund_price: toYuan(most),
    mobile: order.mobile,
    refund_id: open?.id ?? 0,
  }
})

/**
 * An exchange needs confirmed receipt and is closed to weekly_buy orders. The other kinds are
 * closed to gift orders but do not wait for the confirmation.
 */
const mayAsk = ({ sign, is_confirm }: BookedOrder, type: RefundType) => (type === RefundType.exchange ? is_confirm === 1 && sign !== 'weekly_buy' : sign !== 'gift')

/** The amount asked for, in cents. */
function readRefund(text: string | undefined, most: number): number {
  // Text that is no amount becomes -1, which is below either lower limit. That limit is one cent,
  // or 0 when nothing was paid for the line: with most at 4473, "0" is refused and "44.73" passes,
  // while with most at 0 only a zero passes.
  const cents = /^\d+(\.\d{1,2})?$/.test(text ?? '') ? toCents(text) : -1
  if (cents < Math.min(1, most)) refuse('请填写退款金额')
  return cents > most ? refuse(`最多可以退 ￥${toYuan(most)}`) : cents
}

serveOnce($api.refund.apply, (data, session) => {
  const { order, line, open, most } = lineOf(data.id, session)
  const type = Number(data.type) as RefundType
  if (open) refuse('这件商品已经在售后中')
  // The type comes from the form as a bare number, so the lookup in refundKinds also serves as the
  // test for a known kind.
  if (!line.is_show_apply_refund || order.goods_type === 'ecard' || !refundKinds[type] || !mayAsk(order, type)) refuse('这件商品不能申请售后')
  const refund_data: RefundForm['refund_data'] = JSON.parse(data.refund_data)
  if (!refund_data.cause) refuse('请选择原因')
  if (type !== RefundType.exchange && !refund_data.goods_status) refuse('请选择货物状态')
  if (!/^[\d-]{7,15}$/.test(data.mobile)) refuse('请填写联系电话')
  const pic_list: string[] = JSON.parse(data.pic_list)
  checkPictures(pic_list, session)
  // Ids are counted across the orders of all buyers, because the desk finds a request by its id
  // alone. The 0 in the maximum makes the first id 1.
  const all = casesOf(orders(session))
  // An exchange moves no money, so its amount is 0 and the price in the form is not even read.
  const one = newRequest({
    id: 1 + Math.max(0, ...all.map(({ one }) => one.id)),
    line_id: line.id,
    type,
    refund_price: toYuan(type === RefundType.exchange ? 0 : readRefund(data.refund_price, most)),
    refund_data,
    remark: data.remark.trim(),
    mobile: data.mobile,
    pic_list,
  })
  order.after_sales.push(one)
  changeOrder(order, {})
  return { id: one.id }
})

serve($api.refund.list, ({ page }, session) => {
  const { list, pagination } = pageOf(ownCases(session).toSorted((a, b) => b.one.created_at.localeCompare(a.one.created_at)), page)
  return { list: list.map(refundRecord), pagination }
})

serve($api.refund.detail, ({ id }, session) => ({ detail: refundRecord(ownCase(id, session)) }))

serve($api.refund.cancel, ({ id }, session) => {
  const found = ownCase(id, session)
  // Relies on the numeric order of RefundStatus: whatever ranks above asked counts as handled by
  // the shop.
  if (found.one.status > RefundStatus.asked) refuse('商家已经处理，不能撤销了')
  changeRefund(found, { status: RefundStatus.withdrawn })
  return { detail: refundRecord(found) }
})

serve($api.refund.express_list, () => ({ list: carriers.map((name) => ({ name })) }))

serve($api.refund.send, ({ id, express, express_no }, session) => {
  const found = ownCase(id, session)
  if (found.one.status !== RefundStatus.agreed) refuse('商家还没有同意，请先不要寄回')
  // Sending the same number again changes nothing and returns the record, so a repeated request
  // succeeds; a different number is refused.
  if (found.one.is_send && found.one.express_no !== express_no) refuse('退货单号已经填写过了')
  if (!found.one.is_send) {
    if (!carriers.includes(express)) refuse('请选择快递公司')
    if (!/^[\da-z-]{6,30}$/i.test(express_no)) refuse('请填写正确的快递单号')
    changeRefund(found, { is_send: 1, express, express_no, sent_at: Date.now() })
  }
  return { detail: refundRecord(found) }
})

/**
 * Pays back what was asked for, or less, with the points that were spent on it, and takes back what it had earned. Cash
 * that a shop has got is paid back by the shop itself.
 */
export function payBack({ order, one }: Case, session: Session, cents = toCents(one.refund_price)) {
  const at = order.detail.findIndex((line) => line.id === one.line_id)
  const user = people(session).accounts.find(({ id }) => id === order.user_id)!
  const most = paidFor(order)[at]!
  // Only the money depends on this test; points and earnings are dealt with in either case.
  if (reachesMall(order)) moveBalance(user, cents, '售后退款', session, order.order_no)
  const spent = pointsFor(order)[at]!
  // Points follow the share of the money, rounded down: 100 points on a line of 3000 cents, with
  // 1000 paid back, give 33. A line that cost no money returns them all, which also avoids a
  // division by zero.
  const points = most ? Math.floor((spent * cents) / most) : spent
  movePoints(user, points, '售后退款，退回使用的积分', session)
  // The request is not marked as paid back yet, so the amount is subtracted here by hand. Moving
  // changeRefund above this line would change what stillPaid is asked about.
  const kept = stillPaid(order) - cents
  // Whoever sends goods back keeps nothing that came with them, also where they are paid back in part.
  const part = one.type === RefundType.return || !most ? 1 : cents / most
  takeBack(order, { lines: [{ at, part }], kept, why: '售后退款' }, session)
  // Has to come before the last step, so that isGone sees the request as paid back.
  changeRefund({ order, one }, { is_refund: 1, reality_refund_price: toYuan(cents), points })
  // Somebody else can have the places of a form.
  if (order.sign === 'diy' && isGone(order, order.detail[at]!)) order.use?.giveBack()
}

const someParcel = () => ({ merchant_express: carriers[0], merchant_express_no: `SG${Date.now().toString().slice(-10)}` })

/** Takes returned goods back. They go into stock again, except in an exchange: then the new ones go out at once. */
export function receiveReturn({ order, one }: Case, session: Session, parcel: Partial<AfterSale> = needsParcel(order) ? someParcel() : {}) {
  // taken has one entry for each line in the same order as detail, so the line's position finds
  // what left the stock.
  const { goods_id, row_id, num } = order.taken[order.detail.findIndex((line) => line.id === one.line_id)]!
  if (one.type === RefundType.return) putBack(goods_id, row_id, num, session)
  // The parcel is added for an exchange only; otherwise the spread gets false and adds nothing.
  // The desk passes no parcel, so the default makes one up where the order needs it.
  changeRefund({ order, one }, { is_confirm: 1, received_at: Date.now(), ...(one.type === RefundType.exchange && parcel) })
}

/** What the shop can do for a request; each appears in the back room while it applies. */
export const refundActs: Record<string, { label: string; applies: (one: AfterSale) => boolean; act: (found: Case, session: Session) => void }> = {
  accept: {
    label: '同意',
    applies: ({ status }) => status === RefundStatus.asked,
    act(found) {
      // The buyer sends no parcel when the goods stay, or when they came without one.
      const isHere = found.one.type === RefundType.money
      // Sets at once the steps that nobody has to take. For money alone both flags are 1 and the
      // refund is open immediately. A return that needs a parcel gets 0 and 0 and waits for the
      // buyer, while one without a parcel gets 1 and 0, ready to be received.
      changeRefund(found, { status: RefundStatus.agreed, is_send: isHere || !needsParcel(found.order) ? 1 : 0, is_confirm: isHere ? 1 : 0 })
    },
  },
  turnDown: {
    label: '拒绝',
    applies: ({ status }) => status === RefundStatus.asked,
    act: (found) => changeRefund(found, { status: RefundStatus.refused, merchant_remark: '商品没有质量问题，也超过了无理由退货的时间' }),
  },
  receive: {
    label: '收到退回的商品',
    applies: ({ status, is_send, is_confirm }) => status === RefundStatus.agreed && is_send === 1 && !is_confirm,
    act: receiveReturn,
  },
  payBack: {
    label: '退款',
    // is_refund closes this step once the money has gone back. payBack does not test it itself, so
    // a caller has to ask applies first.
    applies: ({ status, type, is_confirm, is_refund }) =>
      status === RefundStatus.agreed && type !== RefundType.exchange && is_confirm === 1 && !is_refund,
    act: payBack,
  },
}

desk(
  '售后',
  (session) => {
    // A request with no step open to the shop yields an empty list, which flatMap drops from the
    // table.
    const rows = casesOf(orders(session)).flatMap(({ order, one }) => {
      const buttons = Object.entries(refundActs).flatMap(([name, { label, applies }]) =>
        applies(one) ? `<button name="${name}" value="${one.id}">${label}</button>` : [],
      )
      const { name } = order.detail.find((line) => line.id === one.line_id)!.goods_info
      const money = one.type === RefundType.exchange ? '' : ` ￥${one.refund_price}`
      return buttons.length ? `<tr><td>${safe(name)}<br><small>${refundKinds[one.type]}${money} ${afterSaleState(one, order).status_text}</small><td>${buttons.join(' ')}` : []
    })
    return rows.length ? `<table>${rows.join('')}</table>` : '<p>没有等待处理的售后</p>'
  },
  (form, session) => {
    // Each button carries the act as its name and the request's id as its value, so the form has
    // one key that matches refundActs.
    const name = Object.keys(refundActs).find((key) => form[key]) ?? refuse('没有这个操作')
    const found = casesOf(orders(session)).find(({ one }) => one.id === Number(form[name])) ?? refuse('售后申请不存在')
    // The page may be older than the request's state, so the condition is asked again. Without it,
    // a second press on the refund button would pay twice.
    if (!refundActs[name]!.applies(found.one)) refuse('售后状态已变化')
    refundActs[name]!.act(found, session)
    // The acts change the request in place, so this text already tells of the new state.
    return `售后 ${found.one.id}：${afterSaleState(found.one, found.order).status_text}`
  },
)

example('/pages/order/refund/select-refund-type', { id: 160, sign: '' })
example('/pages/order/refund/refund', { id: 160, type: RefundType.return })
example('/pages/order/refund/order-refund', { id: 160, type: RefundType.exchange })
example('/pages/order/refund-detail/refund-detail', { id: 6 })
