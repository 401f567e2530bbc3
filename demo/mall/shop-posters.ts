/*
 * Draws two posters for a shop, one that any shopper may ask for and one for its own merchant.
 * Both get the shop's name, pictures and code from shopInfo and hand printPoster a list of shapes,
 * painted in order on a page 1100 high. The merchant's page first asks for a layout to show, then
 * for the printed picture.
 */
import { $api } from '@/core/backend/api'
import type { ShopPosterSetting } from '@/core/records/poster'
import { svgAddress } from '../drawing'
import { example, refuse, serve, type Session } from '../frame'
import { mallPictures } from '../config/mall-pictures'
import { shopInfo } from './shop-pages'
import { findShop } from '../goods/shops'
import { shopOf } from '../staff/office'
import { cardFruit } from '../config/office-pictures'
import { artwork } from '../pictures'
import { drawBox, drawPhoto, drawText, printPoster } from '../posters/posters'

// Order matters, as later shapes cover earlier ones. The white box of 170 lies under the cover of
// 150 and leaves an edge of 10 on each side; its middle, 285 + 85 = 370, is the lower edge of the
// shop's picture, 40 + 330. Centred texts use x 375, half the width of 750.
serve($api.mch.mch_poster, ({ mch_id }, session) => {
  const { name, description, cover_url, pic_url, goods_count, order_goods_count, qr_code_url } = shopInfo(findShop(mch_id, session), session)
  return printPoster([
    drawBox({ x: 0, y: 0, w: 750, h: 1100 }, '#f3ede6'),
    drawBox({ x: 40, y: 40, w: 670, h: 1020, r: 32 }, '#fff'),
    drawPhoto(pic_url[0]?.pic_url ?? '', { x: 40, y: 40, w: 670, h: 330, r: 32 }, session),
    drawBox({ x: 290, y: 285, w: 170, h: 170, r: 44 }, '#fff'),
    drawPhoto(cover_url, { x: 300, y: 295, w: 150, h: 150, r: 36 }, session),
    drawText(name, { x: 375, y: 478, size: 44, weight: 700, width: 590, isCentred: true }),
    drawText(description, { x: 375, y: 556, size: 26, colour: '#666', width: 590, isCentred: true }),
    drawText(`商品:${goods_count}　已售:${order_goods_count}`, { x: 375, y: 612, size: 26, colour: '#999', isCentred: true }),
    drawBox({ x: 80, y: 690, w: 590, h: 1 }, '#e6e6e6'),
    drawPhoto(qr_code_url, { x: 265, y: 716, w: 220, h: 220 }, session),
    drawText('长按识别小程序码', { x: 375, y: 942, size: 28, isCentred: true }),
    drawText('查看更多精彩内容', { x: 375, y: 988, size: 24, colour: '#999', isCentred: true }),
  ], 1100)
})

/**
 * Read while the module loads, so the mch pictures must be in place by then.
 */
const CARD = mallPictures.mch!.poster_card!

/** The poster of the signed-in merchant's own shop; another one's is refused. */
function ownShop(mch_id: string, session: Session) {
  const own = shopOf(session)
  // The number arrives as text and is compared as a number; an absent one becomes NaN and is
  // refused. From here on the session's own shop number is used, not the one sent.
  if (Number(mch_id) !== own) refuse('这不是您的店铺')
  return shopInfo(findShop(own, session), session)
}

/**
 * The shop's code is the one part that varies. Both requests below take their texts from here, so
 * the page and the printed poster say the same.
 */
const layoutOf = (customize_poster: string): ShopPosterSetting => ({
  bg_default: 'image',
  bg_color: '#f3ede6',
  card_pic: CARD,
  is_card: 1,
  is_shop: 1,
  shop_info_top: 300,
  logo_show: 1,
  shop_name_show: 1,
  line_pic: svgAddress('viewBox="0 0 594 48"><path d="M0 24h250M344 24h250" stroke="#b4552a" stroke-width="2"/><circle cx="297" cy="24" r="8" fill="#b4552a"/>'),
  code_pos: 'left',
  code_title: '扫码进店逛逛',
  code_sub_title: '长按识别二维码',
  code_title_padding: 16,
  code_size: 200,
  customize_poster,
  btn_theme: 0,
  btn_bg: '#ff4544',
  btn_title: '保存海报',
})

serve($api.mch.self_poster, ({ mch_id }, session) => {
  const { name, cover_url, qr_code_url } = ownShop(mch_id, session)
  return { config: layoutOf(qr_code_url), mch: { store: { name, cover_url } } }
})

// The card is drawn at 49, 60, which is why each fruit's place is shifted by that much. The logo
// of 140 sits on a disc of 146, a ring of 3 all round; a radius of half the side makes them
// circles. The white panel starts at 672 and covers the last 40 of the card, which ends at 60 +
// 652 = 712, so it must come after it.
serve($api.mch.self_save_poster, ({ mch_id }, session) => {
  const { name, cover_url, qr_code_url } = ownShop(mch_id, session)
  const { code_title, code_sub_title } = layoutOf(qr_code_url)
  return printPoster([
    drawBox({ x: 0, y: 0, w: 750, h: 1100 }, '#f3ede6'),
    drawPhoto(CARD, { x: 49, y: 60, w: 652, h: 652, r: 32 }, session),
    // The renderer leaves out the pictures inside the card's drawing, so the fruit is drawn once more.
    ...cardFruit.map(({ of, x, y }) => drawPhoto(artwork(of), { x: 49 + x, y: 60 + y, w: 160, h: 160 }, session, 'contain')),
    drawBox({ x: 302, y: 347, w: 146, h: 146, r: 73 }, '#fff'),
    drawPhoto(cover_url, { x: 305, y: 350, w: 140, h: 140, r: 70 }, session),
    drawText(name, { x: 375, y: 506, size: 36, width: 625, isCentred: true }),
    drawBox({ x: 49, y: 672, w: 652, h: 300, r: 32 }, '#fff'),
    drawText(code_title, { x: 89, y: 780, size: 32 }),
    drawText(code_sub_title, { x: 89, y: 836, size: 24, colour: '#999' }),
    drawPhoto(qr_code_url, { x: 451, y: 722, w: 200, h: 200 }, session),
  ], 1100)
})

// Opens for a merchant signed in to shop 1; ownShop refuses anybody else.
example('/plugins/mch/mch/qrcode/qrcode', { mch_id: 1 })
