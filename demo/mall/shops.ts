/*
 * Keeps the merchant shops and the mall's own opening state by session, and answers which of them
 * are open and what a shop's navigation bar holds. findShop turns a number into a shop or refuses,
 * so code after it can count on having one. shopCard joins a shop's record with its goods on the
 * shelves.
 */
import { $api } from '@/core/backend/api'
import type { NavItem } from '@/core/records/mall'
import type { ShopCard, ShopStatus } from '@/core/records/shop'
import { keep, refuse, serve, type Session } from '../frame'
import { goodsPage, shelves } from '../goods/goods'
import { shops as seed, type Shop } from './data/shops'
import { mallConfig } from './mall'

/** Merchant shops and the mall's own opening state; a test may close one. */
export const shops = keep(() => structuredClone(seed))
export const mallStatus = keep(() => ({ is_open: 1, auto_open_text: '' }))

export const findShop = (id: number | string, session: Session) =>
  shops(session).find(({ mch_id }) => mch_id === Number(id)) ?? refuse('店铺不存在或已关闭')

/** A shop as lists of shops show it. */
export function shopCard({ mch_id, name, cover_url, distance, followers, order_goods_count }: Shop, session: Session): ShopCard {
  // Sold-out goods are left out of both the number and the pictures. A shop with five others
  // reports a goods_num of 5 but sends only the first three in goodsList.
  const goods = shelves(session).items.filter((item) => item.mch_id === mch_id && !item.is_finish_sell)
  return {
    id: mch_id,
    name,
    pic_url: cover_url,
    picUrl: cover_url,
    distance,
    favorite_num: followers,
    goods_num: goods.length,
    order_num: order_goods_count,
    goodsList: goods.slice(0, 3).map((item) => ({ id: item.id, picUrl: item.cover_pic, price: item.price, page_url: goodsPage(item) })),
  }
}

serve($api.index.status, ({ mch_id_list }, session) => {
  // The shops come as JSON text, and a missing or empty value reads as an empty list. The filter
  // drops 0, because the mall's own entry is put in front below, and also anything that isn't a
  // number, since NaN > 0 is false: '["0","2","x"]' leaves [2].
  const asked = (JSON.parse(mch_id_list || '[]') as (number | string)[]).map(Number).filter((id) => id > 0)
  const own: ShopStatus = { mch_id: 0, name: mallConfig(session).mall.name, ...mallStatus(session) }
  // One unknown shop refuses the whole request, not just its own entry.
  const others = asked.map((id) => {
    const shop = findShop(id, session)
    return { mch_id: id, name: shop.name, is_open: shop.is_open, auto_open_text: shop.auto_open_text }
  })
  return [own, ...others]
})

const entry = (url: string, text: string, icon: string): NavItem => ({
  url, text, open_type: 'redirect', params: [],
  icon: `/static/image/tabbar/${icon}.png`,
  active_icon: `/static/image/tabbar/${icon}-active.png`,
  color: '#666666',
  active_color: '#ff4544',
})

serve($api.mch.diy_nav, ({ mch_id }, session) => {
  // Called only for its refusal; the bar itself is the same for each shop.
  findShop(mch_id, session)
  const navs = [
    entry('/plugins/mch/shop/shop', '店铺首页', 'home'), entry('/plugins/mch/shop/goods', '全部商品', 'category'),
    entry('/pages/cart/cart', '购物车', 'cart'),
  ]
  return { navbar: { navs, bottom_background_color: '#ffffff', shadow: true } }
})
