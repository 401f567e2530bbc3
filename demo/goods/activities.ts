import { $api } from '@/core/backend/api'
import { timeText } from '@/core/base/time'
import type { GoodsListItem, PluginSign } from '@/core/records/goods'
import { pageOf, serve, type Session } from '../frame'
import { giftCards } from './data/gift-cards'
import { picture, type Picture } from '../pictures'
import { roomsOf } from './categories'
import type { Item } from './data/build'
import { liesIn } from './data/categories'
import { findGoods, goodsCard, shelves } from './goods'

interface Offer {
  id: number
  /** What the activity asks for it. */
  price: string
  /** What the activity adds to the item's card. */
  more?: Partial<GoodsListItem>
}

interface Activity {
  /** The page of one of its goods. */
  page: string
  /** Whether the activity's home page has categories to choose from. */
  hasCategories?: boolean
  banner?: Picture
  offers: Offer[]
}

/** Sold as long as there is any. */
const endless = { start_time: undefined, end_time: undefined, end_prepayment_time: 0 }

/** What the activities sell that keep no goods of their own. */
const activities: Partial<Record<PluginSign, Activity>> = {
  pintuan: {
    page: '/plugins/pt/goods/goods',
    hasCategories: true,
    banner: { of: '🍊', bg: 'rose', title: '一起拼更便宜', subtitle: '人齐就成团' },
    offers: [
      { id: 101, price: '29.90', more: { people_num: 2, group_count: '2人团 · 已拼 86 件' } },
      { id: 506, price: '19.90', more: { people_num: 3, group_count: '3人团 · 已拼 340 件' } },
      { id: 802, price: '59.00', more: { people_num: 2, group_count: '2人团 · 已拼 57 件' } },
      { id: 305, price: '15.00', more: { people_num: 5, group_count: '5人团 · 已拼 122 件' } },
    ],
  },
  advance: {
    page: '/plugins/advance/detail/detail',
    banner: { of: '📷', bg: 'sky', title: '新品抢先订', subtitle: '付定金，抵更多' },
    offers: [],
  },
  bargain: {
    page: '/plugins/bargain/goods/goods',
    banner: { of: '🪓', bg: 'peach', title: '砍价会场', subtitle: '好友帮忙，底价带走' },
    offers: [],
  },
  pick: {
    page: '/plugins/pick/detail/detail',
    offers: [],
  },
  booking: {
    page: '/plugins/book/goods/goods',
    hasCategories: true,
    offers: [],
  },
  exchange: {
    page: '/plugins/exchange/goods/goods',
    offers: giftCards.map(({ id, price }) => ({ id, price: String(price), more: endless })),
  },
  wholesale: {
    page: '/plugins/wholesale/goods/goods',
    hasCategories: true,
    banner: { of: '🧦', bg: 'sand', title: '买得多，更省心', subtitle: '公司、班级、社团都合适' },
    offers: [],
  },
  weekly_buy: {
    page: '/plugins/weekly_buy/goods/goods',
    banner: { of: '🥦', bg: 'sage', title: '定好日子，按时送到', subtitle: '一次付款，每一期都省心' },
    offers: [],
  },
}

/** An activity goes on in rounds of two hours; this is when the present one ends. */
function roundEnd(): number {
  const at = new Date()
  return at.setHours(at.getHours() + 2 - (at.getHours() % 2), 0, 0, 0)
}

/** An item's card at an activity's own price, which neither a member card nor a level changes. */
export const cardAt = (item: Item, session: Session, sign: PluginSign, page_url: string, price: string): GoodsListItem => ({
  ...goodsCard(item, session),
  sign,
  page_url,
  price,
  price_content: `￥${price}`,
  original_price: item.price,
  is_level: 0,
  level_show: 0,
  vip_card_appoint: undefined,
})

type Cards = (session: Session) => GoodsListItem[]
const cardsBySign = new Map<PluginSign, Cards>()
/** Lets an activity with goods of its own say what it sells at present. */
export const sellsAs = (sign: PluginSign, cards: Cards) => void cardsBySign.set(sign, cards)

/** The goods of an activity as lists show them. */
export function activityGoods(sign: PluginSign, session: Session): GoodsListItem[] {
  const cards = cardsBySign.get(sign)
  if (cards) return cards(session)
  const { page, offers } = activities[sign] ?? { page: '', offers: [] }
  const left = Math.round((roundEnd() - Date.now()) / 1000)
  return offers.map(({ id, price, more }) => {
    const item = findGoods(id, session)
    return {
      ...cardAt(item, session, sign, `${page}?id=${id}`, price),
      start_time: timeText(Date.now() - 3600_000),
      end_time: timeText(roundEnd()),
      end_prepayment_time: left,
      ...more,
    }
  })
}

const liesUnder = (goods: GoodsListItem, cat: number, session: Session) => liesIn(findGoods(goods.id, session), cat)

serve($api.goods.activity_home, ({ sign }, session) => {
  const { hasCategories, banner } = activities[sign] ?? {}
  const goods = activityGoods(sign, session)
  const sold = roomsOf(session).filter(({ id }) => goods.some((one) => liesUnder(one, id, session)))
  return {
    is_show_cat: 1,
    nav_list: hasCategories ? [{ id: 0, name: '全部' }, ...sold.map(({ id, name }) => ({ id, name }))] : [],
    banners: banner ? [{ pic_url: picture({ w: 1500, h: 560, ...banner }) }] : [],
  }
})

serve($api.goods.activity_list, ({ sign, cat_id, keyword = '', page }, session) => {
  const words = ({ name, subtitle }: GoodsListItem) => `${name}${subtitle}`.toLowerCase()
  const found = activityGoods(sign, session).filter((goods) => words(goods).includes(keyword.toLowerCase()))
  return pageOf(Number(cat_id) ? found.filter((goods) => liesUnder(goods, Number(cat_id), session)) : found, page)
})

serve($api.goods.hot_search, (_, session) => ({
  list: shelves(session)
    .items.filter((item) => !item.is_finish_sell && item.goods_num > 0 && !item.mch_id)
    .toSorted((a, b) => b.sales - a.sales)
    .slice(0, 10)
    .map(({ id, name, cover_pic }, index) => ({ sort: index + 1, cover_pic, title: name, url: `/pages/goods/goods?id=${id}` })),
}))
