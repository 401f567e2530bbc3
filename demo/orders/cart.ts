import { $api } from '@/core/backend/api'
import { timeText } from '@/core/base/time'
import type { CartItem, CartShopGroup } from '@/core/records/cart'
import type { SkuRow } from '@/core/records/goods'
import { member, tellOfUser, visitor } from '../account/users'
import { keep, refuse, serve, serveOnce, tell, type Session } from '../frame'
import type { Item, Offer } from '../goods/data/build'
import { findGoods, findVariant, goodsPage, recallVariant, secondsToSale, shelves } from '../goods/goods'
import { unitPrice } from '../goods/member-price'
import { mallConfig } from '../config/mall'
import { shops } from '../goods/shops'
import { sendKindOf } from './delivery'
import { limitFor } from '../goods/limits'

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

const isAhead = ({ period }: Offer) => period().from > Date.now()

/** Why an item is not for sale, or "". */
function whyNever({ is_finish_sell, is_negotiable, buy_goods_auth, offer }: Item): string {
  if (is_finish_sell) return '商品已下架'
  if (is_negotiable) return '价格面议'
  if (offer && offer.period().until <= Date.now()) return '活动已结束'
  if (offer && !offer.isCartOpen && isAhead(offer)) return '活动未开始'
  return buy_goods_auth ? '' : '您没有购买该商品的权限'
}

/** When an item goes on sale that waits for it. */
function startOf(item: Item, session: Session): string | undefined {
  if (whyNever(item)) return undefined
  if (item.offer && isAhead(item.offer)) return timeText(item.offer.period().from)
  return secondsToSale(item, session) ? timeText(shelves(session).openedAt + item.sale_in * 1000) : undefined
}

/** Why an item cannot be bought now, or "". */
export const whyNot = (item: Item, session: Session): string =>
  whyNever(item) || (item.offer && isAhead(item.offer) ? '活动未开始' : secondsToSale(item, session) ? '商品还未开售' : '')

export function checkNumber(cart: CartLine[], { item, row }: { item: Item; row: SkuRow }, num: number, line?: CartLine) {
  if (!Number.isInteger(num) || num < 1) refuse('请选择数量')
  if (num < item.min_number) refuse(`该商品${item.min_number}${item.unit}起售`)
  if (num > row.stock) refuse('库存不足')
  const limit = item.limit_buy
  const others = cart.filter((one) => one.goods_id === item.id && one !== line).reduce((sum, one) => sum + one.num, 0)
  if (limit?.status === 1 && num + others > limit.rest_number) refuse(limit.text)
}

/** Puts pieces of a variant into a cart, on top of those that lie there; says no to more than can be bought. */
export function putIntoCart(userId: number, goodsId: number | string, rowId: number | string, pieces: number, session: Session): CartLine {
  // What is not on sale yet may wait in the cart.
  const obstacle = whyNever(findGoods(goodsId, session))
  if (obstacle) refuse(obstacle)
  const { item, row } = findVariant(goodsId, rowId, session)
  if (item.type !== 'goods') refuse('该商品不能加入购物车')

  const cart = cartOf(userId, session)
  const line = cart.find((one) => one.attr_id === row.id)
  const num = pieces + (line?.num ?? 0)
  if (line && num > row.stock) refuse('库存不足，购物车里已经有这件商品了')
  checkNumber(cart, { item, row }, num, line)

  if (line) return Object.assign(line, { num })
  const added = { id: ++carts(session).lastId, goods_id: item.id, attr_id: row.id, num }
  cart.unshift(added)
  return added
}

tellOfUser((user, session) => ({ cart_nums: piecesOf(user.id, session) }))

serveOnce($api.cart.add, ({ goods_id, attr, num }, session) => {
  putIntoCart(member(session).id, goods_id, attr, Number(num), session)
  return tell('加入购物车成功')
})

serve($api.cart.nums, (_, session) => {
  const user = visitor(session)
  return { nums: user ? piecesOf(user.id, session) : 0 }
})

export const shopName = (id: number, session: Session) =>
  id ? (shops(session).find((shop) => shop.mch_id === id)?.name ?? '') : mallConfig(session).mall.name

/** The picture of a variant: that of its first value, where there is one. */
export const pictureOf = (item: Item, row: SkuRow) =>
  item.attr_groups[0]?.attr_list.find(({ attr_id }) => attr_id === row.attr_list[0]?.attr_id)?.pic_url || item.cover_pic

/** Why a variant cannot be bought now, or "". */
function whyNotRow(item: Item, row: SkuRow): string {
  if (!item.attr.includes(row)) return '该规格已下架'
  return row.stock < item.min_number ? '已售罄' : ''
}

function cartLineRecord({ id, num, goods_id, attr_id }: CartLine, session: Session): CartItem {
  const { item, row } = recallVariant(goods_id, attr_id, session)
  const { name, min_number, rise_num, unit } = item
  const limit_buy = limitFor(item, visitor(session), session)
  return {
    id, num, goods_id, attr_id, name, min_number, rise_num, unit, limit_buy,
    attr_list: row.attr_list,
    cover: pictureOf(item, row),
    page_url: goodsPage(item),
    price: unitPrice(item, row, session),
    stock: row.stock,
    send_kind: sendKindOf(item),
    invalid: whyNot(item, session) || whyNotRow(item, row) || (limit_buy && limit_buy.rest_number < min_number ? limit_buy.text : ''),
    start_time: startOf(item, session),
  }
}

serve($api.cart.list, (_, session) => {
  const user = visitor(session)
  const groups = new Map<number, CartShopGroup>()
  for (const line of user ? cartOf(user.id, session) : []) {
    const { mch_id } = findGoods(line.goods_id, session)
    if (!groups.has(mch_id)) groups.set(mch_id, { mch_id, name: shopName(mch_id, session), list: [] })
    groups.get(mch_id)!.list.push(cartLineRecord(line, session))
  }
  return { list: [...groups.values()] }
})

serve($api.cart.edit, ({ id, num }, session) => {
  const cart = cartOf(member(session).id, session)
  const line = cart.find((one) => one.id === Number(id)) ?? refuse('这件商品已经不在购物车里')
  checkNumber(cart, findVariant(line.goods_id, line.attr_id, session), Number(num), line)
  line.num = Number(num)
})

/** Takes lines out of a cart. */
export function leaveCart(userId: number, ids: number[], session: Session) {
  const cart = cartOf(userId, session)
  cart.splice(0, cart.length, ...cart.filter(({ id }) => !ids.includes(id)))
}

serve($api.cart.delete, ({ ids }, session) => leaveCart(member(session).id, JSON.parse(ids), session))
