/*
 * Answers the pages on which buyers see community activities, their goods and the captains.
 * Handlers that show goods first settle the visitor's captain with `captainFor` and pass the
 * captain's `user_id` on, because goods that this captain switched off must not appear. State and
 * counts come from `activityRecord` and prices from `pricedItem`, so lists and detail pages agree.
 * This code keeps no state of its own; binding a captain is passed on to `bindCaptain`.
 */
import { $api } from '@/core/backend/api'
import { isPaid } from '@/core/forms/order-state'
import { CommunityStatus, MiddlemanStatus, type CommunityGoods, type CommunityVisit } from '@/core/records/community'
import { Cancelling } from '@/core/records/order'
import { member, people, visitor } from '../account/users'
import { example, pageOf, refuse, serve, type Session } from '../frame'
import { cardAt, sellsAs } from '../goods/activities'
import { roomsOf } from '../goods/categories'
import type { Item } from '../goods/data/build'
import { liesIn } from '../goods/data/categories'
import { goodsRecord, specification } from '../goods/goods'
import { activities, activityRecord, activityStatus, findActivity, goodsOf, ordersFor, pricedItem, type Activity } from './activities'
import { bindCaptain, captainFor, captainOf, captainRecord, captains, wayTo } from './captains'
import { cartOf, offeredItem } from './cart'
import { communitySetting } from './data/activities'

// The status has to match exactly, so asking for ended activities leaves out those that were taken
// off, unlike the captains' list.
serve($api.community.list, ({ status, page }, session) => {
  const captain = captainFor(visitor(session), undefined, session)
  const found = activities(session).filter((one) => activityStatus(one) === Number(status))
  // What ends or starts first comes first; of those that are over, the latest.
  const [late, soon] = [found.toSorted((a, b) => b.until - a.until), found.toSorted((a, b) => a.until - b.until)]
  // Sorting comes before paging, and records are built just for the page, since each one goes
  // through the orders.
  const { list, pagination } = pageOf(Number(status) === CommunityStatus.ended ? late : soon, page)
  return { setting: communitySetting, list: list.map((one) => activityRecord(one, session, captain?.user_id)), pagination }
})

/**
 * Orders come latest first and a `Set` keeps first appearances, so this takes the six people who
 * bought last and then turns them round. Orders by users 3, 5, 3, 8 give 8, 5, 3, the latest at
 * the end. `end_time` is the moment of the latest paid order, not the end of the activity, and is
 * empty when nobody has bought.
 */
function latestBuyers(activity: Activity, session: Session) {
  const bought = ordersFor(activity, session).filter((order) => isPaid(order) && order.cancel_status !== Cancelling.done)
  const { accounts } = people(session)
  const buyers = [...new Set(bought.map(({ user_id }) => user_id))].slice(0, 6).toReversed()
  return {
    user_list: buyers.map((id) => ({ avatar: accounts.find((one) => one.id === id)?.avatar ?? '' })),
    end_time: bought[0]?.created_at.slice(5, 16) ?? '',
  }
}

// A visitor may be signed out, hence the fallbacks for `user`. What is left of the request in
// `from` goes to `captainRecord`.
serve($api.community.activity, ({ id, middleman_id, ...from }, session): CommunityVisit => {
  const user = visitor(session)
  const activity = findActivity(id, session)
  const captain = captainFor(user, middleman_id, session)
  const goods = goodsOf(activity, captain?.user_id, session)
  // Leaves out rooms in which this captain sells nothing. The entry with id 0 that goes before
  // them fits `goods_list`, where a `cat_id` of 0 means no filter.
  const rooms = roomsOf(session).filter((room) => goods.some((item) => liesIn(item, room.id)))
  return {
    activity: activityRecord(activity, session, captain?.user_id),
    middleman: captainRecord(captain, session, from),
    setting: communitySetting,
    is_middleman: captainOf(user?.id, session) ? 1 : 0,
    nav_list: [{ id: 0, name: '全部' }, ...rooms.map(({ id, name }) => ({ id, name }))],
    ...latestBuyers(activity, session),
    mobile: user?.mobile ?? '',
    cart: cartOf(user, activity, middleman_id, session),
  }
})

/** An item in an activity's list. */
export function communityGoods(activity: Activity, item: Item, session: Session): CommunityGoods {
  const { id, name, cover_pic, goods_num, buy_goods_auth, unit } = item
  // Sales take in the orders of all captains and also unpaid ones; an order drops out once its
  // cancellation is done. Lines of 2 and 3 pieces of the item make 5.
  const sold = ordersFor(activity, session).flatMap((order) => (order.cancel_status === Cancelling.done ? [] : order.taken))
  return {
    id, name, cover_pic,
    min_price: pricedItem(activity, item).price,
    goods_stock: goods_num,
    sales: sold.reduce((sum, one) => sum + (one.goods_id === id ? one.num : 0), 0),
    buy_goods_auth: Boolean(buy_goods_auth),
    goodsWarehouse: { unit },
  }
}

serve($api.community.goods_list, ({ activity_id, middleman_id, cat_id, page }, session) => {
  const activity = findActivity(activity_id, session)
  const goods = goodsOf(activity, captainFor(visitor(session), middleman_id, session)?.user_id, session)
  // Filters before paging, so that the page numbers fit the chosen room. An empty `cat_id` becomes
  // 0 and shows everything.
  const { list, pagination } = pageOf(Number(cat_id) ? goods.filter((item) => liesIn(item, Number(cat_id))) : goods, page)
  return { list: list.map((item) => communityGoods(activity, item, session)), pagination }
})

/** What community buying has on sale at present. */
sellsAs('community', (session) => {
  const captain = captainFor(visitor(session), undefined, session)
  // An item in two running activities gets two cards, as price and link depend on the activity.
  return activities(session).filter((one) => activityStatus(one) === CommunityStatus.running).flatMap((activity) =>
    goodsOf(activity, captain?.user_id, session).map((item) =>
      cardAt(item, session, 'community', `/plugins/community/goods/goods?id=${item.id}&activity_id=${activity.id}`, String(pricedItem(activity, item).price)),
    ),
  )
})

/** An item as an activity sells it to the visitor, and the captain whose buyer the visitor is. */
function inActivity({ id, activity_id, middleman_id }: { id: string; activity_id: string; middleman_id?: string }, session: Session) {
  // `attr` and `goods` both come through here, so the variants and the page are worked out for the
  // same captain.
  const activity = findActivity(activity_id, session)
  const captain = captainFor(visitor(session), middleman_id, session)
  return { activity, captain, item: offeredItem(activity, id, captain?.user_id, session) }
}

serve($api.community.attr, (asked, session) => specification(inActivity(asked, session).item, session))

serve($api.community.goods, (asked, session) => {
  const { activity, captain, item } = inActivity(asked, session)
  // The fields after the spread must stay there to win over those of the ordinary goods page. Only
  // `sales` is taken from `communityGoods`, which makes it the activity's own figure.
  return {
    goods: {
      ...goodsRecord(item, session, 'community'),
      goods_stock: item.goods_num,
      sales: communityGoods(activity, item, session).sales,
      level_show: 0,
      vip_card_appoint: undefined,
    },
    activity: activityRecord(activity, session, captain?.user_id),
    middleman: captainRecord(captain, session),
  }
})

serve($api.community.recommend, ({ id }, session) => {
  const captain = captainFor(visitor(session), undefined, session)
  const running = activities(session)
    .filter((one) => one.id !== Number(id) && activityStatus(one) === CommunityStatus.running)
    .toSorted((a, b) => a.until - b.until)
  // The `Set` drops repeats of the same item object, so goods in several activities count once.
  // Sold out goods are left out.
  const goods = [...new Set(running.flatMap((one) => goodsOf(one, captain?.user_id, session)))].filter(({ goods_num }) => goods_num > 0)
  // `count` covers all goods found but only three pictures are sent. The id is that of the
  // activity ending soonest, or 0 when no other is running.
  return { activity_id: running[0]?.id ?? 0, count: goods.length, goods_list: goods.slice(0, 3).map(({ cover_pic }) => ({ cover_pic })) }
})

/** Stands for the way to a captain while it is not known, so that these captains come last. */
const FAR = 1e5

serve($api.community.captains, ({ page, ...from }, session) => {
  const near = [...captains(session).values()].filter(({ status }) => status === MiddlemanStatus.captain)
  // `??` replaces only an unknown way, so a captain at distance 0 still comes first. Captains
  // without a known way keep their order among themselves, because the sort is stable.
  const { list, pagination } = pageOf(near.toSorted((a, b) => (wayTo(a, from) ?? FAR) - (wayTo(b, from) ?? FAR)), page)
  return { list: list.map((captain) => captainRecord(captain, session, from)), pagination }
})

serve($api.community.bind, ({ middleman_id }, session) => {
  // An empty id and "0" give 0 and other words give `NaN`, so all of them stop here before
  // `bindCaptain`.
  if (!Number(middleman_id)) refuse('请选择团长')
  bindCaptain(member(session), middleman_id, session)
})

example('/plugins/community/activity/activity', { id: 1, middleman_id: 7 })
example('/plugins/community/goods/goods', { id: 101, activity_id: 1, middleman_id: 7 })
