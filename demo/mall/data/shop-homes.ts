/*
 * Turns a shop's record into the content of its front page and the look of its impression page.
 * shopHome takes the goods on the session's shelves, keeps the shop's own, makes cards of them and
 * places these in an ordered list of page blocks. Shop 1 has a layout to itself and returns early;
 * the other shops share a second one, which shop 2 extends with a banner and a few words. Both
 * layouts spread the same constants first and then add or replace fields. The pictures are drawn
 * in code, and one of them is awaited while the module loads.
 */
import type { BannerBlock, DiyBlock, GoodsBlock, IconRowsBlock, NoticeBlock } from '@/core/records/diy'
import type { ShareButtonBlock, ShopHeadBlock, ShopImpression } from '@/core/records/shop'
import { svg } from '../../drawing'
import type { Session } from '../../frame'
import { goodsCard, shelves } from '../../goods/goods'
import { picture } from '../../pictures'
import { glow } from './home-pages'
import type { Shop } from '../../goods/data/shops'

/**
 * The drawing has to be escaped because it contains colours such as #fff: a bare # in a data
 * address starts the fragment and would cut the picture off there.
 */
const drawn = (width: number, height: number, content: string) => `data:image/svg+xml,${encodeURIComponent(svg(width, height, content))}`
/** A white line drawing, for buttons on a shop's picture. */
const sign = (path: string, fill = 'none') =>
  drawn(24, 24, `<path d="${path}" fill="${fill}" stroke="#fff" stroke-width="1.8" stroke-linejoin="round"/>`)
/**
 * One outline serves both states of the follow button: filled with white for a followed shop, left
 * as a line for the others.
 */
const heart = 'M12 20C5 15 3 12 3 8.7A4.7 4.7 0 0 1 12 6.8a4.7 4.7 0 0 1 9 1.9C21 12 19 15 12 20Z'
const phone = 'M7 3H4a1 1 0 0 0-1 1c0 9.4 7.6 17 17 17a1 1 0 0 0 1-1v-3.5l-4.5-1.5-2 2a13 13 0 0 1-6.5-6.5l2-2Z'

/**
 * Spread into the head block of both layouts, so a change here moves the buttons of every shop;
 * gk_top and gk_left are set by each layout.
 */
const buttons = {
  gk_color: '#ffffff', gk_cen: 8, gk_margin: 32,
  love_pic: sign(heart, '#fff'), nolove_pic: sign(heart), tel_pic: sign(phone),
}
const figures = { place_size: 24, place_color: '#999999', has_goods_num: 1, has_shop_num: 1, has_assess_num: 1 }

/**
 * Shared by the goods cards and the banner, so that their side edges line up.
 */
const inset = { c_padding_lr: 24, c_border_top: 16, c_border_bottom: 16 }
/**
 * Partial, because each layout still has to add its list and list style. Spread it before a
 * layout's own fields: the second layout replaces buyBtn 'cart' with 'text', which works only when
 * the later value wins.
 */
const cards: Partial<GoodsBlock> = {
  ...inset, goodsStyle: 1, textStyle: 1, fill: 1, goodsCoverProportion: '1-1', showGoodsName: true, showGoodsPrice: true,
  isUnderLinePrice: true, showBuyBtn: true, buyBtn: 'cart',
}
/**
 * Both layouts put this very object into their lists, so changing it in one page would change it
 * in all of them.
 */
const gap: DiyBlock = { id: 'empty', data: { height: 24, background: 'transparent' } }

/** The shops' home pages as their merchants have put them together. */
export function shopHome({ mch_id, name, pic_url, is_web_service }: Shop, session: Session): DiyBlock[] {
  // The same condition as for goods_count in shopInfo, so the number shown for a shop agrees with
  // the goods on its page. Change both together.
  const own = shelves(session).items.filter((item) => item.mch_id === mch_id && !item.is_finish_sell)
  // Without arguments it gives all of the shop's goods; with some, those that lie in at least one
  // of the categories. An item with cats 11 and 22 therefore appears under both goods(11) and
  // goods(22), and once under goods().
  const goods = (...cats: number[]) =>
    own.filter((item) => !cats.length || item.cats.some((id) => cats.includes(id))).map((item) => goodsCard(item, session))
  // A shop without pictures gets an empty address instead of an error.
  const bg_pic = pic_url[0]?.pic_url ?? ''
  // Adds the shop to a page address, with & when there is a query already: for shop 2,
  // '/plugins/mch/cat/cat' becomes '/plugins/mch/cat/cat?mch_id=2'.
  const at = (page: string) => `${page}${page.includes('?') ? '&' : '?'}mch_id=${mch_id}`
  const entry = (name: string, of: string, page: string) =>
    ({ name, icon_url: picture({ of, bg: mch_id === 1 ? 'peach' : 'sand', view: 'icon', w: 200, h: 200 }), link_url: at(page), open_type: 'navigate' })
  // Four entries fill one row, as both layouts set columns to 4; a fifth would need another number
  // there.
  const ways = [
    entry('全部商品', '🧺', '/plugins/mch/shop/goods'),
    entry('商品分类', '🗂️', '/plugins/mch/cat/cat'),
    entry('店铺微淘', '📰', '/plugins/mch/shop/weitao'),
    entry('店铺印象', '🏡', '/plugins/mch/shop/summary'),
  ]

  // This layout sorts the goods into tabs: showCat is on, the cards sit in catList and list stays
  // empty. The category numbers 11, 12 and 22 must exist on the goods, or a tab comes out empty.
  if (mch_id === 1) {
    return [
      { id: 'background', data: { backgroundColor: '#f7f7f7' } },
      {
        id: 'mch-home',
        data: {
          ...buttons, ...figures, has_bg: 1, bg_pic, bg_color: '#ffd9c0', bg_type: 'pure', gk_top: 148, gk_left: 500, service_type: 2,
          box_placed_style: 1, box_access_style: 'around', box_radius: 24, basic_top: 24, basic_left: 24, basic_center: 20,
          logo_size: 100, title_size: 34, title_color: '#353535',
        } satisfies ShopHeadBlock,
      },
      { id: 'search', data: { background: '#ffffff', color: '#f5f5f5', placeholder: `在${name}里搜索`, radius: 29, textColor: '#999999', textPosition: 'left' } },
      { id: 'nav', data: { navs: ways, navType: 'fixed', modeType: 'img', columns: 4, color: '#353535', bgType: 'color', backgroundColor: '#ffffff' } satisfies IconRowsBlock },
      { id: 'notice', data: { name: '公告', icon: picture({ of: '📢', bg: 'peach', view: 'icon', w: 100, h: 100 }), content: '每天清晨采摘，下午四点前的订单当天发出。坏果拍照，当天赔付。', background: '#fff7f0', textColor: '#a0522d', btnText: '我知道了', btnRadius: 40 } satisfies NoticeBlock },
      gap,
      {
        id: 'goods',
        data: {
          ...cards, list: [], listStyle: 2, showCat: true, catPosition: 'top', catStyle: 2, catUnselectedColor: '#666666',
          catList: [
            { menuName: '全部', goodsList: goods() },
            { menuName: '当季水果', goodsList: goods(11) },
            { menuName: '地里长的', goodsList: goods(12) },
            { menuName: '果园蜂蜜', goodsList: goods(22) },
          ],
        } satisfies GoodsBlock,
      },
      // The button floats over the pictures, where it does not cover the cards' own buttons at first.
      { id: 'mch-share', data: { share_btn_pic: shareButton('#ff8a4c'), share_right: 24, share_bottom: 320, is_float: 1, is_open: 1 } satisfies ShareButtonBlock },
    ]
  }
  // Leads to the shop's full list of goods, through the same helper as the icons, so the shop's
  // number is in the address.
  const banner = { pic_url: picture({ of: ['🕯️', '🧶'], bg: 'cream', w: 1404, h: 560, title: '入秋的小东西', subtitle: '每一件都写着日期' }), open_type: 'navigate', page_url: at('/plugins/mch/shop/goods') }
  // Prepared for every shop that gets the second layout, but put on the page for shop 2 alone.
  const about: DiyBlock[] = [
    { id: 'banner', data: { ...inset, banners: [banner], effect: 1, style: 1, height: 280, autoplay: 1, fill: 1, mode: 'round' } satisfies BannerBlock },
    { id: 'image-text', data: { bg: '', content: '<p style="margin:24px 0;text-align:center;font-size:15px;line-height:1.9;color:#75573a">两个人，一间朝南的屋子。<br>做得慢，所以每样都不多。</p>' } },
  ]
  // The layout for each shop but the first, including those opened while the demo runs. Such a
  // shop starts with is_web_service 0, which gives service_type 2, and without goods its list is
  // simply empty.
  return [
    { id: 'background', data: { backgroundColor: '#faf7f2' } },
    {
      id: 'mch-home',
      data: {
        ...buttons, ...figures, has_bg: 1, bg_pic, bg_color: '#e6d8c7', bg_type: 'pure', gk_top: 140, gk_left: 500, service_type: is_web_service ? 1 : 2,
        box_placed_style: 3, box_access_style: 'down', box_radius: 24, basic_top: 24, basic_left: 24, basic_center: 16,
        logo_size: 96, title_size: 34, title_color: '#353535',
      } satisfies ShopHeadBlock,
    },
    { id: 'nav', data: { navs: ways, navType: 'fixed', modeType: 'img', columns: 4, color: '#75573a' } satisfies IconRowsBlock },
    // A shop that has just opened has nothing to tell yet.
    ...(mch_id === 2 ? about : []),
    { id: 'goods', data: { ...cards, list: goods(), listStyle: -1, buyBtn: 'text', buyBtnText: '去看看', buyBtnStyle: 3, buttonColor: '#a0703c' } satisfies GoodsBlock },
    gap,
    { id: 'mch-share', data: { share_btn_pic: shareButton('#a0703c'), share_right: 586, share_bottom: 60, is_float: 0, is_open: 0 } satisfies ShareButtonBlock },
  ]
}

/**
 * Made once while the module loads, then shared by all shops with the second look. Modules that
 * import this one wait until it is done.
 */
const bark = await glow('#8f7256', '#f1e8dc', 90)

/** How the shops' impression pages look. */
export const impressionOf = ({ mch_id }: Shop): Omit<ShopImpression, 'mch'> => ({
  ...(mch_id === 1
    ? { bg_color: '#ff9a6b', has_bg: 0, bg_pic: '', bg_style: 'top', basic_style: 1 }
    : { bg_color: '#cdb79e', has_bg: 1, bg_pic: bark, bg_style: 'all', basic_style: 1 }),
  shop_logo_size: 140, shop_logo_radius: 20, card_top: 180, card_left_right: 24, card_radius: 20,
  info_title_color: '#353535', info_title_font: 28, info_content_color: '#666666', info_content_font: 28,
  customer_top: 40, customer_left_right: 24, customer_height: 80,
  is_customer_wechat: 1, customer_wechat_place: '复制微信号',
  is_customer_phone: 1, customer_phone_place: '拨打客服电话',
  is_web_service: 1, web_server_place: '在线客服',
})

/** A round button with a sign for sharing. */
const shareButton = (colour: string) =>
  drawn(140, 140, `<circle cx="70" cy="70" r="52" fill="${colour}"/><path d="M48 84c2-18 14-27 30-27V44l22 22-22 22V74c-13 0-22 2-30 10Z" fill="#fff"/>`)
