import { $api } from '@/core/backend/api'
import { openingAt } from '@/core/forms/business-hours'
import type { NavItem } from '@/core/records/mall'
import type { ShopCard, ShopStatus } from '@/core/records/shop'
import { keep, refuse, serve, type Session } from '../frame'
import { goodsPage, shelves } from './goods'
import { aroundTheClock, shops as seed, type Shop } from './data/shops'
import { mallConfig } from '../config/mall'

export const shops = keep(() => structuredClone(seed))
/** When the mall itself is open. */
export const mallHours = keep(() => ({ ...aroundTheClock }))

export const findShop = (id: number | string, session: Session) =>
  shops(session).find(({ mch_id }) => mch_id === Number(id)) ?? refuse('店铺不存在或已关闭')

/** A shop as lists of shops show it. */
export function shopCard({ mch_id, name, cover_url, distance, followers, order_goods_count }: Shop, session: Session): ShopCard {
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

/** Whether a shop is open, or with 0 the mall. */
export function shopStatus(id: number, session: Session): ShopStatus {
  if (!id) return { mch_id: 0, name: mallConfig(session).mall.name, ...openingAt(mallHours(session)) }
  const { name, inner } = findShop(id, session)
  return { mch_id: id, name, ...openingAt(inner.hours) }
}

serve($api.index.status, ({ mch_id_list }, session) => {
  const asked = (JSON.parse(mch_id_list || '[]') as (number | string)[]).map(Number).filter((id) => id > 0)
  return [0, ...asked].map((id) => shopStatus(id, session))
})

const entry = (url: string, text: string, icon: string): NavItem => ({
  url, text, open_type: 'redirect', params: [],
  icon: `/static/image/tabbar/${icon}.png`,
  active_icon: `/static/image/tabbar/${icon}-active.png`,
  color: '#666666',
  active_color: '#ff4544',
})

serve($api.mch.diy_nav, ({ mch_id }, session) => {
  findShop(mch_id, session)
  const navs = [
    entry('/plugins/mch/shop/shop', '店铺首页', 'home'), entry('/plugins/mch/shop/goods', '全部商品', 'category'),
    // The cart is no page of the shop: "back" leads here again.
    { ...entry('/pages/cart/cart', '购物车', 'cart'), open_type: 'navigate' },
  ]
  return { navbar: { navs, bottom_background_color: '#ffffff', shadow: true } }
})
