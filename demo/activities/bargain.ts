import { $api } from '@/core/backend/api'
import { toCents, toYuan } from '@/core/base/money'
import { timeText } from '@/core/base/time'
import type { BargainCut, BargainDetail, BargainEnd, BargainLimit, BargainOrder } from '@/core/records/bargain'
import type { GoodsListItem } from '@/core/records/goods'
import { Cancelling } from '@/core/records/order'
import { member, people, visitor } from '../account/users'
import { chance } from '../chance'
import { example, keep, pageOf, refuse, serve, type Session } from '../frame'
import { sellsAs } from '../goods/activities'
import { findGoods, findVariant, goodsCard, goodsRecord, recallVariant, shelves } from '../goods/goods'
import { mallPictures } from '../config/mall-pictures'
import type { ShopBill } from '../orders/bill'
import { pictureOf, whyNot } from '../orders/cart'
import { sellBy } from '../orders/checkout'
import { orders } from '../orders/orders'
import { picture } from '../pictures'
import { servePosters } from '../posters/goods-posters'
import { bargainOffers, bargainRules, earlierBargains } from './data/bargain'

const HOUR = 3600_000
const LASTS = 24 * HOUR
const STARTS_A_WEEK = 3
const PAGE = '/plugins/bargain/goods/goods'

interface Bargain {
  id: number
  user_id: number
  goods_id: number
  row_id: number
  /** What it cost when the bargain began, in cents. */
  full: number
  at: number
  until: number
  /** The latest first, in cents; one for each person. */
  cuts: { user_id: number; price: number }[]
}

const runningOffers = keep((mall) => {
  const { openedAt } = shelves({ mall })
  return bargainOffers.map(({ starts, ends, ...offer }) => ({ ...offer, from: openedAt + starts, until: openedAt + ends }))
})
const offerOf = (goodsId: number | string, session: Session) =>
  runningOffers(session).find(({ goods_id }) => goods_id === Number(goodsId)) ?? refuse('这件商品没有砍价活动')

const bargains = keep((mall): Bargain[] =>
  earlierBargains.map(({ ago, cuts, goods_id, user_id }, index) => {
    const at = Date.now() - ago * HOUR
    return {
      id: earlierBargains.length - index,
      goods_id,
      user_id,
      row_id: goods_id * 1000,
      full: toCents(shelves({ mall }).items.find(({ id }) => id === goods_id)!.attr[0]!.price),
      at,
      until: at + LASTS,
      cuts: cuts.map(([user_id, price]) => ({ user_id, price })),
    }
  }),
)
const findBargain = (id: number | string | undefined, session: Session) =>
  bargains(session).find((one) => one.id === Number(id)) ?? refuse('砍价不存在')

/** The order that a bargain has led to. An order that was given up unpaid sets the bargain free again. */
const orderOf = ({ id }: Bargain, session: Session) =>
  orders(session).find(({ made_from, cancel_status, is_pay }) => made_from === `bargain ${id}` && (cancel_status !== Cancelling.done || is_pay))

/** Full price, lowest price and the present one, in cents. */
function pricesOf({ goods_id, row_id, full: before, cuts }: Bargain, session: Session) {
  // What friends have cut down rises no more; where the item costs less by now, so does the bargain.
  const full = Math.min(before, toCents(recallVariant(goods_id, row_id, session).row.price))
  const floor = Math.min(full, offerOf(goods_id, session).floor)
  return { full, floor, now: Math.max(floor, cuts.reduce((rest, { price }) => rest - price, full)) }
}

const secondsLeft = (one: Bargain, session: Session) => (orderOf(one, session) ? 0 : Math.max(0, Math.round((one.until - Date.now()) / 1000)))

const ownBargains = (userId: number, session: Session) => bargains(session).filter(({ user_id }) => user_id === userId)
const openFor = (goodsId: number, userId: number, session: Session) =>
  ownBargains(userId, session).find((one) => one.goods_id === goodsId && secondsLeft(one, session))

/** Monday, midnight. */
function weekStart(): number {
  const at = new Date()
  at.setDate(at.getDate() - ((at.getDay() + 6) % 7))
  return at.setHours(0, 0, 0, 0)
}
function limitOf(userId: number, session: Session): BargainLimit | undefined {
  const started = ownBargains(userId, session).filter(({ at }) => at >= weekStart()).length
  return started < STARTS_A_WEEK ? undefined : { title: '本周的砍价次数已经用完', sub_title: `每周可以发起${STARTS_A_WEEK}次，下周一再来吧` }
}

const avatarOf = (userId: number, session: Session) => people(session).accounts.find(({ id }) => id === userId)!

/** What can be bargained for, or soon can be, as lists show it. */
const cards = (session: Session): GoodsListItem[] =>
  runningOffers(session).flatMap(({ goods_id, floor, from, until, crowd }) => {
    const item = findGoods(goods_id, session)
    if (until <= Date.now() || item.is_finish_sell) return []
    const partakers = new Set(bargains(session).flatMap((one) => (one.goods_id === goods_id ? one.cuts.map(({ user_id }) => user_id) : [])))
    return {
      ...goodsCard(item, session),
      sign: 'bargain',
      page_url: `${PAGE}?goods_id=${goods_id}`,
      price: toYuan(floor),
      min_price: toYuan(floor),
      price_content: `￥${toYuan(floor)}`,
      original_price: item.price,
      level_show: 0,
      is_level: 0,
      start_time: timeText(from),
      end_time: timeText(until),
      avatar_list: [...partakers].slice(0, 3).map((id) => avatarOf(id, session).avatar),
      partakers: crowd + partakers.size ? `${crowd + partakers.size}人正在参与` : '',
    }
  })
sellsAs('bargain', cards)

serve($api.bargain.detail, ({ id }, session) => {
  const { floor, from, until } = offerOf(id, session)
  const user = visitor(session)
  const goods = goodsRecord(findGoods(id, session), session, 'bargain')
  return {
    goods: {
      ...goods,
      // Everybody cuts the same price down, so none for members shows.
      level_show: 0,
      min_price: toYuan(floor),
      begin_time: timeText(from),
      end_time: timeText(until),
      bargain_id: user ? (openFor(goods.id, user.id, session)?.id ?? 0) : 0,
      limit: user ? limitOf(user.id, session) : undefined,
    },
  }
})
servePosters($api.bargain.poster_config, $api.bargain.poster_generate, ({ id }, session) => ({
  page: `${PAGE}?goods_id=${id}`,
  sign: 'bargain',
  bargain_min_price: toYuan(offerOf(id, session).floor),
}))

serve($api.bargain.start, ({ goods_id, goods_attr_id }, session) => {
  const user = member(session)
  const { item, row } = findVariant(goods_id, goods_attr_id, session)
  const { from, until } = offerOf(item.id, session)
  const open = openFor(item.id, user.id, session)
  if (open) return { id: open.id }
  if (Date.now() < from) refuse('砍价还没有开始')
  if (Date.now() >= until) refuse('砍价活动已结束')
  const obstacle = whyNot(item, session) || (row.stock ? '' : '这个规格已经售罄')
  if (obstacle) refuse(obstacle)
  const limit = limitOf(user.id, session)
  if (limit) refuse(limit.title, 1, limit)
  const all = bargains(session)
  const id = 1 + Math.max(0, ...all.map((one) => one.id))
  const terms = { full: toCents(row.price), at: Date.now(), until: Math.min(until, Date.now() + LASTS) }
  all.unshift({ id, user_id: user.id, goods_id: item.id, row_id: row.id, ...terms, cuts: [] })
  return { id }
})

function endOf(one: Bargain, session: Session): BargainEnd {
  const order = orderOf(one, session)
  if (!order) return { order_id: 0, content: '没有在规定时间内购买' }
  return { order_id: order.id, is_pay: order.is_pay, content: order.is_pay ? '已按砍后价购买' : '已按砍后价下单，等待付款' }
}

function shownBargain(one: Bargain, session: Session): BargainDetail & { id: number } {
  const { item, row } = recallVariant(one.goods_id, one.row_id, session)
  const { full, floor, now } = pricesOf(one, session)
  const user = visitor(session)
  const owner = avatarOf(one.user_id, session)
  const reset_time = secondsLeft(one, session)
  return {
    id: one.id,
    initiator_avatar: owner.avatar,
    initiator_nickname: owner.nickname,
    cover_pic: pictureOf(item, row),
    goods_name: item.name,
    select_attr_group: row.attr_list.map(({ attr_id, attr_group_name = '', attr_name = '' }) => ({ id: attr_id, attr_group_name, attr_name })),
    reset_time,
    now_price: toYuan(now),
    price: toYuan(full),
    min_price: toYuan(floor),
    bargain_price: toYuan(full - now),
    bargain_price_per: Math.round((1000 * (full - now)) / Math.max(1, full - floor)) / 10,
    status: reset_time && user?.id === one.user_id ? 1 : 2,
    can_cut: reset_time && now > floor && !one.cuts.some(({ user_id }) => user_id === user?.id) ? 1 : 0,
    limit: user && !openFor(item.id, user.id, session) ? limitOf(user.id, session) : undefined,
    goods_id: item.id,
    mch_id: item.mch_id,
    goodsAttr: row,
    ...(!reset_time && user?.id === one.user_id && endOf(one, session)),
  }
}

const bargainSetting = {
  app_image: {
    ...mallPictures.bargain,
    bg_pic: picture({ of: '🪓', bg: 'peach', w: 1500, h: 660, title: '好友帮忙砍', subtitle: '砍到底价就买它' }),
  },
  config: { bg_color: '#ff6a4d', bg_color_type: 'gradient', bg_gradient_color: '#ffab73' },
}

serve($api.bargain.activity, ({ id }, session) => {
  const one = findBargain(id, session)
  const list = one.cuts.map(({ user_id, price }): BargainCut => {
    const { avatar, nickname } = avatarOf(user_id, session)
    return { id: user_id, avatar, nickname, price: toYuan(price) }
  })
  return { detail: shownBargain(one, session), list, bargainImg: bargainSetting }
})

/** The last of those who are needed takes all that is left; before that, each takes roughly their share. */
function nextCut(one: Bargain, session: Session): number {
  const { floor, now } = pricesOf(one, session)
  const needed = offerOf(one.goods_id, session).people - one.cuts.length
  return needed <= 1 ? now - floor : Math.max(1, Math.round(((now - floor) / needed) * (0.7 + 0.6 * chance())))
}

serve($api.bargain.cut, ({ id }, session) => {
  const user = member(session)
  const one = findBargain(id, session)
  let cut = one.cuts.find(({ user_id }) => user_id === user.id)
  if (!cut) {
    if (!secondsLeft(one, session)) refuse('这次砍价已经结束')
    const price = nextCut(one, session)
    if (!price) refuse('已经砍到底价了')
    cut = { user_id: user.id, price }
    one.cuts.unshift(cut)
  }
  return {
    bargain: { user_id: one.user_id, nickname: avatarOf(one.user_id, session).nickname },
    info: { user_id: user.id, price: toYuan(cut.price) },
  }
})

serve($api.bargain.rules, () => ({ rules: bargainRules }))

serve($api.bargain.order_list, ({ page }, session) => {
  const { list, pagination } = pageOf(ownBargains(member(session).id, session), page)
  return {
    pagination,
    list: list.map((one): BargainOrder => {
      const shown = shownBargain(one, session)
      const { id, goods_id, cover_pic, goods_name, select_attr_group, reset_time, now_price, min_price, mch_id, goodsAttr } = shown
      const end = endOf(one, session)
      return {
        id, goods_id, cover_pic, goods_name, reset_time, now_price, min_price, goodsAttr,
        goods: { id: goods_id, mch_id },
        ...end,
        select_attr_group_text: select_attr_group.map(({ attr_group_name, attr_name }) => `${attr_group_name}:${attr_name}`).join(' '),
        status_content: end.order_id ? '成交价' : '砍价失败',
        status: end.order_id ? 1 : 0,
      }
    }),
  }
})

/** The bargain at whose price a checkout buys. */
function boughtBy({ entry, lines: [line, ...others] }: ShopBill, session: Session): Bargain {
  const one = findBargain(entry.bargain_id, session)
  if (one.user_id !== member(session).id) refuse('只有发起人可以按砍后价购买')
  if (others.length || line?.row.id !== one.row_id || line.num !== 1) refuse('商品和砍价不一致')
  if (orderOf(one, session)) refuse('这次砍价已经下过单，请到我的订单里付款')
  if (!secondsLeft(one, session)) refuse('这次砍价已经结束')
  return one
}

sellBy('bargain', {
  isCounted: true,
  price: (_, shop, session) => pricesOf(boughtBy(shop, session), session).now,
  order: ({ entry }) => ({ sign: 'bargain', made_from: `bargain ${Number(entry.bargain_id)}` }),
})

example(PAGE, { goods_id: 705 })
example('/plugins/bargain/activity/activity', { id: 3 })
