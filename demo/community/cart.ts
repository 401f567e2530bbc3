/*
 * Keeps a separate cart for each person and activity and prices it by the activity's terms. The
 * endpoints find the list through cartLinesOf, change it in place and answer with cartOf, which
 * prices every line afresh, so changes of price, stock or offer show at the next request. Which
 * goods are on offer depends on the buyer's captain, whom captainFor settles first; the first
 * addition also binds the buyer to that captain.
 */
import { $api } from '@/core/backend/api'
import { toCents, toYuan } from '@/core/base/money'
import { CommunityStatus, type CommunityCart, type CommunityCartLine } from '@/core/records/community'
import { member, visitor, type Account } from '../account/users'
import { keep, refuse, serve, takeOnce, type Session } from '../frame'
import { findVariant, recallVariant } from '../goods/goods'
import { checkNumber, pictureOf, type CartLine } from '../orders/cart'
import { activityStatus, findActivity, goodsOf, pricedItem, type Activity } from './activities'
import { bindCaptain, captainFor } from './captains'
import { reductionOf } from './data/activities'

/** Carts by person and activity. */
const carts = keep(() => ({ lines: new Map<string, CartLine[]>(), lastId: 0 }))

/** Somebody's cart of an activity; changing the list changes the cart. */
export function cartLinesOf(userId: number, activityId: number, session: Session): CartLine[] {
  const { lines } = carts(session)
  // The space keeps the numbers apart: person 1 with activity 11 and person 11 with activity 1 get
  // different keys.
  const key = `${userId} ${activityId}`
  // An empty list is stored before it is returned; otherwise a line pushed by the caller would be
  // lost.
  if (!lines.has(key)) lines.set(key, [])
  return lines.get(key)!
}

/** Takes variants out of a cart, because they are ordered. */
export function leaveCart(userId: number, activityId: number, variants: number[], session: Session) {
  const lines = cartLinesOf(userId, activityId, session)
  // Replaces the contents and not the array, since the map and callers hold the same one. The
  // filtered lines are worked out before splice removes anything.
  lines.splice(0, lines.length, ...lines.filter(({ attr_id }) => !variants.includes(attr_id)))
}

/** An item as an activity sells it to a captain's buyers. */
export function offeredItem(activity: Activity, goodsId: number | string, captainId: number | undefined, session: Session) {
  // Searches only what this captain offers, so goods the captain has switched off are refused
  // here.
  const item = goodsOf(activity, captainId, session).find(({ id }) => id === Number(goodsId)) ?? refuse('这件商品已经不在这次团购里')
  return pricedItem(activity, item)
}

function cartLineRecord(line: CartLine, activity: Activity, captainId: number | undefined, session: Session): CommunityCartLine {
  const { id, goods_id, attr_id, num } = line
  // The variant may no longer be among the item's own, and the line should still show. It is
  // therefore priced through a copy of the item that has this variant alone, which makes attr[0]
  // the right row.
  const { item, row: kept } = recallVariant(goods_id, attr_id, session)
  const row = pricedItem(activity, { ...item, attr: [kept] }).attr[0]!
  // Compares the objects themselves, not their ids: goodsOf must hand out the same item that
  // recallVariant returns. A copy would make every line look gone.
  const isSold = goodsOf(activity, captainId, session).includes(item) && item.buy_goods_auth
  return {
    id, goods_id, attr_id, num,
    name: item.name,
    pic_url: pictureOf(item, row),
    price: row.price,
    stock: row.stock,
    min_number: item.min_number,
    attr_list: row.attr_list.map(({ attr_group_name = '', attr_name = '' }) => ({ attr_group_name, attr_name })),
    is_exist: isSold && item.attr.includes(kept) ? 1 : 0,
  }
}

export function cartOf(user: Account | undefined, activity: Activity, linked: string | undefined, session: Session): CommunityCart {
  const captain = captainFor(user, linked, session)
  const list = user ? cartLinesOf(user.id, activity.id, session).map((line) => cartLineRecord(line, activity, captain?.user_id, session)) : []
  // Lines that are no longer sold stay visible but add nothing, neither to the total nor towards
  // the reduction. In activity 1, 33.92 and 31.28 make 6520 cents; 500 come off, which leaves
  // 60.20.
  const worth = list.reduce((sum, { price, num, is_exist }) => sum + (is_exist ? toCents(price) * num : 0), 0)
  const minus = reductionOf(activity, worth)
  return { list, total: toYuan(worth - minus), minus: toYuan(minus) }
}

serve($api.community.cart, ({ activity_id, middleman_id }, session) =>
  cartOf(visitor(session), findActivity(activity_id, session), middleman_id, session),
)

// Adds pieces to the cart. An approved captain whom the buyer already has goes before the one in
// the link, so following another link does not change the binding here.
serve($api.community.cart_add, ({ activity_id, middleman_id, goods_id, attr, num, token }, session) => {
  const user = member(session)
  const activity = findActivity(activity_id, session)
  takeOnce(token, session, () => {
    if (activityStatus(activity) !== CommunityStatus.running) refuse('本次团购不在进行中，暂时不能购买')
    const captain = captainFor(user, middleman_id, session)
    const item = offeredItem(activity, goods_id, captain?.user_id, session)
    if (!item.buy_goods_auth) refuse('您暂无权限购买该商品')
    const row = item.attr.find(({ id }) => id === Number(attr)) ?? refuse('商品规格已更新，请重新选择')
    const lines = cartLinesOf(user.id, activity.id, session)
    const line = lines.find(({ attr_id }) => attr_id === row.id)
    // The number sent is added to what lies there: 1 more on a line of 3 asks for 4, and all 4 are
    // checked against the stock.
    const pieces = Number(num) + (line?.num ?? 0)
    // Stands before the general check so that the message can say that the cart already holds
    // some.
    if (line && pieces > row.stock) refuse('库存不足，购物车里已经有这件商品了')
    checkNumber(lines, { item, row }, pieces, line)
    if (line) line.num = pieces
    else lines.push({ id: ++carts(session).lastId, goods_id: item.id, attr_id: row.id, num: pieces })
    // From here on the captain whose link led here collects the orders.
    if (captain) bindCaptain(user, captain.user_id, session)
  })
  return cartOf(user, activity, middleman_id, session)
})

// Sets the number of a line, unlike cart_add, which adds to it.
serve($api.community.cart_edit, ({ activity_id, middleman_id, id, num }, session) => {
  const user = member(session)
  const activity = findActivity(activity_id, session)
  const lines = cartLinesOf(user.id, activity.id, session)
  const line = lines.find((one) => one.id === Number(id))
  // Zero takes the line out. If it is already gone, nothing is removed and no error arises, so
  // repeating a removal does no harm.
  if (Number(num) === 0) leaveCart(user.id, activity.id, line ? [line.attr_id] : [], session)
  else if (!line) refuse('这件商品已经不在购物车里')
  else {
    checkNumber(lines, findVariant(line.goods_id, line.attr_id, session), Number(num), line)
    line.num = Number(num)
  }
  return cartOf(user, activity, middleman_id, session)
})

serve($api.community.cart_clear, ({ activity_id, middleman_id }, session) => {
  const user = member(session)
  const activity = findActivity(activity_id, session)
  // Empties the array that the map holds; a new array would leave the stored cart as it was.
  cartLinesOf(user.id, activity.id, session).length = 0
  return cartOf(user, activity, middleman_id, session)
})
