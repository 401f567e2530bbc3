/*
 * Answers the shop poster route. It finds the shop by mch_id, reads its page info and lays banner,
 * logo, names, counts and code on a card, all centred on 375, the middle of the 750 units.
 */
import { $api } from '@/core/backend/api'
import { serve } from '../frame'
import { shopInfo } from '../mall/shop-pages'
import { findShop } from '../mall/shops'
import { photo, print, shape, words } from './posters'

serve($api.mch.mch_poster, ({ mch_id }, session) => {
  const { name, description, cover_url, pic_url, goods_count, order_goods_count, qr_code_url } = shopInfo(findShop(mch_id, session), session)
  // The white square must stand between banner and logo: it overlaps the banner's lower edge and
  // leaves a rim of 10 around the logo. The ground's height and the last argument, both 1100,
  // change together.
  return print([
    shape({ x: 0, y: 0, w: 750, h: 1100 }, '#f3ede6'),
    shape({ x: 40, y: 40, w: 670, h: 1020, r: 32 }, '#fff'),
    photo(pic_url[0]?.pic_url ?? '', { x: 40, y: 40, w: 670, h: 330, r: 32 }, session),
    shape({ x: 290, y: 285, w: 170, h: 170, r: 44 }, '#fff'),
    photo(cover_url, { x: 300, y: 295, w: 150, h: 150, r: 36 }, session),
    words(name, { x: 375, y: 478, size: 44, weight: 700, width: 590, isCentred: true }),
    words(description, { x: 375, y: 556, size: 26, colour: '#666', width: 590, isCentred: true }),
    words(`商品:${goods_count}　已售:${order_goods_count}`, { x: 375, y: 612, size: 26, colour: '#999', isCentred: true }),
    shape({ x: 80, y: 690, w: 590, h: 1 }, '#e6e6e6'),
    photo(qr_code_url, { x: 265, y: 716, w: 220, h: 220 }, session),
    words('长按识别小程序码', { x: 375, y: 942, size: 28, isCentred: true }),
    words('查看更多精彩内容', { x: 375, y: 988, size: 24, colour: '#999', isCentred: true }),
  ], 1100)
})
