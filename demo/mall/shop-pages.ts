/*
 * Answers the shopper's requests about merchants' shops: front page, impression, categories, the
 * list of shops, and following. Most look the shop up with findShop and join its page content with
 * shopInfo, which forms the public view of the record. Following changes two things that must
 * agree, the customer's list of shops and the shop's count of followers.
 */
import { $api } from '@/core/backend/api'
import type { ShopContact } from '@/core/records/shop'
import { regionText } from '../account/addresses'
import { rememberedOf } from '../account/remembered'
import { member, visitor } from '../account/users'
import { example, isFound, pageOf, serve, tell, type Session } from '../frame'
import { shopCats } from '../goods/categories'
import { shelves } from '../goods/goods'
import { posterLink } from '../posters/posters'
import { qrPicture } from '../qr'
import { impressionOf, shopHome } from './data/shop-homes'
import { trades, type Shop } from '../goods/data/shops'
import { findShop, shopCard, shops } from '../goods/shops'

// What shoppers see of a merchant's shop.

const HOME = '/plugins/mch/shop/shop'

/**
 * Takes owner, followers and inner out by name and passes on the rest, so a new private field on
 * Shop has to be named here or kept in inner. The address is the one thing given out from inner.
 */
export function shopInfo({ owner: _owner, followers: _followers, inner, ...shop }: Shop, session: Session): ShopContact {
  // Looking at a shop needs no sign-in: without a user the shop counts as not followed.
  const user = visitor(session)
  return {
    ...shop,
    address: regionText(inner.region) + inner.street,
    is_favorite: user && rememberedOf(user.id, session).shops.includes(shop.mch_id) ? 1 : 0,
    goods_count: shelves(session).items.filter((item) => item.mch_id === shop.mch_id && !item.is_finish_sell).length,
    qr_code_url: qrPicture(posterLink(`${HOME}?mch_id=${shop.mch_id}`, session)),
  }
}

serve($api.mch.diy_index, ({ mch_id }, session) => {
  const shop = findShop(mch_id, session)
  return { data: shopHome(shop, session), mch: shopInfo(shop, session) }
})
for (const page of ['shop/shop', 'shop/goods', 'shop/summary', 'cat/cat', 'summary/summary']) example(`/plugins/mch/${page}`, { mch_id: 1 })

serve($api.mch.store_reflection, ({ mch_id }, session) => {
  const shop = findShop(mch_id, session)
  return { ...impressionOf(shop), mch: shopInfo(shop, session) }
})

serve($api.mch.cat_list, ({ mch_id }, session) => {
  const shop = findShop(mch_id, session)
  return { cat_style: shop.cat_style, list: shopCats(shop.mch_id, session) }
})

serve($api.mch.common_cats, () => ({ list: trades }))
serve($api.mch.list, ({ page, keyword, mch_common_cat_id }, session) => {
  // Filters before paging, so the page numbers count matching shops only. Without a category all
  // trades match.
  const found = shops(session).filter(
    ({ name, description, trade }) => isFound(keyword, name, description) && (!mch_common_cat_id || trade === Number(mch_common_cat_id)),
  )
  const { list, pagination } = pageOf(found, page)
  return { list: list.map((shop) => shopCard(shop, session)), pagination }
})

/** Follows a shop or leaves it; whoever asks twice is counted once. */
function follow(isWanted: boolean, mch_id: string, session: Session) {
  const shop = findShop(mch_id, session)
  const remembered = rememberedOf(member(session).id, session)
  const others = remembered.shops.filter((id) => id !== shop.mch_id)
  // Adds the change, not the wish: a first follow gives 1 - 1 + 1 = 1, a repeated one 1 - 1 = 0,
  // leaving 0 - 1 = -1, and leaving a shop not followed 0. It has to run before the list below is
  // replaced, as it compares the old one.
  shop.followers += Number(isWanted) - (remembered.shops.length - others.length)
  // The shop followed last stands first, and the list of followed shops keeps that order.
  remembered.shops = isWanted ? [shop.mch_id, ...others] : others
  return tell(isWanted ? '关注成功' : '已取消关注')
}
serve($api.mch.favorite, ({ mch_id }, session) => follow(true, mch_id, session))
serve($api.mch.cancel_favorite, ({ mch_id }, session) => follow(false, mch_id, session))
