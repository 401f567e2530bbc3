/*
 * Answers the pages on which captains run their part of the activities: goods, pick-up notices,
 * results and waiting orders. Each handler begins with `ownCaptain` and takes the captain's id
 * from there, never from the request, so captains reach only their own data. Two handlers write,
 * to `switchedOff` and `reminded` of the shared activity, where `goodsOf` and `activityRecord`
 * read the change for buyers.
 */
import { $api } from '@/core/backend/api'
import { toCents, toYuan } from '@/core/base/money'
import { CommunityStatus, type CaptainGoods } from '@/core/records/community'
import { people } from '../account/users'
import { example, pageOf, refuse, serve, type Session } from '../frame'
import type { Item } from '../goods/data/build'
import { stillPaid } from '../orders/after-sale'
import { ordersIn } from '../orders/orders'
import { activities, activityRecord, activityStatus, findActivity, itemsOf, pricedItem, soldIn, type Activity } from './activities'
import { communityGoods } from './buyer-pages'
import { ownCaptain } from './captains'
import { awaitsPickUp, communityOrder } from './orders'

serve($api.community.captain_list, ({ status, page }, session) => {
  const { user_id } = ownCaptain(session)
  // Activities that were taken off stand in the list of those that have ended.
  const found = activities(session).filter((activity) => Math.min(CommunityStatus.ended, activityStatus(activity)) === Number(status))
  return pageOf(found.toSorted((a, b) => b.from - a.from).map((activity) => activityRecord(activity, session, user_id)), page)
})

function captainGoods(activity: Activity, item: Item, isOff: boolean, session: Session): CaptainGoods {
  // `profit` is a percentage of the activity's price, rounded to cents for each variant: 10
  // percent of 19.90 is 199 cents.
  const profits = pricedItem(activity, item).attr.map((row) => Math.round((toCents(row.price) * activity.profit) / 100))
  const [min_price, max_price] = [toYuan(Math.min(...profits)), toYuan(Math.max(...profits))]
  const hasVariants = profits.length > 1
  // With one variant `profit_price` is a plain amount, with more a range.
  return {
    ...communityGoods(activity, item, session),
    switch: isOff ? 0 : 1,
    use_attr: hasVariants ? 1 : 0,
    profit_price: hasVariants ? { min_price, max_price } : min_price,
  }
}

serve($api.community.captain_activity, ({ id }, session) => {
  const { user_id } = ownCaptain(session)
  const activity = findActivity(id, session)
  const off = activity.switchedOff.filter((one) => one.captain_id === user_id).map(({ goods_id }) => goods_id)
  // Uses `itemsOf` rather than `goodsOf`, since captains must still see what they switched off to
  // switch it on again.
  const list = itemsOf(activity, session).map((item) => captainGoods(activity, item, off.includes(item.id), session))
  return { activity: activityRecord(activity, session, user_id), list }
})

serve($api.community.captain_switch, ({ activity_id, goods_id, switch: to }, session) => {
  const { user_id: captain_id } = ownCaptain(session)
  const activity = findActivity(activity_id, session)
  // `>=` also covers activities that were taken off, whose status lies above `ended`.
  if (activityStatus(activity) >= CommunityStatus.ended) refuse('本次活动已结束')
  // Takes out the captain's entry for this item first, so switching off twice leaves one entry and
  // switching on needs nothing more.
  const rest = activity.switchedOff.filter((one) => one.captain_id !== captain_id || one.goods_id !== Number(goods_id))
  activity.switchedOff = to === '1' ? rest : [...rest, { captain_id, goods_id: Number(goods_id) }]
})

serve($api.community.captain_remind, ({ id }, session) => {
  const { user_id } = ownCaptain(session)
  const activity = findActivity(id, session)
  // `is_success` needs both the end of the activity and enough buyers, so a running one is refused
  // even when its goal is met.
  if (!activityRecord(activity, session).is_success) refuse('成团后才能通知提货')
  activity.reminded.add(user_id)
})

serve($api.community.captain_record, ({ id }, session) => {
  const { user_id } = ownCaptain(session)
  const bought = soldIn(findActivity(id, session), session, user_id)
  const buyers = [...new Set(bought.map((order) => order.user_id))]
  // Worked out from the buyers; the 8 keeps the division below from meeting zero. Four buyers give
  // 20 and a rate of 20 percent.
  const log_num = buyers.length * 3 + 8
  const list = buyers.map((buyer, at) => {
    const { avatar = '', nickname = '' } = people(session).accounts.find((one) => one.id === buyer) ?? {}
    // Orders are latest first, so `find` gives the buyer's latest purchase.
    return { index: at + 1, avatar, nickname, created_at: bought.find((order) => order.user_id === buyer)!.created_at }
  })
  const order_price = toYuan(bought.reduce((sum, order) => sum + stillPaid(order), 0))
  const detail = { order_num: bought.length, order_price, user_num: buyers.length, log_num, list }
  return { detail, rate: Math.round((buyers.length / log_num) * 100) }
})

serve($api.community.clerk_list, ({ mobile }, session) => {
  const { user_id } = ownCaptain(session)
  if (!/^1\d{10}$/.test(mobile)) refuse('请输入正确的手机号')
  // The whole number must match, and orders of other captains stay hidden.
  const waiting = ordersIn(0, session).filter((order) => order.captain_id === user_id && order.mobile === mobile && awaitsPickUp(order))
  return { list: waiting.map((order) => communityOrder(order, session)) }
})

for (const page of ['detail', 'record']) example(`/plugins/community/${page}/${page}`, { id: 1 })
