import { $api } from '@/core/backend/api'
import { toCents, toYuan } from '@/core/base/money'
import { timeText } from '@/core/base/time'
import { isPaid } from '@/core/forms/order-state'
import type { CheckoutEntry } from '@/core/records/checkout'
import type { GoodsListItem } from '@/core/records/goods'
import { Cancelling } from '@/core/records/order'
import { GroupStatus, type GroupDetail, type OpenGroup, type OwnGroup, type PintuanTier } from '@/core/records/pintuan'
import { member, people, visitor, type Account } from '../account/users'
import { desk } from '../desk'
import { example, keep, pageOf, refuse, serve, thisSecond, type Session } from '../frame'
import { cardAt, sellsAs } from '../goods/activities'
import { priceSpan } from '../goods/data/build'
import { findGoods, goodsRecord, shelves } from '../goods/goods'
import { sellBy } from '../orders/checkout'
import { awaitsPayment, changeOrder, orders, ordersOf, whenPaid, type BookedOrder } from '../orders/orders'
import { KEPT } from '../orders/ways'
import { servePosters } from '../posters/goods-posters'
import { earlierGroups, groupOffers, groupRules, type Offer } from './data/pintuan'
import { rowsFrom } from './rows'

const LASTS = 24 * 3600_000
const PAGE = '/plugins/pt/goods/goods'
const GROUP = '/plugins/pt/detail/detail'

interface Group {
  id: number
  goods_id: number
  tier_id: number
  until: number
  isFull: boolean
  /** Who was in it when the mall opened; everybody else has an order that names the group. */
  earlier: number[]
}

const tierId = ({ goods_id }: Offer, index: number) => goods_id * 10 + index + 1
const offerOf = (goodsId: number | string | undefined) => groupOffers.find(({ goods_id }) => goods_id === Number(goodsId)) ?? refuse('这件商品没有拼团活动')

function periodOf({ starts, ends }: Offer, session: Session) {
  const { openedAt } = shelves(session)
  return { from: openedAt + starts, until: ends === undefined ? Infinity : openedAt + ends }
}

const tiersOf = (offer: Offer, session: Session): PintuanTier[] =>
  offer.tiers.map(([people_num, price], index) => ({
    groups: { id: tierId(offer, index), people_num },
    attr: rowsFrom(findGoods(offer.goods_id, session), price),
  }))
const tierOf = (goodsId: number, id: number | undefined, session: Session) =>
  tiersOf(offerOf(goodsId), session).find(({ groups }) => groups.id === Number(id)) ?? refuse('拼团人数有变动，请重新选择')

const groups = keep((mall): Group[] =>
  earlierGroups.map(({ goods_id, people, left }, index) => ({
    id: index + 1,
    goods_id,
    tier_id: goods_id * 10 + 1,
    until: shelves({ mall }).openedAt + left,
    isFull: people.length >= offerOf(goods_id).tiers[0]![0],
    earlier: people,
  })),
)
const findGroup = (id: number | string | undefined, session: Session) => groups(session).find((one) => one.id === Number(id)) ?? refuse('拼团不存在')

const ordersIn = ({ id }: Group, session: Session) =>
  orders(session).filter((order) => order.made_from === `pintuan ${id}` && order.cancel_status !== Cancelling.done).toReversed()
/** Who has paid, the leader first. */
const membersOf = (group: Group, session: Session) => [
  ...group.earlier,
  ...ordersIn(group, session).filter(isPaid).map(({ user_id }) => user_id),
]
const keptPlaces = (group: Group, session: Session) =>
  ordersIn(group, session).filter((order) => awaitsPayment(order) && order.pay_until! > Date.now())

const sizeOf = (group: Group, session: Session) => tierOf(group.goods_id, group.tier_id, session).groups.people_num
const missingIn = (group: Group, session: Session) => (group.isFull ? 0 : Math.max(0, sizeOf(group, session) - membersOf(group, session).length))
/** Whether nobody is left in a group, because its leader has not paid in time or took the money back. */
const isDeserted = (group: Group, session: Session) => !membersOf(group, session).length && !keptPlaces(group, session).length
function groupStatus(group: Group, session: Session): GroupStatus {
  if (group.isFull) return GroupStatus.full
  return group.until <= Date.now() || isDeserted(group, session) ? GroupStatus.failed : GroupStatus.open
}
const accountOf = (id: number, session: Session) => people(session).accounts.find((one) => one.id === id)!

/** What groups can buy, or soon can, as lists show it. */
sellsAs('pintuan', (session) =>
  groupOffers.flatMap((offer): GoodsListItem[] => {
    const { from, until } = periodOf(offer, session)
    if (until <= Date.now()) return []
    const item = findGoods(offer.goods_id, session)
    const [people_num, cents] = offer.tiers[0]!
    const filled = groups(session).filter((one) => one.goods_id === item.id && one.isFull)
    const sales = filled.reduce((sum, one) => sum + ordersIn(one, session).length, offer.sold)
    return [{
      ...cardAt(item, session, 'pintuan', `${PAGE}?goods_id=${item.id}`, priceSpan(rowsFrom(item, cents)).price),
      sales,
      people_num,
      group_count: `${people_num}人团 · 已拼 ${sales} 件`,
      start_time: timeText(from),
      end_time: until === Infinity ? undefined : timeText(until),
    }]
  }),
)

serve($api.pt.detail, ({ id }, session) => {
  const offer = offerOf(id)
  const { from, until } = periodOf(offer, session)
  const own = groups(session).filter(({ goods_id }) => goods_id === offer.goods_id)
  const open = own.filter((one) => groupStatus(one, session) === GroupStatus.open && membersOf(one, session).length)
  return {
    detail: {
      ...goodsRecord(findGoods(id, session), session, 'pintuan'),
      groups: tiersOf(offer, session),
      pintuanGoods: { start_time: timeText(from), end_time: until === Infinity ? '0000-00-00 00:00:00' : timeText(until) },
      is_alone_buy: offer.isGroupOnly ? 0 : 1,
    },
    pintuan_list: open.toSorted((a, b) => a.until - b.until).map((group): OpenGroup => {
      const { avatar, nickname } = accountOf(membersOf(group, session)[0]!, session)
      return { id: group.id, avatar, nickname, surplus_people: missingIn(group, session), surplus_date_time: timeText(group.until) }
    }),
  }
})
servePosters($api.pt.poster_config, $api.pt.poster_generate, ({ id }, session, { pintuan_id }) => {
  // With a group's id, the poster invites friends to this group and not to a new one.
  const group = Number(pintuan_id) ? findGroup(pintuan_id, session) : undefined
  const { groups: { people_num }, attr } = group ? tierOf(id, group.tier_id, session) : tiersOf(offerOf(id), session)[0]!
  const { price_min: min_price, price_max: max_price } = priceSpan(attr)
  const page = group ? `${GROUP}?id=${group.id}` : `${PAGE}?goods_id=${id}`
  return { page, sign: 'pintuan', people_num: `${people_num}人团`, min_price, max_price }
})

serve($api.pt.group, ({ id }, session): { detail: GroupDetail } => {
  const group = findGroup(id, session)
  const item = findGoods(group.goods_id, session)
  const { groups: tier, attr } = tierOf(group.goods_id, group.tier_id, session)
  const { price } = attr[0]!
  const members = membersOf(group, session)
  const user = visitor(session)
  const unpaid = keptPlaces(group, session).find(({ user_id }) => user_id === user?.id)
  if (groupStatus(group, session) === GroupStatus.open && !members.length && !unpaid) refuse('团长还没有付款，请稍后再来')
  return {
    detail: {
      goods_id: item.id,
      one_goods_id: item.id,
      goods_cover_pic: item.cover_pic,
      goods_name: item.name,
      people_num: tier.people_num,
      surplus_people: missingIn(group, session),
      price,
      original_price: item.attr[0]!.price,
      group_economize_price: toYuan(toCents(item.attr[0]!.price) - toCents(price)),
      status: groupStatus(group, session),
      surplus_date_time: timeText(group.until),
      group_users: members.map((one, index) => ({ avatar: accountOf(one, session).avatar, is_parent: index ? 0 : 1 })),
      is_join: user && members.includes(user.id) ? 1 : 0,
      order_id: unpaid?.id,
      group_id: tier.id,
      goods: { ...goodsRecord(item, session, 'pintuan'), level_show: 0, price, price_min: price, attr },
    },
  }
})

serve($api.pt.rules, () => ({ rules: groupRules }))

function ownGroup(order: BookedOrder, session: Session): OwnGroup {
  const group = findGroup(order.made_from!.split(' ')[1], session)
  const { goods_info } = order.detail[0]!
  return {
    id: group.id,
    order_id: order.id,
    is_pay: isPaid(order) ? 1 : 0,
    group_id: group.tier_id,
    goods_name: goods_info.name,
    cover_pic: goods_info.pic_url,
    attr_text: goods_info.attr_list.map(({ attr_name }) => attr_name).join('，'),
    total_pay_price: order.total_pay_price,
    people_num: sizeOf(group, session),
    surplus_people: missingIn(group, session),
    surplus_date_time: timeText(group.until),
    // Whoever took the money back is out, whatever becomes of the others.
    status: order.cancel_status === Cancelling.done && !group.isFull ? GroupStatus.failed : groupStatus(group, session),
  }
}

serve($api.pt.order_list, ({ status, page }, session) => {
  // An order that was given up before it was paid has joined nothing.
  const mine = ordersOf(member(session).id, session).filter((one) => one.made_from?.startsWith('pintuan') && (one.cancel_status !== Cancelling.done || isPaid(one)))
  const found = mine.map((order) => ownGroup(order, session)).filter((one) => !Number(status) || one.status === Number(status))
  return pageOf(found, page)
})

/** The group that an order joins; it must have a place that nobody else has or is paying for. */
function joined({ pintuan_id, group_id }: CheckoutEntry, goodsId: number, buyer: Account, session: Session): Group {
  const group = findGroup(pintuan_id, session)
  if (group.goods_id !== goodsId || group.tier_id !== Number(group_id)) refuse('商品和拼团不一致')
  const members = membersOf(group, session)
  if (members.includes(buyer.id)) refuse('您已经在这个团里了，邀请好友一起来吧')
  const kept = keptPlaces(group, session)
  if (kept.some(({ user_id }) => user_id === buyer.id)) refuse('您已经下过单，请到我的订单里付款')
  if (group.isFull) refuse('这个团已经满员，您可以自己开一个团')
  if (groupStatus(group, session) !== GroupStatus.open || !members.length) refuse('这个团已经结束，您可以自己开一个团')
  if (members.length + kept.length >= sizeOf(group, session)) refuse('最后的名额有人正在付款，请稍后再试')
  return group
}

sellBy('pintuan', {
  price({ item, row, num }, { entry }, session) {
    if (!Number(entry.group_id)) return undefined
    return toCents(tierOf(item.id, entry.group_id, session).attr.find(({ id }) => id === row.id)!.price) * num
  },
  uses({ entry, lines: [line, ...others] }, buyer, session) {
    if (others.length) refuse('拼团商品请单独下单')
    const offer = offerOf(line!.item.id)
    const { from, until } = periodOf(offer, session)
    if (from > Date.now()) refuse('活动未开始')
    if (until <= Date.now()) refuse('活动已结束')
    if (!Number(entry.group_id) && offer.isGroupOnly) refuse('这件商品只能拼团购买')
    if (entry.pintuan_id) joined(entry, line!.item.id, buyer, session)
    return undefined
  },
  order({ entry, lines }, session) {
    if (!Number(entry.group_id)) return { sign: 'pintuan' }
    const goods_id = lines[0]!.item.id
    const all = groups(session)
    let group = entry.pintuan_id ? findGroup(entry.pintuan_id, session) : undefined
    if (!group) {
      const id = 1 + Math.max(0, ...all.map((one) => one.id))
      const until = Math.min(thisSecond() + LASTS, periodOf(offerOf(goods_id), session).until)
      group = { id, goods_id, tier_id: Number(entry.group_id), until, isFull: false, earlier: [] }
      all.unshift(group)
    }
    return {
      sign: 'pintuan',
      made_from: `pintuan ${group.id}`,
      pay_until: Math.min(group.until, Date.now() + KEPT),
      waits_until: group.until,
      order_page_url: `${GROUP}?id=${group.id}`,
    }
  },
})

whenPaid((bought, session) => {
  for (const { made_from } of bought) {
    const group = groups(session).find(({ id }) => made_from === `pintuan ${id}`)
    if (!group || missingIn(group, session)) continue
    group.isFull = true
    for (const order of ordersIn(group, session)) changeOrder(order, { waits_until: 0 })
  }
})

desk(
  '拼团',
  () => '<p>还没有成团的拼团<button name="end" value="1">全部到期</button>',
  (_, session) => {
    for (const group of groups(session).filter((one) => groupStatus(one, session) === GroupStatus.open)) {
      group.until = Date.now()
      for (const order of ordersIn(group, session)) changeOrder(order, { waits_until: group.until, pay_until: group.until })
    }
    return '没有成团的订单已退款'
  },
)

example(PAGE, { goods_id: 506 })
example(GROUP, { id: 1 })
