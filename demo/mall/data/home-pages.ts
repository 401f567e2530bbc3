import sharp from 'sharp'
import { timeText } from '@/core/base/time'
import type { BannerBlock, CouponBlock, DiyBlock, DiyHome, GoodsBlock, HomeCategory, IconRowsBlock, MallModule, NoticeBlock, StickyTabsBlock, TimerBlock } from '@/core/records/diy'
import { coupons } from '../../account/data/coupons'
import type { Session } from '../../frame'
import { activityGoods } from '../../goods/activities'
import { categories } from '../../goods/data/categories'
import { goodsCard, shelves } from '../../goods/goods'
import { picture } from '../../pictures'
import { activityModules } from './home-activities'

const block = <Data>(id: string, data: Data): DiyBlock<Data> => ({ id, data })

/** Goods by their ids; whole hundreds stand for everything in that part of the shelves. */
function goods(session: Session, ...ids: number[]) {
  const { items } = shelves(session)
  return ids
    .flatMap((id) => (id % 100 ? items.filter((item) => item.id === id) : items.filter((item) => Math.floor(item.id / 100) * 100 === id)))
    .filter((item) => !item.is_finish_sell)
    .map((item) => goodsCard(item, session))
}

const goodsPage = (id: number) => ({ open_type: 'navigate', page_url: `/pages/goods/goods?id=${id}` })
const catPage = (id: number) => ({ open_type: 'navigate', page_url: `/pages/goods/list?cat_id=${id}` })

const slide = (title: string, subtitle: string, of: string[], bg: 'rose' | 'sky' | 'sand') =>
  ({ title, picUrl: picture({ of, bg, w: 1404, h: 600, title, subtitle }) })
const banners = [
  { ...slide('春日果园开张', '清晨采摘，次日到家', ['🍓', '🍊', '🫐'], 'rose'), ...catPage(1) },
  { ...slide('出门走走', '轻装好物 满200减20', ['🎒', '👟'], 'sky'), ...catPage(6) },
  { ...slide('下午茶时间', '一壶热茶，几块曲奇', ['🫖', '🍪'], 'sand'), ...goodsPage(302) },
]

const icon = (of: string, bg: 'peach' | 'butter') => picture({ of, bg, view: 'icon', w: 200, h: 200 })
const icons = [
  ...categories.map(({ name, pic_url, page_url }) => ({ name, icon_url: pic_url, link_url: page_url, open_type: 'navigate' })),
  { name: '领券中心', icon_url: icon('🎫', 'peach'), link_url: '/pages/coupon/list/list', open_type: 'navigate' },
  { name: '每日签到', icon_url: icon('📅', 'butter'), link_url: '/plugins/check_in/index/index', open_type: 'navigate' },
]

const offered = coupons.filter((coupon) => [1, 2, 3, 4, 6].includes(coupon.id)).map((coupon) => ({ ...coupon, is_receive: 0 }))

const notice = '春季上新，全场满 59 元包邮；生鲜每晚 18 点前下单，次日送达，坏果包赔。'

/** A colour that fades out, as a picture. A drawing would take the phone a while in the middle of its first page. */
export async function glow(from: string, to: string, turn = 0) {
  const stops = `<stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/>`
  const gradient = `<linearGradient id="g" gradientTransform="rotate(${turn})">${stops}</linearGradient>`
  const drawing = `<svg xmlns="http://www.w3.org/2000/svg" width="100" height="100">${gradient}<path fill="url(#g)" d="M0 0h100v100H0z"/></svg>`
  const pixels = await sharp(Buffer.from(drawing)).webp({ lossless: true }).toBuffer()
  return `data:image/webp;base64,${pixels.toString('base64')}`
}
const dawn = await glow('#ffe1d3', '#f7f7f7', 90)
const ember = await glow('#ff7a45', '#ff4544')

const inset = { c_padding_lr: 24, c_border_top: 20, c_border_bottom: 20 }
const look = {
  showGoodsName: true,
  showGoodsPrice: true,
  goodsStyle: 1,
  fill: 1,
  textStyle: 1,
  goodsCoverProportion: '1-1',
} satisfies Partial<GoodsBlock>

const heading = (title: string, url: string) => [
  block('empty', { height: 24, background: 'transparent' }),
  block('link', {
    title,
    link: { open_type: 'navigate', url },
    style: 0,
    position: 'left',
    fontSize: 36,
    color: '#353535',
    background: 'transparent',
    arrowsSwitch: 1,
    picSwitch: 0,
  }),
]

/** A picture that leads to community buying. */
const neighbours = [
  block('empty', { height: 24, background: 'transparent' }),
  block('rubik', {
    style: 5,
    height: 200,
    list: [{
      pic_url: picture({ of: ['🧺', '🥚'], bg: 'mint', w: 1404, h: 400, title: '邻里一起买', subtitle: '今晚截单，到团长家提货' }),
      left: 24, top: 0, width: 702, height: 200, open_type: 'navigate', url: '/plugins/community/list/list',
    }],
  }),
]

/** The next full hour with an even number: until then the evening's offers last. */
function nextRound(): string {
  const at = new Date()
  at.setHours(at.getHours() + 2 - (at.getHours() % 2), 0, 0, 0)
  return timeText(at.getTime())
}

export function decorationHome(session: Session): { type: 'diy'; home_pages: DiyHome } {
  const shelf = (menuName: string, ...ids: number[]) => ({ menuName, goodsList: goods(session, ...ids) })
  const data: DiyBlock[] = [
    block('background', {
      backgroundColor: '#f7f7f7',
      backgroundPicUrl: dawn,
      backgroundWidth: 100,
      backgroundHeight: 56,
      position: 2,
      mode: 1,
    }),
    block('app-nav-bar', { style: 1, hasMallSetting: 0, backgroundColor: '#ffe1d3', color: '#3d2a22', position: 'center' }),
    block('search', { background: 'transparent', color: '#ffffff', placeholder: '搜一搜：脐橙、跑鞋、绘本', radius: 29, textColor: '#999999', textPosition: 'left' }),
    block<BannerBlock>('banner', { ...inset, c_padding_top: 8, banners, effect: 1, style: 1, height: 300, autoplay: 0, fill: 1, interval: 4000, mode: 'round' }),
    block<IconRowsBlock>('nav', { navs: icons, navType: 'fixed', modeType: 'img', columns: 5, color: '#353535' }),
    block<NoticeBlock>('notice', { name: '公告', icon: icon('📢', 'peach'), content: notice, background: 'transparent', textColor: '#a0522d', btnText: '我知道了', btnRadius: 40 }),
    block<CouponBlock>('coupon', { coupons: offered, color: '#e8452c' }),
    block<TimerBlock>('timer', {
      type: 2,
      title: '晚市特惠，先到先得',
      end_time: nextRound(),
      c_padding_top: 12,
      c_padding_left: 12,
      title_color: '#353535',
      place_text_color: '#a0522d',
      place_bg_color: '#ffffff',
      link: { openType: 'navigate', url: '/pages/goods/list' },
    }),
    block<GoodsBlock>('goods', {
      ...look, ...inset, listStyle: 0, isUnderLinePrice: true, list: goods(session, 102, 504, 203, 307, 403, 701, 802, 108),
    }),
    ...neighbours,
    ...heading('今日推荐', '/pages/goods/list'),
    block<GoodsBlock>('goods', {
      ...look, ...inset, list: [], listStyle: 2, isUnderLinePrice: true, showBuyBtn: true, buyBtn: 'cart',
      showCat: true, catPosition: 'top', catStyle: 2, catUnselectedColor: '#666666',
      catList: [
        shelf('猜你喜欢', 101, 501, 201, 305, 601, 802), shelf('水果生鲜', 100), shelf('零食饮品', 200), shelf('居家', 300),
        shelf('美妆个护', 400), shelf('服饰鞋靴', 500), shelf('数码', 700),
      ],
    }),
    ...heading('窗边的小日子', '/pages/goods/list?cat_id=3'),
    block<GoodsBlock>('goods', { ...look, ...inset, list: goods(session, 302, 306, 303, 205, 207, 405), listStyle: 3 }),
    ...heading('搭着买，更划算', '/plugins/composition/index/index'),
    block<GoodsBlock>('composition', { ...look, ...inset, list: activityGoods('composition', session).slice(0, 4), listStyle: 2 }),
    ...heading('出门带上', '/pages/goods/list?cat_id=6'),
    block<GoodsBlock>('goods', {
      ...look, ...inset, list: goods(session, 602, 607, 603, 608), listStyle: -1, isUnderLinePrice: true,
      showBuyBtn: true, buyBtn: 'text', buyBtnText: '去购买', buyBtnStyle: 3, buttonColor: '#ff4544',
    }),
    ...heading('值得等一等的大件', '/pages/goods/list?cat_id=7'),
    block<GoodsBlock>('goods', { ...look, ...inset, list: goods(session, 703, 604), listStyle: 1, goodsCoverProportion: '3-2', isUnderLinePrice: true }),
    block('copyright', { text: '拾光小集 · 慢慢挑，好好过', picUrl: '', link: {}, backgroundColor: 'transparent' }),
  ]
  return { type: 'diy', home_pages: { id: 1, title: '拾光小集', link: '', navs: [{ template: { data } }] } }
}

/** Forty blocks with three hundred goods, to see whether a long page still scrolls as it should. */
export function longHome(session: Session): { type: 'diy'; home_pages: DiyHome } {
  const all = goods(session, 100, 200, 300, 400, 500, 600, 700, 800)
  const some = (from: number, count: number) => Array.from({ length: count }, (_, index) => all[(from + index) % all.length]!)
  const styles = [2, 3, -1, 0, 2]
  const data: DiyBlock[] = [block<BannerBlock>('banner', { ...inset, c_padding_top: 24, banners, height: 300, autoplay: 0, mode: 'round' })]
  for (let part = 0; part < 13; part++) {
    data.push(
      ...heading(`第 ${part + 1} 层`, '/pages/goods/list'),
      block<GoodsBlock>('goods', { ...look, ...inset, list: some(part * 23, 23), listStyle: styles[part % styles.length]!, isUnderLinePrice: true, showBuyBtn: true, buyBtn: 'cart' }),
    )
  }
  return { type: 'diy', home_pages: { id: 2, title: '逛不完的集市', link: '', navs: [{ template: { data } }] } }
}

/** Every kind of block in its different looks, on three tabs. */
export function sampleHome(session: Session): { type: 'diy'; home_pages: DiyHome } {
  const [first, second, third] = goods(session, 101, 504, 302)
  const hour = 3600_000
  const period = { start_time: timeText(Date.now() - hour), end_time: timeText(Date.now() + 5 * hour) }
  const activities: [sign: string, name: string, more: object][] = [
    ['miaosha', '秒杀', period],
    ['pintuan', '拼团', { people_num: 3 }],
    ['flash-sale', '限时抢购', { ...period, discount_type: 1, min_discount: '8.5', percentage: 64, sales: '已抢 64%' }],
    ['pick', 'N元任选', { rule_price: 99, rule_num: 3, unit: '件' }],
    ['composition', '套餐组合', { tag: '固定套餐', cover_pic_list: [first, second, third].map((item) => item!.cover_pic) }],
    ['weekly-buy', '周期购', { type_name: '每周一期' }],
    ['advance', '预售', {
      start_prepayment_at: timeText(Date.now() + hour), end_prepayment_at: timeText(Date.now() + 30 * hour), deposit: 10, swell_deposit: 25,
      goods: {
        price: first!.price,
        goods_stock: 9,
        goodsWarehouse: { name: first!.name, cover_pic: first!.cover_pic, original_price: first!.original_price },
      },
    }],
  ]
  const styles = [-1, 0, 1, 2, 3]
  const activityGoods = activities.flatMap(([sign, name, more], index) => [
    ...heading(name, '/pages/goods/list'),
    ...[styles[index % 5]!, styles[(index + 3) % 5]!].map((listStyle) =>
      block(sign, {
        ...look, ...inset, c_padding_bottom: 16, listStyle, isUnderLinePrice: true, showProgressBar: true, showBuyBtn: true, buyBtnText: '去看看', buyBtnStyle: 4, buttonColor: '#ff4544',
        list: [first, second, third].map((item) => ({ ...item, ...more })),
      }),
    ),
  ])
  const timer = { title: '距活动结束', end_time: timeText(Date.now() + 50 * hour), bgPicUrl: ember, title_color: '#fff', text_color: '#fff', place_text_color: '#fff', place_bg_color: 'rgba(0,0,0,.2)' }
  const service = {
    wechat: [{ qrcode: picture({ of: '🐱', bg: 'mint', w: 400, h: 400 }), name: 'shiguang-xiaoji' }],
    title: '加店长微信，先知道上新', title_color: '#353535', sub_title: '工作日 9 点到 18 点在线', sub_title_color: '#999999', wechat_color: '#666666', bg: '#ffffff',
    c_padding_top: 24, c_padding_lr: 24, c_border_top: 16, c_border_bottom: 16,
    save_title: '保存二维码', save_bg: '#ffffff', save_border: '#cccccc', save_color: '#353535', save_radius: 40,
    copy_title: '复制微信号', copy_bg: '#ff4544', copy_color: '#ffffff', copy_radius: 40,
    two_title: '复制', two_bg: '#ff4544', two_color: '#ffffff', two_radius: 40, two_icon: picture({ of: '💬', bg: 'mint', view: 'icon', w: 200, h: 200 }),
  }
  const iconLook = { navs: icons, columns: 5, color: '#353535', bgType: 'color', backgroundColor: '#ffffff' } as const
  const others: DiyBlock[] = [
    block<IconRowsBlock>('nav', { ...iconLook, navType: 'multi', modeType: 'img', lineNum: 1, swiperType: 'rectangle', swiperColor: '#ff4544', swiperNoColor: '#dddddd' }),
    block('empty', { height: 24 }),
    block<IconRowsBlock>('nav', { ...iconLook, navType: 'alone', modeType: 'img', aloneNum: 5 }),
    block('empty', { height: 24 }),
    block<IconRowsBlock>('nav', { ...iconLook, navType: 'alone', modeType: 'image', imgHeight: 160 }),
    block<IconRowsBlock>('nav', { ...iconLook, navType: 'fixed', modeType: 'text' }),
    block<BannerBlock>('banner', { ...inset, c_padding_top: 24, banners, style: 2, height: 260, autoplay: 1, mode: 'number' }),
    ...[1, 2, 3, 4].flatMap((type) => [block('empty', { height: 24 }), block('timer', { ...timer, type, c_padding_left: 12 })]),
    block('app-timer', { startTime: timeText(Date.now() + 50 * hour), color: '#ff4544', fontSize: 28, c_padding_top: 24, c_padding_lr: 24 }),
    block('svip', { margin: 24 }),
    block('customer', { ...service, select_style: '1' }),
    block('customer', { ...service, select_style: '2' }),
    block('image-text', { content: '<p style="text-align:center">挑一件用得久的东西，<strong>慢慢用</strong>。</p>', bg: '#ffffff' }),
    block('rubik', {
      style: 4,
      list: [{ of: '🍓', bg: 'rose', h: 744 }, { of: '🎧', bg: 'sky', h: 372 }, { of: '🪴', bg: 'mint', h: 372 }].map((shot) => ({ pic_url: picture(shot as Parameters<typeof picture>[0]) })),
      hotspot: [{ left: 0, top: 0, width: 375, height: 372, link: { value: '/pages/goods/list?cat_id=1', open_type: 'navigate' } }],
    }),
  ]
  const tab = (name: string, id: number, listStyle: number) => ({
    name,
    data: [block<GoodsBlock>('goods', { ...look, ...inset, c_padding_top: 24, list: goods(session, id), listStyle, isUnderLinePrice: true })],
  })
  others.push(
    block('empty', { height: 24 }),
    block<StickyTabsBlock>('tabs', {
      catStyle: 1,
      list: [tab('水果', 100, 2), tab('零食', 200, 3), tab('居家', 300, -1), tab('美妆', 400, 2), tab('服饰', 500, 2), tab('图书玩具', 800, 3)],
    }),
  )
  const shelf = (menuName: string, id: number) => ({ menuName, goodsList: goods(session, id) })
  const panel = block<GoodsBlock>('goods', {
    ...look, list: [], showCat: true, catPosition: 'left', catBgColor: '#ffffff', buyBtn: 'cart', showBuyBtn: true, isUnderLinePrice: true,
    catList: [shelf('水果生鲜', 100), shelf('零食饮品', 200), shelf('居家厨房', 300), shelf('数码电器', 700)],
  })
  return {
    type: 'diy',
    home_pages: {
      id: 5,
      title: '模块陈列室',
      link: '',
      navs: [
        { name: '活动商品', template: { data: activityGoods } },
        { name: '图标与其他', template: { data: others } },
        { name: '侧边分类', template: { data: [panel] } },
      ],
    },
  }
}

export function leadingHome(): { type: 'diy'; home_pages: DiyHome } {
  return { type: 'diy', home_pages: { id: 3, title: '', link: { new_link_url: '/pages/cats/cats', open_type: 'navigate' }, navs: [] } }
}

export function mallHome(session: Session): { type: 'mall'; home_pages: MallModule[] } {
  const cats = categories.slice(0, 4).map((cat): HomeCategory => ({
    relation_id: cat.id,
    name: cat.name,
    cat_pic_url: cat.pic_url,
    list_style: cat.id === 3 ? 3 : 2,
    goods: goods(session, cat.id * 100).slice(0, cat.id === 3 ? 6 : 4),
  }))
  return {
    type: 'mall',
    home_pages: [
      { key: 'search' },
      { key: 'banner', banners: banners.map(({ picUrl, ...banner }) => ({ ...banner, pic_url: picUrl })) },
      { key: 'home_nav', home_navs: icons, row_num: '5' },
      { key: 'notice', notice_name: '公告', notice_content: notice, notice_url: '', notice_bg_color: '#ff8a5c', notice_text_color: '#ffffff' },
      { key: 'coupon', coupons: offered, coupon_url: '', coupon_not_url: '' },
      ...activityModules(session),
      { key: 'cat', cats, list_style: 2 },
    ],
  }
}
