import { $api } from '@/core/backend/api'
import type { GoodsListQuery } from '@/core/backend/api/goods'
import type { Composition, FlashSale, GoodsListItem, GoodsSpecification, OwnGoods, PluginSign, SkuRow } from '@/core/records/goods'
import { coupons } from '../account/data/coupons'
import { lookAt, rememberedOf } from '../account/remembered'
import { member, visitor } from '../account/users'
import { example, keep, pageOf, refuse, serve, thisSecond, type Received, type Session } from '../frame'
import { mallConfig } from '../config/mall'
import { limitFor } from './limits'
import { findCat } from './categories'
import { couponFits, couponsFor } from './coupons'
import { isBooked, type Item } from './data/build'
import { inSections, liesIn } from './data/categories'
import { exampleGoods, items } from './data/goods'
import { buyersOf, reviewsOf, type Review } from './data/reviews'
import { forVisitor } from './member-price'

/** The goods of one copy of the mall; stock and sales change as people buy. */
export const shelves = keep(() => ({ items: structuredClone(items), openedAt: thisSecond() }))

export const reviews = keep((mall) => {
  const { openedAt } = shelves({ mall })
  return new Map<number, Review[]>(items.map((item) => [item.id, reviewsOf(item, openedAt)]))
})

/** The reviews that the mall has put on top, and those that it hides, by id. */
export const chosenReviews = keep(() => ({ top: new Set<number>(), hidden: new Set<number>() }))
export const topFirst = (list: Review[], session: Session) => {
  const { top } = chosenReviews(session)
  return list.toSorted((a, b) => Number(top.has(b.id)) - Number(top.has(a.id)))
}

type Shelf = (id: number, session: Session) => Item | undefined
const ownShelves: Shelf[] = []
/** Lets an activity keep goods under ids of their own. The latest shelf counts first, as when its file is edited. */
export const addShelf = (find: Shelf) => void ownShelves.unshift(find)

export function findGoods(id: number | string, session: Session): Item {
  const found = shelves(session).items.find((item) => item.id === Number(id))
  return found ?? ownShelves.map((find) => find(Number(id), session)).find(Boolean) ?? refuse('商品不存在')
}

/** A variant with its goods. */
export function findVariant(goodsId: number | string, rowId: number | string, session: Session) {
  const item = findGoods(goodsId, session)
  const row = item.attr.find((one) => one.id === Number(rowId)) ?? refuse('商品规格已更新，请重新选择')
  return { item, row }
}

/** Variants that were taken out of their item. Carts, pools and paid deposits still speak of them. */
export const retired = keep((): SkuRow[] => [])

/** A variant as somebody remembers it: one that is sold no longer is out of stock. */
export function recallVariant(goodsId: number | string, rowId: number | string, session: Session) {
  const gone = retired(session).find(({ id }) => id === Number(rowId))
  return gone ? { item: findGoods(goodsId, session), row: gone } : findVariant(goodsId, rowId, session)
}

/** Takes pieces out of stock, or puts them back with a negative number. An item that is booked for days keeps its stock. */
export function sell(item: Item, row: SkuRow, pieces: number) {
  if (row.stock < pieces) refuse(`${item.name} 库存不足`)
  item.sales += pieces
  if (isBooked(item)) return
  row.stock -= pieces
  item.goods_num -= pieces
}

/** Puts pieces back that nobody has kept; where their variant is no longer sold, there is no place for them. */
export function putBack(goodsId: number, rowId: number, pieces: number, session: Session) {
  const item = findGoods(goodsId, session)
  const row = item.attr.find(({ id }) => id === rowId)
  if (row) sell(item, row, -pieces)
}

export const secondsToSale = (item: Item, session: Session) =>
  item.sale_in ? Math.max(0, Math.round(item.sale_in - (Date.now() - shelves(session).openedAt) / 1000)) : 0

export function goodsPage({ id, mch_id, offer }: Item) {
  if (offer) return `${offer.page}?id=${id}`
  return mch_id ? `/plugins/mch/goods/goods?mch_id=${mch_id}&id=${id}` : `/pages/goods/goods?id=${id}`
}

/** An item as lists show it. */
export function goodsCard(kept: Item, session: Session): GoodsListItem {
  const item = forVisitor(kept, session)
  const { negotiable_text } = mallConfig(session).mall.setting
  const { id, mch_id, name, subtitle, type, cover_pic, price, original_price, unit, sales, is_sales, goods_num } = item
  const words = item.is_negotiable ? negotiable_text || '价格面议' : Number(price) ? `￥${price}` : '免费'
  return {
    id, mch_id, name, subtitle, type, cover_pic, price, original_price, unit, sales, is_sales, goods_num,
    page_url: goodsPage(item),
    price_content: words,
    goods_stock: goods_num,
    is_negotiable: item.is_negotiable,
    is_level: item.level_show === 1 ? 1 : 0,
    level_show: item.level_show,
    level_price: item.price_member_min,
    buy_goods_auth: item.buy_goods_auth,
    vip_card_appoint: item.vip_card_appoint,
    sign: '',
  }
}

/** What a picker needs of an item. */
export function specification(kept: Item, session: Session): GoodsSpecification {
  const item = forVisitor(kept, session)
  const { id, mch_id, type, cover_pic, price, price_min, level_show, goods_num, min_number, unit } = item
  const { template_message_list, buy_goods_auth, attr_groups, attr, form_config } = item
  const limit_buy = limitFor(item, visitor(session), session)
  return {
    id, mch_id, type, cover_pic, price, price_min, level_show, goods_num, min_number, unit,
    limit_buy, template_message_list, buy_goods_auth, attr_groups, attr, form_config,
    sell_time: secondsToSale(item, session),
  }
}

example('/pages/goods/goods', { id: exampleGoods.groups })
example('/pages/comments/comments', { goods_id: exampleGoods.video })
example('/plugins/mch/goods/goods', { mch_id: 1, id: exampleGoods.merchant })

/**
 * An item as its page reads it when the visitor opens it. Activities hand it over at their own prices, and the visitor's
 * history remembers the activity.
 */
export function goodsRecord(item: Item, session: Session, sign: PluginSign = item.offer?.sign ?? ''): OwnGoods {
  const user = visitor(session)
  const remembered = user && rememberedOf(user.id, session)
  if (remembered) lookAt(item.id, remembered, sign)
  return {
    ...forVisitor(item, session),
    limit_buy: limitFor(item, user, session),
    sell_time: secondsToSale(item, session),
    favorite: remembered?.favorites.some((mark) => mark.goods_id === item.id) ?? false,
    goods_coupon_center: couponsFor(item, session),
  }
}

/** Gifts and gift cards are shown by the mall's own route, and then belong to their activity. Goods for a redeemed code stay the mall's. */
const lentTo = ({ cats }: Item, plugin?: string) => (plugin === 'gift' || (plugin === 'exchange' && !cats.length) ? plugin : undefined)

type Reduction = (item: Item, session: Session) => FlashSale | undefined
let inFlashSale: Reduction = () => undefined
/** Lets the flash sale say on an item's own page how it sells that at present. */
export const sellsInFlash = (reduction: Reduction) => void (inFlashSale = reduction)

let inBundles: (item: Item, session: Session) => Composition[] = () => []
/** Lets the bundles say on an item's own page which of them hold it at present. */
export const sellsInBundles = (bundles: typeof inBundles) => void (inBundles = bundles)

serve($api.goods.detail, ({ id, plugin }, session) => {
  const item = findGoods(id, session)
  const goods = goodsRecord(item, session, lentTo(item, plugin))
  const list = inBundles(item, session)
  const composition = list.length ? { url: '/plugins/composition/detail/detail', list } : undefined
  return { goods: { ...goods, plugin_extra: { ...goods.plugin_extra, composition, flash_sale: inFlashSale(item, session) } } }
})

serve($api.goods.attr, ({ id }, session) => specification(findGoods(id, session), session))

/** What the mall still shows in its lists; what belongs to no category is sold elsewhere. */
const onSale = (session: Session) => shelves(session).items.filter((item) => !item.is_finish_sell && item.cats.length)

const orders: Record<string, (a: Item, b: Item) => number> = {
  2: (a, b) => b.added - a.added,
  3: (a, b) => Number(a.price) - Number(b.price),
  4: (a, b) => b.sales - a.sales,
}

/** What is on sale, as somebody looks for it. */
export function lookFor({ cat_id, mch_id, coupon_id, is_member, keyword, sort, sort_type }: Received<GoodsListQuery>, session: Session): Item[] {
  let found = onSale(session)
  if (cat_id) found = found.filter((item) => liesIn(item, Number(cat_id)))
  if (mch_id) found = found.filter((item) => item.mch_id === Number(mch_id))
  if (Number(is_member)) found = found.filter((item) => item.level_show)
  const coupon = coupon_id && coupons.find((one) => one.id === Number(coupon_id))
  if (coupon) found = found.filter((item) => couponFits(coupon, item))
  const word = keyword?.trim().toLowerCase()
  if (word) found = found.filter((item) => `${item.name}${item.subtitle}`.toLowerCase().includes(word))
  const order = orders[sort ?? '']
  if (order) found = found.toSorted(order)
  return sort === '3' && sort_type === '2' ? found.toReversed() : found
}

serve($api.goods.list, ({ page, by_cat, ...asked }, session) => {
  const found = lookFor(asked, session)
  if (Number(by_cat)) {
    const { list, pagination } = pageOf(inSections(found, findCat(Number(asked.cat_id), session) ?? { child: [], name: '' }), page)
    return { list: list.map(({ item, cat_name }) => ({ ...goodsCard(item, session), cat_name })), pagination }
  }
  const { list, pagination } = pageOf(found, page)
  return { list: list.map((item) => goodsCard(item, session)), pagination }
})

serve($api.goods.new_recommend, ({ goods_id }, session) => {
  const seen = shelves(session).items.find((item) => item.id === Number(goods_id))
  const kin = (item: Item) => (seen ? item.cats.filter((cat) => liesIn(seen, cat)).length : 0)
  const list = onSale(session)
    .filter((item) => item !== seen && item.goods_num > 0 && !item.is_negotiable)
    .toSorted((a, b) => kin(b) - kin(a) || b.sales - a.sales)
  return {
    list: list.slice(0, 10).map((item) => ({ ...goodsCard(item, session), sales: `已售${item.sales}${item.unit}` })),
    comment_style: { list_style: 2, pic_url: '/static/image/icon/icon-favorite.png', text: '您或许喜欢', text_color: '#999999' },
  }
})

const kinds: [name: string, holds: (one: Review) => boolean][] = [
  ['全部', () => true],
  ['好评', ({ score }) => score === 3],
  ['中评', ({ score }) => score === 2],
  ['差评', ({ score }) => score === 1],
  ['有图', ({ pic_url }) => pic_url.length > 0],
]

serve($api.goods.comments, ({ goods_id, status, page }, session) => {
  const { id, offer } = findGoods(goods_id, session)
  const { hidden } = chosenReviews(session)
  const all = topFirst((reviews(session).get(offer?.goods_id ?? id) ?? []).filter((one) => !hidden.has(one.id)), session)
  const [, holds] = kinds[Number(status ?? 0)] ?? kinds[0]!
  return {
    ...pageOf(all.filter(holds), page),
    commentCount: kinds.map(([name, holds], index) => ({ index, name, count: all.filter(holds).length })),
  }
})

serve($api.goods.video_number, ({ goods_id }, session) => ({ article_url: `${session.host}/?#${goodsPage(findGoods(goods_id, session))}` }))

serve($api.index.buy_data, (_, session) => {
  const popular = onSale(session).filter((item) => item.goods_num > 0 && !item.sale_in && !item.is_negotiable)
  return buyersOf(popular.toSorted((a, b) => b.sales - a.sales).slice(0, 8))
})

/** Who wants to be told of a sale's start, by goods. */
const reminders = keep(() => new Map<number, Set<number>>())

serve($api.goods.remind, ({ goods_id }, session) => {
  const { id } = findGoods(goods_id, session)
  const asked = reminders(session)
  asked.set(id, (asked.get(id) ?? new Set()).add(member(session).id))
})
