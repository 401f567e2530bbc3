/*
 * Answers the home screens of the mall's owner and of a merchant with figures worked out from the
 * orders at each request. The mall's answers read shop 0, the merchant's the shop of the session.
 * Money and order counts start from one filter for paid orders, so the tiles, the chart and the
 * merchant's page agree on what a sale is, while visits come from a formula. Loading the module
 * registers the routes.
 */
import { $api } from '@/core/backend/api'
import { toCents, toYuan } from '@/core/base/money'
import type { OfficeHome } from '@/core/records/office'
import { Cancelling } from '@/core/records/order'
import { serve } from '../frame'
import { isUnsettled } from '../orders/after-sale'
import { isReady, ordersIn, type BookedOrder } from '../orders/orders'
import { columnsOf, dayAgo, isIn, spans, TODAY, type Span } from '../periods'
import { newWithdrawals } from './cash'
import { serveOwner, shopOf } from '../staff/office'
import { activityOf, unreadMessages } from './messages'
import { requestsIn } from './refunds'
import { waitingReviews } from '../staff/reviews'

/** Nobody counts the demo's visitors; these come and go by the day. */
const visitsOn = (day: string, shop: number) => [...`${day}${shop}`].reduce((sum, sign) => (sum * 31 + sign.charCodeAt(0)) % 997, 7) + 260
/**
 * The days are counted backwards from today, so from is the larger number and both ends belong to
 * the span: [6, 0] adds up seven days. A day gives 260 to 1256 visits, and the same day and shop
 * give the same number at each request.
 */
const visitsIn = ([from, to]: Span, shop: number) => {
  let sum = 0
  for (let day = to; day <= from; day++) sum += visitsOn(dayAgo(day), shop)
  return sum
}
const visitorsAmong = (visits: number) => Math.round(visits * 0.43)

/**
 * An order belongs to the day it was placed. One whose cancelling is done drops out although it is
 * still marked paid, while one whose cancelling is only asked for still counts.
 */
const paidIn = (orders: BookedOrder[], span: Span) =>
  orders.filter((order) => order.is_pay === 1 && order.cancel_status !== Cancelling.done && isIn(span, order.created_at))
/**
 * Adds whole cents, because sums such as 0.1 + 0.2 are not exact in floating point.
 */
const sumOf = (orders: BookedOrder[]) => toYuan(orders.reduce((sum, order) => sum + toCents(order.total_pay_price), 0))

/**
 * The index offers these ids as pay_list and the chart looks them up again, so an entry added here
 * appears in both. The first one also serves for an unknown id.
 */
const counted = [
  { id: 'price', name: '支付金额(元)', count: (orders: BookedOrder[]) => Number(sumOf(orders)) },
  { id: 'order', name: '支付订单数', count: (orders: BookedOrder[]) => orders.length },
  { id: 'goods', name: '支付件数', count: (orders: BookedOrder[]) => orders.reduce((sum, { goods_num }) => sum + goods_num, 0) },
]
const EVERYTHING = 'all'

serveOwner($api.app_admin.index, (_, session): OfficeHome => {
  const signs = [...new Set(ordersIn(0, session).map(({ sign }) => sign))].sort()
  return {
    new_msg_num: { order_num: unreadMessages(session), review_num: waitingReviews(session).length, cash_num: newWithdrawals(session) },
    info: { share: 1, mch: 1, bonus: 1, stock: 1 },
    is_scan_code_pay: 1,
    pay_list: counted.map(({ id, name }) => ({ id, name })),
    plugins_list: [{ id: EVERYTHING, name: '全部订单' }, ...signs.map((id) => ({ id, name: activityOf(id) }))],
  }
})

serveOwner($api.app_admin.figures, ({ num }, session) => {
  const orders = ordersIn(0, session)
  // num counts the spans from 1, whereas the chart's date counts from 0. A missing or unknown
  // number finds no span and falls back to today.
  const span = spans[Number(num) - 1] ?? TODAY
  const paid = paidIn(orders, span)
  const visits = visitsIn(span, 0)
  // The orders waiting to be sent and the unsettled requests are counted over all of shop 0's
  // orders, whatever span is chosen.
  return {
    order_num: paid.length,
    total_pay_price: sumOf(paid),
    user_num: visitorsAmong(visits),
    data_num: visits,
    wait_send_num: orders.filter((order) => isReady(order) && !order.is_send && !order.cancel_status).length,
    pro_order: requestsIn(0, session).filter(({ one }) => isUnsettled(one)).length,
  }
})

serveOwner($api.app_admin.chart, ({ date, pay, plugin }, session) => {
  const span = spans[Number(date)] ?? TODAY
  const { count } = counted.find(({ id }) => id === pay) ?? counted[0]!
  // Without a plugin only orders with an empty sign are left; the id for everything lets each
  // order through.
  const paid = paidIn(ordersIn(0, session), span).filter(({ sign }) => plugin === EVERYTHING || sign === (plugin ?? ''))
  return { list: columnsOf(span).map(({ name, has }) => ({ name, value: count(paid.filter(({ created_at }) => has(created_at))) })) }
})

serve($api.mch.index, (_, session) => {
  const mch_id = shopOf(session)
  const paid = paidIn(ordersIn(mch_id, session), TODAY)
  return {
    mch_id,
    detail: {
      day_order_pay_price_count: sumOf(paid),
      visit_count: visitorsAmong(visitsIn(TODAY, mch_id)),
      order_pay_count: paid.length,
      order_goods_count: paid.reduce((sum, { goods_num }) => sum + goods_num, 0),
      page_url: `${session.host}/demo-desk`,
    },
  }
})
