import { $api } from '@/core/backend/api'
import { keep, refuse, serve, tell, type Session } from './frame'
import { findGoods, findVariant, secondsToSale } from './goods'
import { member, tellOfUser, visitor } from './users'

/** One variant in somebody's cart. Prices and stock are looked up when the cart is shown. */
export interface CartLine {
  id: number
  goods_id: number
  /** The variant. */
  attr_id: number
  num: number
}

const carts = keep(() => ({ lines: new Map<number, CartLine[]>(), lastId: 0 }))

/** A member's cart, the latest line first; changing the list changes the cart. */
export function cartOf(userId: number, session: Session): CartLine[] {
  const { lines } = carts(session)
  if (!lines.has(userId)) lines.set(userId, [])
  return lines.get(userId)!
}

/** Pieces, not lines. */
const piecesOf = (userId: number, session: Session) => cartOf(userId, session).reduce((sum, line) => sum + line.num, 0)

/** Puts pieces of a variant into a cart, on top of those that lie there; says no to more than can be bought. */
export function putIntoCart(userId: number, goodsId: number | string, rowId: number | string, pieces: number, session: Session): CartLine {
  if (findGoods(goodsId, session).is_finish_sell) refuse('商品已下架')
  const { item, row } = findVariant(goodsId, rowId, session)
  if (item.is_negotiable || item.type !== 'goods') refuse('该商品不能加入购物车')
  if (!item.buy_goods_auth) refuse('您没有购买该商品的权限')
  if (secondsToSale(item, session)) refuse('商品还未开售')
  if (!Number.isInteger(pieces) || pieces < 1) refuse('请选择数量')

  const cart = cartOf(userId, session)
  const line = cart.find((one) => one.attr_id === row.id)
  const num = pieces + (line?.num ?? 0)
  if (num < item.min_number) refuse(`该商品${item.min_number}${item.unit}起售`)
  if (num > row.stock) refuse(line ? '库存不足，购物车里已经有这件商品了' : '库存不足')
  const limit = item.limit_buy
  const others = cart.filter((one) => one.goods_id === item.id && one !== line).reduce((sum, one) => sum + one.num, 0)
  if (limit?.status === 1 && num + others > limit.rest_number) refuse(limit.text)

  if (line) return Object.assign(line, { num })
  const added = { id: ++carts(session).lastId, goods_id: item.id, attr_id: row.id, num }
  cart.unshift(added)
  return added
}

tellOfUser((user, session) => ({ cart_nums: piecesOf(user.id, session) }))

serve($api.cart.add, ({ goods_id, attr, num }, session) => {
  putIntoCart(member(session).id, goods_id, attr, Number(num), session)
  return tell('加入购物车成功')
})

serve($api.cart.nums, (_, session) => {
  const user = visitor(session)
  return { nums: user ? piecesOf(user.id, session) : 0 }
})
