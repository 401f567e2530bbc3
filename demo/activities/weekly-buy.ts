import { $api } from '@/core/backend/api'
import { toCents } from '@/core/base/money'
import { dayText, timeText } from '@/core/base/time'
import { monthOf, weekdayOf } from '@/core/forms/days'
import { isPaid, issuesOf } from '@/core/forms/order-state'
import type { CheckoutEntry } from '@/core/records/checkout'
import type { GoodsListItem, SkuRow } from '@/core/records/goods'
import type { Flag } from '@/core/records/order'
import type { DeliveryOption, MonthDay, PeriodGroup, PeriodRecord } from '@/core/records/weekly-buy'
import { people } from '../account/users'
import { example, refuse, serve, type Session } from '../frame'
import { cardAt, sellsAs } from '../goods/activities'
import { priceSpan } from '../goods/data/build'
import { findGoods, goodsRecord, sell, shelves } from '../goods/goods'
import { admin } from '../staff/office'
import { previewLine, sellBy } from '../orders/checkout'
import { dateOf, dayWords, nextDays, weekdayText } from '../orders/data/rhythm'
import { confirmIssue, handedOverOf, issueOf, putOff } from '../orders/issues'
import { ordersIn, ownOrder, type BookedOrder } from '../orders/orders'
import { servePosters } from '../posters/goods-posters'
import { periodicOffers, periodicRules, type Offer } from './data/weekly-buy'
import { rowsFrom } from './rows'

const PAGE = '/plugins/weekly_buy/goods/goods'

const offerOf = (goodsId: number | string | undefined) =>
  periodicOffers.find(({ goods_id }) => goods_id === Number(goodsId)) ?? refuse('这件商品不按周期出售')
const secondsLeft = ({ ends }: Offer, session: Session) =>
  ends === undefined ? 0 : Math.max(0, Math.ceil((shelves(session).openedAt + ends - Date.now()) / 1000))
const isOver = (offer: Offer, session: Session) => offer.ends !== undefined && !secondsLeft(offer, session)

const isWeekly = ({ week_type }: Offer) => week_type < 3

const dayIn = ({ days }: Offer, week_key?: string) => days.find((day) => String(day) === week_key) ?? refuse('请选择配送时间')

/** The days of so many deliveries, beginning with the chosen one. */
function deliveries(offer: Offer, day: number, count: number): string[] {
  const numberOf = isWeekly(offer) ? weekdayOf : dateOf
  const isChosen = (one: string) => numberOf(one) === day
  if (offer.week_type !== 6) return nextDays(isChosen, count, { every: offer.week_type === 2 ? 2 : 1 })
  return nextDays((one) => offer.days.includes(dateOf(one)), count, { from: nextDays(isChosen, 1)[0] })
}

const nameOf = (offer: Offer, day: number) => (isWeekly(offer) ? weekdayText(day) : `${day}号${offer.week_type === 6 ? '起' : ''}`)
const optionOf = (offer: Offer, day: number): DeliveryOption => ({
  week_key: String(day),
  week_val: nameOf(offer, day),
  least_time: `${dayWords(deliveries(offer, day, 1)[0]!)}起送`,
})

const groupId = ({ goods_id }: Offer, index: number) => goods_id * 10 + index + 1
const groupsOf = (offer: Offer, session: Session): (PeriodGroup & { attr: SkuRow[] })[] =>
  offer.groups.map(([number, price, title], index) => ({
    group_id: groupId(offer, index),
    title,
    number,
    attr: rowsFrom(findGoods(offer.goods_id, session), price),
  }))

/** What an issue costs, as lists and posters tell it. */
const priceOf = (offer: Offer, session: Session) => priceSpan(groupsOf(offer, session)[0]!.attr).price

sellsAs('weekly_buy', (session) =>
  periodicOffers.flatMap((offer): GoodsListItem[] => {
    if (isOver(offer, session)) return []
    const { goods_id, type_name } = offer
    return [{ ...cardAt(findGoods(goods_id, session), session, 'weekly_buy', `${PAGE}?id=${goods_id}`, priceOf(offer, session)), type_name }]
  }),
)

serve($api.weekly_buy.detail, ({ id }, session) => {
  const offer = offerOf(id)
  const groups = groupsOf(offer, session)
  const item = findGoods(id, session)
  const is_over: Flag = isOver(offer, session) ? 1 : 0
  const { attr } = groups[0]!
  return {
    detail: {
      ...goodsRecord(item, session, 'weekly_buy'),
      ...priceSpan(attr),
      attr,
      original_price: item.price,
      level_show: 0,
      vip_card_appoint: undefined,
      groups,
      plugin: {
        reset_time: secondsLeft(offer, session),
        is_over,
        week_custom: offer.week_custom,
        type: offer.type,
        week_type: offer.week_type,
        type_list: offer.days,
        list: offer.days.map((day) => optionOf(offer, day)),
      },
    },
  }
})

serve($api.weekly_buy.days, ({ id, week_key, is_view }) => {
  const offer = offerOf(id)
  const isView = Number(is_view) === 1
  const chosen = week_key ? dayIn(offer, week_key) : undefined
  const isChosen = (day: number) => (chosen === undefined || offer.week_type === 6 ? isView : day === chosen)
  // Weekdays fall on other dates in each month, so the calendar shows the month of the next delivery.
  const { year, month } = monthOf(deliveries(offer, chosen ?? offer.days[0]!, 1)[0]!)
  const last = isWeekly(offer) ? new Date(year, month, 0).getDate() : 31
  const days = Array.from({ length: last }, (_, at): MonthDay => {
    const day = isWeekly(offer) ? weekdayOf(dayText(year, month, at + 1)) : at + 1
    const active = offer.days.includes(day)
    return { day: at + 1, active, choose: active && isChosen(day) }
  })
  const told = offer.days.filter(isChosen)
  const dates = told.length > 6 ? '任选一天' : `${told.join('、')}号`
  return { days, date: !isView ? '' : isWeekly(offer) ? `${month}月，${told.map(weekdayText).join('、')}` : dates }
})

serve($api.weekly_buy.rules, () => ({ rules: periodicRules }))
servePosters($api.weekly_buy.poster_config, $api.weekly_buy.poster_generate, ({ id }, session) => {
  const price = priceOf(offerOf(id), session)
  return { page: `${PAGE}?id=${id}`, sign: 'weekly_buy', min_price: price, max_price: price }
})

/** What an entry of the checkout asks for. */
function askedFor({ goods_list, group_id, week_key }: CheckoutEntry, session: Session) {
  if (goods_list.length > 1) refuse('周期购商品请单独下单')
  const offer = offerOf(goods_list[0]!.id)
  const group = groupsOf(offer, session).find((one) => one.group_id === Number(group_id)) ?? refuse('期数有变动，请重新选择')
  return { offer, group, day: dayIn(offer, week_key) }
}

sellBy('weekly_buy', {
  price({ row, num }, { entry }, session) {
    const { group } = askedFor(entry, session)
    return toCents(group.attr.find(({ id }) => id === row.id)!.price) * num * group.number
  },
  uses({ entry, lines: [line] }, _, session) {
    const { offer, group } = askedFor(entry, session)
    if (isOver(offer, session)) refuse('活动已结束')
    if (line!.row.stock < line!.num * group.number) refuse(`${line!.item.name} 库存不足`)
    return undefined
  },
  // The freight is charged for each issue.
  freight(usual, { entry }) {
    const offer = offerOf(entry.goods_list[0]!.id)
    return usual * offer.groups.find((_, index) => groupId(offer, index) === Number(entry.group_id))![0]
  },
  preview({ entry, lines }, session) {
    const { offer, group, day } = askedFor(entry, session)
    return {
      goods_list: lines.map((line, at) => ({ ...previewLine(line, at, lines), plugin: { week_number: group.number } })),
      rows: [
        { name: '配送周期', text: `${offer.type_name}，${nameOf(offer, day)}` },
        { name: '首次配送', text: dayWords(deliveries(offer, day, 1)[0]!) },
      ],
    }
  },
  order({ entry, lines }, session) {
    const { offer, group: { number }, day } = askedFor(entry, session)
    // There are twice as many days as issues, because each issue that is put off needs another one.
    const days = deliveries(offer, day, number * 2)
    // The first issue's pieces leave the stock as in any order. These are the pieces of the others.
    for (const { item, row, num } of lines) sell(item, row, num * (number - 1))
    return {
      sign: 'weekly_buy',
      deliveries: days,
      taken: lines.map(({ item, row, num }) => ({ goods_id: item.id, row_id: row.id, num: num * number })),
      plugin_data: {
        extra: {
          weekly_buy: {
            send_week: offer.type_name,
            week_content: `${offer.type}，第一次在${dayWords(days[0]!)}。发货前都可以顺延，顺延的一期在最后补送。`,
            send_time: nameOf(offer, day),
            freight_type: 0,
            origin_week_number: number,
            week_number: number,
            express_list: days.slice(0, number).map((one, at) => ({ week_number: at + 1, is_send: 0, is_delay: 0, send_time: dayWords(one) })),
          },
        },
      },
    }
  },
})

/** One issue as its page reads it. */
function issueRecord(order: BookedOrder, week_number: string, session: Session): PeriodRecord {
  const issue = issueOf(order, week_number)
  const { goods_info, num } = order.detail[0]!
  const by = handedOverOf(order, issue)
  const clerk = by && {
    clerk_name: people(session).accounts.find(({ id }) => id === by.clerk_id)?.nickname,
    store_name: order.store?.name,
    clerk_mark: by.remark,
  }
  return {
    order_no: order.order_no,
    city_mobile: order.city_mobile ?? '',
    weekly: issuesOf(order).map((one) => ({ name: `第${one.week_number}期`, is_choose: one === issue })),
    detail: {
      is_send: issue.is_send,
      is_confirm: issue.is_confirm || (issue.is_send && order.is_confirm),
      is_delay: issue.is_delay,
      send_time: issue.send_time,
      send_type: order.send_type,
      confirm_time: issue.confirm_time ?? (order.confirmed_at ? timeText(order.confirmed_at) : ''),
      express: issue.express ? { ...issue.express, ...clerk } : undefined,
      goods_info: {
        goods_attr: { cover_pic: goods_info.pic_url, name: goods_info.name, number: num, week_number: issuesOf(order).length },
        attr_list: goods_info.attr_list,
      },
      order: isPaid(order) || order.cancel_status
        ? { is_sale: order.is_sale, new_status: order.new_status, is_confirm: order.is_confirm }
        : undefined,
    },
  }
}

serve($api.weekly_buy.issue, ({ id, week_number, admin: asShop }, session) => {
  if (!Number(asShop)) return issueRecord(ownOrder(id, session), week_number, session)
  admin(session)
  return issueRecord(ordersIn(0, session).find((one) => one.id === Number(id)) ?? refuse('订单不存在'), week_number, session)
})

serve($api.weekly_buy.confirm, ({ id, week_number }, session) => {
  const order = ownOrder(id, session)
  confirmIssue(order, week_number)
  return issueRecord(order, week_number, session)
})

serve($api.weekly_buy.delay, ({ id, week_number, is_delay }, session) => {
  const order = ownOrder(id, session)
  putOff(order, week_number, Number(is_delay) ? 1 : 0)
  return issueRecord(order, week_number, session)
})

example(PAGE, { id: 106 })
example('/plugins/weekly_buy/time/time', { id: 203 })
example('/plugins/weekly_buy/send/send', { id: 1011, week_number: 2 })
