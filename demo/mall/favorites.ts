/*
 * Keeps and lists what a customer has marked: goods, topics and shops. The goods requests share
 * the favorites list remembered for the signed-in member, newest first, where each mark holds the
 * price at the time of marking. Listing compares that price with today's to tell what has become
 * cheaper.
 */
import { $api } from '@/core/backend/api'
import { toCents } from '@/core/base/money'
import type { FavoriteGoods } from '@/core/records/favorite'
import { rememberedOf } from '../account/remembered'
import { member } from '../account/users'
import { serve, type Session } from '../frame'
import { shopCard, shops } from '../goods/shops'
import { lovedTopics } from './topics'
import { roomsOf } from '../goods/categories'
import { liesIn } from '../goods/data/categories'
import { findGoods, goodsPage } from '../goods/goods'
import { forVisitor } from '../goods/member-price'

const PAGE = 20
/** Fewer than this are soon gone. */
const FEW = 10

type Mark = ReturnType<typeof rememberedOf>['favorites'][number]

/**
 * The drop is measured between list prices in cents, while the price shown is the visitor's own.
 * Marked at 30 and now 25.5 gives 3000 - 2550 = 450, so low_price is 4.5; a rise gives 0.
 */
function favoriteRecord({ id, goods_id, price }: Mark, session: Session): FavoriteGoods {
  const item = findGoods(goods_id, session)
  const { cover_pic, name, sales, unit, is_negotiable, goods_num, is_video_number } = item
  const cheaper = toCents(price) - toCents(item.price)
  // The first match wins: sold out or ended (3), then cheaper (1), then nearly gone (2). A cheaper
  // item with 3 left is thus 1, not 2.
  return {
    id, goods_id, cover_pic, name, is_negotiable, is_video_number,
    page_url: goodsPage(item),
    sales: `已售${sales}${unit}`,
    price: forVisitor(item, session).price,
    status_type: item.is_finish_sell || !goods_num ? 3 : cheaper > 0 ? 1 : goods_num < FEW ? 2 : 0,
    low_price: Math.max(0, cheaper) / 100,
  }
}

serve($api.favorite.goods, ({ cat_id, status, before, goods_id }, session) => {
  const { favorites } = rememberedOf(member(session).id, session)
  const isIn = (mark: Mark, cat: number) => liesIn(findGoods(mark.goods_id, session), cat)
  // Since newer marks have higher ids and stand first, asking for ids below the last one seen
  // gives the next page. The status filter comes last because status is worked out in the record.
  const found = favorites
    .filter((mark) => (!before || mark.id < Number(before)) && (!goods_id || mark.goods_id === Number(goods_id)))
    .filter((mark) => !Number(cat_id) || isIn(mark, Number(cat_id)))
    .map((mark) => favoriteRecord(mark, session))
    .filter(({ status_type }) => !Number(status) || status_type === Number(status))
  // The categories come from all the marks, not from the filtered ones, so choosing one doesn't
  // make the others disappear.
  return {
    list: found.slice(0, PAGE),
    cats: roomsOf(session).filter(({ id }) => favorites.some((mark) => isIn(mark, id))).map(({ id, name }) => ({ id, name })),
  }
})

serve($api.user.favorite_add, ({ goods_id }, session) => {
  const { favorites } = rememberedOf(member(session).id, session)
  const { id, price } = findGoods(goods_id, session)
  // Marking again changes nothing: the old price and place stay.
  if (favorites.some((mark) => mark.goods_id === id)) return
  favorites.unshift({ id: 1 + (favorites[0]?.id ?? 0), goods_id: id, price })
})

function forget(ids: number[], session: Session) {
  const remembered = rememberedOf(member(session).id, session)
  // Puts a new array in place of the old one, so a list taken out earlier still has the removed
  // marks.
  remembered.favorites = remembered.favorites.filter(({ goods_id }) => !ids.includes(goods_id))
}
serve($api.user.favorite_remove, ({ goods_id }, session) => forget([Number(goods_id)], session))
serve($api.favorite.remove, ({ goods_ids }, session) => forget((JSON.parse(goods_ids) as unknown[]).map(Number), session))

serve($api.favorite.topics, (_, session) => ({ list: lovedTopics(member(session).id, session) }))

serve($api.favorite.shops, (_, session) => {
  const followed = rememberedOf(member(session).id, session).shops
  // Goes by the customer's list to keep its order; a number without a shop adds nothing.
  return { list: followed.flatMap((id) => shops(session).filter(({ mch_id }) => mch_id === id).map((shop) => shopCard(shop, session))) }
})
