/*
 * Builds the owner's message lists from the orders and refund requests at each call, so no message
 * is stored. What is stored is one time per kind, up to which the owner has read. The list route
 * narrows the messages to a period before it cuts out a page, the read route moves the time
 * forward, and the unread count compares the two.
 */
import { $api } from '@/core/backend/api'
import { timeText } from '@/core/base/time'
import type { OfficeMessage } from '@/core/records/office'
import { Cancelling } from '@/core/records/order'
import { RefundType } from '@/core/records/refund'
import { people } from '../account/users'
import { keep, pageOf, type Session } from '../frame'
import { ordersIn, type BookedOrder } from '../orders/orders'
import { isListed } from '../periods'
import { serveOwner } from '../staff/office'
import { requestsIn } from './refunds'

/**
 * Keyed by an order's sign. A sign without an entry is shown as it stands.
 */
const activityNames: Record<string, string> = {
  '': '普通订单', booking: '预约', weekly_buy: '周期购', composition: '套餐组合', gift: '社交送礼', exchange: '礼品卡', diy: '自定义表单',
  pintuan: '拼团', miaosha: '整点秒杀', advance: '预售', flash_sale: '限时抢购', pick: 'N元任选', wholesale: '批发', vip_card: '超级会员卡',
  bargain: '砍价', integral_mall: '积分商城', lottery: '抽奖', community: '社区团购', teller: '到店付款',
}
/** What the activity is called that has sold an order. */
export const activityOf = (sign: string) => activityNames[sign] ?? sign

const NEW_ORDERS = 8
const REFUNDS = 4
const AFTER_SALE = 1

/**
 * In milliseconds. The reading times start twelve hours back, so messages of the last half day
 * count as unread until the owner opens their kind.
 */
const HOUR = 3600_000
/** When the owner has last looked at the messages of each kind. */
const readAt = keep(() => new Map([NEW_ORDERS, REFUNDS, AFTER_SALE].map((type) => [type, timeText(Date.now() - 12 * HOUR)])))

function messagesOf(type: number, session: Session): OfficeMessage[] {
  // A buyer without an account gives an empty name instead of failing the whole list.
  const nicknameOf = ({ user_id }: BookedOrder) => people(session).accounts.find(({ id }) => id === user_id)?.nickname ?? ''
  // Each caller spreads these facts first and then sets what differs, so plugin_name and type here
  // are only defaults. Spread last, they would overwrite the real values.
  const facts = (order: BookedOrder, created_at: string) => ({ order_no: order.order_no, created_at, nickname: nicknameOf(order), plugin_name: '', type: 0 })
  const picturedLines = ({ detail }: BookedOrder) =>
    detail.map(({ goods_info: { pic_url: cover_pic, name } }) => ({ goods: { goodsWarehouse: { cover_pic, name } } }))
  const requests = requestsIn(0, session)
  if (type === AFTER_SALE) {
    return requests.filter(({ one }) => one.type !== RefundType.money).map(({ order, one }) => {
      // A request for goods shows just the line it is about. That line must still be in the order,
      // or the whole list fails.
      const { pic_url: cover_pic, name } = order.detail.find(({ id }) => id === one.line_id)!.goods_info
      return { ...facts(order, one.created_at), id: one.id, type: one.type, detail: { goods_info: { goods_attr: { cover_pic, name } } } }
    })
  }
  const orders = ordersIn(0, session)
  // Any kind other than new orders gets the refund list here. That list mixes two sorts of id: an
  // order's id where cancelling is asked for, with type 0, and a request's id where money is asked
  // back, with the request's own type.
  const found =
    type === NEW_ORDERS
      ? orders.map((order) =>
          ({ ...facts(order, order.created_at), id: order.id, plugin_name: activityOf(order.sign), detail: picturedLines(order) }))
      : [
          // Money is asked back for orders that were not sent, and for goods that may stay with the buyer.
          ...orders
            .filter((order) => order.cancel_status === Cancelling.asked)
            .map((order) => ({ ...facts(order, order.cancel_time ?? order.created_at), id: order.id, detail: picturedLines(order) })),
          ...requests
            .filter(({ one }) => one.type === RefundType.money)
            .map(({ order, one }) => ({ ...facts(order, one.created_at), id: one.id, type: one.type, detail: picturedLines(order) })),
        ]
  // Newest first. The times are compared as text, which needs timeText to write the larger units
  // first and at a fixed width.
  return found.toSorted((a, b) => b.created_at.localeCompare(a.created_at))
}

serveOwner($api.app_admin.order_message, ({ type, page, ...period }, session) =>
  pageOf(messagesOf(Number(type), session).filter(({ created_at }) => isListed(period, created_at)), page))

serveOwner($api.app_admin.read_message, ({ type }, session) => {
  // The map's keys are numbers, so the type from the request must be converted; as text it would
  // make a new entry and leave the old time in place.
  readAt(session).set(Number(type), timeText())
})

/**
 * A cancelling counts from the time it was asked for, so an old order can bring a new message.
 */
export const unreadMessages = (session: Session) =>
  [...readAt(session)].reduce((sum, [type, since]) => sum + messagesOf(type, session).filter(({ created_at }) => created_at > since).length, 0)
