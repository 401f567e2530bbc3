import { toCents, toYuan } from '@/core/base/money'
import { timeText } from '@/core/base/time'
import { isPaid } from '@/core/forms/order-state'
import { CommunityStatus, type CommunityActivity } from '@/core/records/community'
import { Cancelling } from '@/core/records/order'
import { keep, refuse, type Session } from '../frame'
import type { Item } from '../goods/data/build'
import { findGoods, shelves } from '../goods/goods'
import { whyNot } from '../orders/cart'
import { stillPaid } from '../orders/after-sale'
import { orderedEarlier, ordersIn, type BookedOrder } from '../orders/orders'
import { plans, priceIn, type Plan } from './data/activities'
import { communityOrders } from './data/orders'

orderedEarlier(communityOrders)

export interface Activity extends Plan {
  from: number
  until: number
  /** Enough people have bought. The activity then succeeds, even when some of them leave. */
  isMet: boolean
  /** The captains who have told their buyers that the goods are there. */
  reminded: Set<number>
  /** What captains do not sell to their buyers. */
  switchedOff: { captain_id: number; goods_id: number }[]
}

export const activities = keep((mall): Activity[] =>
  plans.map((plan) => {
    const { openedAt } = shelves({ mall })
    return { ...plan, from: openedAt + plan.starts, until: openedAt + plan.ends, isMet: false, reminded: new Set(), switchedOff: [] }
  }),
)
export const findActivity = (id: number | string | undefined, session: Session): Activity =>
  activities(session).find((one) => one.id === Number(id)) ?? refuse('团购活动不存在')

/** The orders of an activity, the latest first; those that one captain hands over, or all. */
export const ordersFor = ({ id }: Activity, session: Session, captain_id?: number): BookedOrder[] =>
  ordersIn(0, session).filter((order) => order.made_from === `community ${id}` && (!captain_id || order.captain_id === captain_id))

/** What was bought in an activity and not paid back. */
export const soldIn = (activity: Activity, session: Session, captain_id?: number): BookedOrder[] =>
  ordersFor(activity, session, captain_id).filter((order) => isPaid(order) && order.cancel_status !== Cancelling.done && stillPaid(order) > 0)

/** What an activity sells; who may buy it is another question. */
export const itemsOf = ({ goods }: Activity, session: Session): Item[] =>
  goods.map((id) => findGoods(id, session)).filter((item) => !whyNot({ ...item, buy_goods_auth: true }, session))

/** The items that a captain sells to the buyers. */
export const goodsOf = (activity: Activity, captain_id: number | undefined, session: Session): Item[] =>
  itemsOf(activity, session).filter(({ id }) => !activity.switchedOff.some((one) => one.goods_id === id && one.captain_id === captain_id))

/** An item at the activity's prices, which are the same for all members. */
export function pricedItem(activity: Activity, item: Item): Item {
  const attr = item.attr.map((row) => {
    const price = toYuan(priceIn(activity, toCents(row.price)))
    return { ...row, price, price_member: price }
  })
  const prices = attr.map(({ price }) => toCents(price)).toSorted((a, b) => a - b)
  const [least, most] = [toYuan(prices[0]!), toYuan(prices.at(-1)!)]
  return {
    ...item, attr, price: least, price_min: least, price_max: most, price_member_min: least, price_member_max: most,
    original_price: item.price, level_show: 0, member_rate: 0, goods_activity: undefined, plugin_extra: {},
  }
}

/** How many people have bought, and how many pieces. With `hasFailed`, orders count that were paid back because too few had bought. */
function countsOf(activity: Activity, session: Session, hasFailed = false) {
  const stands = (order: BookedOrder) => order.cancel_status !== Cancelling.done || (hasFailed && Boolean(order.waits_until))
  const bought = ordersFor(activity, session).filter((order) => isPaid(order) && stands(order))
  const { buyers, pieces } = activity.earlier
  return {
    buyers: buyers + new Set(bought.map(({ user_id }) => user_id)).size,
    pieces: pieces + bought.reduce((sum, { goods_num }) => sum + goods_num, 0),
  }
}

/** Whether enough have bought. */
export function isMet(activity: Activity, session: Session): boolean {
  if (!activity.condition || activity.isMet) return true
  const { buyers, pieces } = countsOf(activity, session)
  return (activity.condition === 1 ? buyers : pieces) >= activity.num
}

export function activityStatus({ isOff, from, until }: Activity): CommunityStatus {
  if (isOff) return CommunityStatus.takenOff
  if (Date.now() < from) return CommunityStatus.coming
  return Date.now() < until ? CommunityStatus.running : CommunityStatus.ended
}

const names = ['未开始', '进行中', '已结束', '已结束'] as const

/** An activity with everything that follows from its state: all screens and books ask here. */
export function activityRecord(activity: Activity, session: Session, captain_id?: number): CommunityActivity {
  const { id, title, condition, num, from, until, tiers, reminded } = activity
  const status = activityStatus(activity)
  const isOff = status === CommunityStatus.takenOff
  const hasEnded = status === CommunityStatus.ended
  const hasSucceeded = isMet(activity, session)
  const { buyers, pieces } = countsOf(activity, session, hasEnded && !hasSucceeded)
  const count = [0, buyers, pieces][condition]!
  const condition_count = hasSucceeded ? Math.max(num, count) : count
  const goods = goodsOf(activity, captain_id, session)
  return {
    id, title, condition, num, condition_count,
    activity_status: status,
    status: isOff ? CommunityStatus.ended : status,
    status_name: names[status],
    statusText: isOff ? '已下架' : hasEnded ? (hasSucceeded ? '拼团成功' : '拼团失败') : names[status],
    status_text: status === CommunityStatus.running ? `${timeText(until).slice(5, 16)} 截单` : '',
    start_at: timeText(from),
    end_at: timeText(until),
    time: status === CommunityStatus.coming ? Math.ceil((from - Date.now()) / 1000) : 0,
    rate: condition ? Math.min(100, Math.round((condition_count / num) * 100)) : 0,
    user_num: buyers,
    all_sales: pieces,
    is_success: hasEnded && hasSucceeded ? 1 : 0,
    is_remind: captain_id && reminded.has(captain_id) ? 1 : 0,
    full_price: tiers.map(([from, off]) => ({ full_price: from / 100, reduce_price: off / 100 })),
    goods_count: goods.length,
    communityGoods_4: goods.slice(0, 4).map(({ id, cover_pic }) => ({ id, cover_pic })),
  }
}
