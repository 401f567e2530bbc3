import { $api } from '@/core/backend/api'
import { timeOf, timeText } from '@/core/base/time'
import { issuesOf } from '@/core/forms/order-state'
import { Cancelling, ParcelBy, SendBy, type ExpressTrace, type Flag, type Order, type OrderExpress, type TrackEvent } from '@/core/records/order'
import { cityDelivery } from '../config/stores'
import { member, people } from '../account/users'
import { desk, safe } from '../desk'
import { example, refuse, serve, type Session } from '../frame'
import { picture } from '../pictures'
import { returnParcels } from './after-sale'
import { pickUpStore } from './data/orders'
import { payBack } from './issues'
import { changeOrder, handOver, isReady, orders, ordersIn, ordersOf, ownOrder, type BookedOrder } from './orders'

const MINUTE = 60_000
const HOUR = 60 * MINUTE

/** A parcel's way: what happens so many hours after it was handed over. */
const way: [hours: number, desc: string][] = [
  [0, '【杭州市】商家已发货，快件已由 西湖营业部 揽收'],
  [3, '【杭州市】快件离开 西湖营业部，发往 杭州转运中心'],
  [9, '【杭州市】快件已到达 杭州转运中心'],
  [16, '【杭州市】快件离开 杭州转运中心，发往 翠苑营业部'],
  [22, '【杭州市】快件已到达 翠苑营业部，等待派送'],
  [26, '【杭州市】快递员 孙师傅 正在派送，联系电话 13800000022'],
  [30, '【杭州市】快件已放入 学院路 77 号 3 幢快递柜，请及时取件'],
]

/** The way of what a buyer sends back. */
const wayBack: typeof way = [
  [0, '【杭州市】快件已由 翠苑营业部 揽收，寄往商家'],
  [5, '【杭州市】快件已到达 杭州转运中心'],
  [14, '【杭州市】快递员 李师傅 正在派送，联系电话 13800000023'],
]

/** What has happened to a parcel until now, the latest first. */
function trackOf({ created_at, express_no }: OrderExpress, { is_confirm, confirmed_at }: Pick<BookedOrder, 'is_confirm' | 'confirmed_at'>, events = way): TrackEvent[] {
  const start = timeOf(created_at)
  if (!express_no || !start) return []
  const end = is_confirm ? confirmed_at : Date.now()
  const passed = events.map(([hours, desc]) => ({ at: start + hours * HOUR, desc })).filter(({ at }) => at <= end)
  if (is_confirm) passed.push({ at: end, desc: '已签收，感谢使用拾光速运，期待再次为您服务' })
  return passed.map(({ at, desc }, id) => ({ id: id + 1, desc, datetime: timeText(at) })).reverse()
}

/** What only the shop's books know. */
const ofTheBooks = new Set<string>([
  'user_id', 'taken', 'coupon', 'use', 'points', 'brings', 'earned', 'gift', 'returned', 'mayReturn', 'gift_user_order_id', 'vip_card_id',
  'order_page_url', 'payment_id', 'sent_at', 'confirmed_at', 'handedOver', 'after_sales', 'made_from', 'pay_until', 'waits_until',
  'captain_id', 'place', 'deliveries', 'issuesHandedOver',
] satisfies (keyof BookedOrder)[])

/** An order as its buyer reads it, with the latest news of its parcels. */
export function orderRecord(booked: BookedOrder): Order {
  const order = Object.fromEntries(Object.entries(booked).filter(([name]) => !ofTheBooks.has(name))) as unknown as Order
  const is_waiting = booked.waits_until ? 1 : 0
  return { ...order, is_waiting, detailExpress: order.detailExpress.map((one) => ({ ...one, last_event: trackOf(one, booked)[0] ?? null })) }
}

/** All that has left for an order, and whether it has arrived. */
function parcelsOf(order: BookedOrder) {
  const { is_confirm, confirmed_at } = order
  return [
    ...order.detailExpress.map((parcel) => ({ parcel, is_confirm, confirmed_at })),
    ...issuesOf(order).flatMap(({ express: parcel, is_confirm: isHere, confirm_time }) => {
      if (!parcel) return []
      return isHere ? { parcel, is_confirm: isHere, confirmed_at: timeOf(confirm_time) } : { parcel, is_confirm, confirmed_at }
    }),
  ]
}

/** Where a parcel of an order is: one that was sent, that came back, or that took its place. */
export function traceOf(order: BookedOrder, express_no: string): ExpressTrace {
  const tell = (is_confirm: Flag, list: TrackEvent[]) => ({ status_text: is_confirm ? '已签收' : list.length ? '运输中' : '暂无物流信息', list })
  const returned = returnParcels(order).find((one) => one.express_no === express_no)
  if (returned) return tell(returned.is_confirm, trackOf(returned, returned, returned.isReturn ? wayBack : way))
  const { parcel, ...received } = parcelsOf(order).find((one) => one.parcel.express_no === express_no) ?? refuse('没有找到这个包裹')
  return tell(received.is_confirm, trackOf(parcel, received))
}

serve($api.order.express_detail, ({ id, express_no }, session) => traceOf(ownOrder(id, session), express_no))

serve($api.order.express_list, ({ id }, session) => {
  const order = ownOrder(id, session)
  const linesIn = (parcel: OrderExpress) =>
    order.detailExpressRelation.flatMap((link) =>
      link.order_detail_express_id === parcel.id ? order.detail.filter((line) => line.id === link.order_detail_id) : [],
    )
  return {
    send_type: order.send_type,
    list: orderRecord(order).detailExpress.map((parcel) => ({ ...parcel, goods_list: linesIn(parcel).map(({ goods_info }) => goods_info) })),
  }
})

const RIDE = 30 * MINUTE
const shop = { latitude: Number(pickUpStore.latitude), longitude: Number(pickUpStore.longitude) }
const service = { corporation_name: '拾光跑腿', corporation_icon: picture({ of: '🛵', bg: 'sky', view: 'icon', w: 80, h: 80 }) }

serve($api.order.city_map, ({ express_id }, session) => {
  const { id, is_admin } = member(session)
  // Who runs the mall also sees where its riders are.
  const seen = [...ordersOf(id, session), ...(is_admin ? ordersIn(0, session) : [])]
  const isAsked = ({ parcel }: { parcel: OrderExpress }) => parcel.id === Number(express_id)
  const order = seen.find((one) => parcelsOf(one).some(isAsked)) ?? refuse('没有找到这次配送')
  const { parcel: ride, is_confirm } = parcelsOf(order).find(isAsked)!
  const { city_name = '', city_mobile = '', created_at } = ride
  // The rider comes nearer by the minute, first along the street and then up to the door.
  const done = is_confirm ? 1 : Math.min(1, (Date.now() - timeOf(created_at)) / RIDE)
  const buyer = { latitude: cityDelivery.address.latitude - 0.0082, longitude: cityDelivery.address.longitude + 0.0104 }
  const along = (from: number, to: number, share: number) => from + (to - from) * Math.min(1, Math.max(0, share))
  const rider = { latitude: along(shop.latitude, buyer.latitude, done * 2 - 1), longitude: along(shop.longitude, buyer.longitude, done * 2) }
  const { name, pic_url, num } = order.detail[0]!.goods_info
  return {
    ...service,
    status_text: is_confirm ? '已送达' : !city_name ? '等待分配骑手' : done < 1 ? '骑手正在送货' : '骑手已到附近',
    time: created_at,
    city_name,
    city_mobile,
    goods: { name, pic_url, num },
    rider: city_name ? rider : undefined,
    shop,
    buyer,
  }
})

/** Sends lines of an order that were not sent yet; it counts as sent with the last of them. */
export function sendParcel(order: BookedOrder, lines: Order['detail'], parcel: Partial<OrderExpress>) {
  const id = order.id * 10 + order.detailExpress.length
  const detailExpressRelation = [
    ...order.detailExpressRelation,
    ...lines.map((line) => ({ id: line.id, order_detail_id: line.id, order_detail_express_id: id })),
  ]
  changeOrder(order, {
    detailExpress: [...order.detailExpress, { id, send_type: ParcelBy.carrier, created_at: timeText(), ...parcel }],
    detailExpressRelation,
    is_send: detailExpressRelation.length >= order.detail.length ? 1 : 0,
  })
}

export const unsent = (order: BookedOrder) =>
  order.detail.filter((line) => !order.detailExpressRelation.some((link) => link.order_detail_id === line.id))
const byExpress = () => ({ express: '拾光速运', express_no: `SG${Date.now().toString().slice(-10)}` })

const withoutRider = (order: BookedOrder) => parcelsOf(order).find(({ parcel, is_confirm }) => !is_confirm && !parcel.city_name)?.parcel

/** What the shop can do for an order; each appears in the back room while it applies. */
const acts: Record<string, { label: string; applies: (order: BookedOrder) => boolean; act: (order: BookedOrder, session: Session) => void }> = {
  agree: {
    label: '同意取消并退款',
    applies: (order) => order.cancel_status === Cancelling.asked,
    act: payBack,
  },
  decline: {
    label: '拒绝取消',
    applies: (order) => order.cancel_status === Cancelling.asked,
    act: (order) => changeOrder(order, { cancel_status: Cancelling.none }),
  },
  ship: {
    label: '快递发货',
    applies: (order) => canSend(order) && order.send_type === SendBy.express,
    act: (order) => sendParcel(order, unsent(order), byExpress()),
  },
  split: {
    label: '先发第一件',
    applies: (order) => canSend(order) && order.send_type === SendBy.express && unsent(order).length > 1,
    act: (order) => sendParcel(order, unsent(order).slice(0, 1), byExpress()),
  },
  ride: {
    label: '交给同城配送',
    applies: (order) => canSend(order) && order.send_type === SendBy.city,
    act: (order) => sendParcel(order, unsent(order), {}),
  },
  rider: {
    label: '分配骑手',
    applies: (order) => order.send_type === SendBy.city && Boolean(withoutRider(order)),
    act: (order) => void Object.assign(withoutRider(order)!, { city_name: '赵师傅', city_mobile: '13800000021' }),
  },
  verify: {
    label: '核销',
    applies: (order) => canSend(order) && order.send_type === SendBy.pickup && !order.captain_id,
    act: (order, session) => handOver(order, people(session).accounts.find(({ clerkAt }) => clerkAt.length)!),
  },
}
const canSend = (order: BookedOrder) => isReady(order) && !order.is_send && !order.cancel_status && order.sign !== 'weekly_buy'

desk(
  '订单',
  (session) => {
    const rows = orders(session).flatMap((order) => {
      const buttons = Object.entries(acts).flatMap(([name, { label, applies }]) =>
        applies(order) ? `<button name="${name}" value="${order.id}">${label}</button>` : [],
      )
      const goods = order.detail.map((line) => `${line.goods_info.name.split(' ')[0]} ×${line.num}`).join('、')
      return buttons.length ? `<tr><td>${safe(goods)}<br><small>${order.order_no} ${safe(order.status_text)}</small><td>${buttons.join(' ')}` : []
    })
    return rows.length ? `<table>${rows.join('')}</table>` : '<p>没有等待处理的订单</p>'
  },
  (form, session) => {
    const name = Object.keys(acts).find((key) => form[key]) ?? refuse('没有这个操作')
    const order = orders(session).find((one) => one.id === Number(form[name])) ?? refuse('订单不存在')
    if (!acts[name]!.applies(order)) refuse('订单状态已变化')
    acts[name]!.act(order, session)
    return `${order.order_no}：${order.status_text}`
  },
)

// The seeded orders with a parcel on its way, in two parcels, and with a rider.
example('/pages/order/express-detail/express-detail', { id: 1018, express: '拾光速运', express_no: 'SG2600417733', cover_pic: picture({ of: '🎧' }) })
example('/pages/order/express-list/express-list', { id: 1016 })
example('/pages/order/city-map/city-map', { express_id: 200 })
