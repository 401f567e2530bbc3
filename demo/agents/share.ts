import { $api } from '@/core/backend/api'
import { toCents, toYuan } from '@/core/base/money'
import { timeText } from '@/core/base/time'
import { isPaid } from '@/core/forms/order-state'
import { ShareStatus, type ShareCentre, type ShareOrder, type ShareTask, type TeamMember } from '@/core/records/agents'
import { Cancelling } from '@/core/records/order'
import { facePicture, member, people, type Account } from '../account/users'
import { desk, safe } from '../desk'
import { shareSetting } from '../config/share'
import { example, keep, pageOf, refuse, serve, serveOnce, tell, type Session } from '../frame'
import { items } from '../goods/data/goods'
import { findGoods, goodsCard, goodsPage } from '../goods/goods'
import { isGone, isUnsettled, paidBack, stillPaid, worthOf } from '../orders/after-sale'
import { alsoWaiting } from '../staff/reviews'
import { changeOrder, isFinal, isOwnSale, orders, ordersOf, whenPaid, type BookedOrder } from '../orders/orders'
import { dayAgo, dayOf } from '../periods'
import { picture } from '../pictures'
import { drawBox, drawPhoto, drawPortrait, drawText, posterLink, printPoster, sharer } from '../posters/posters'
import { qrPicture } from '../qr'
import { friends, shareLevels, shareNotes } from './data/share'
import { earns, purse, sumOf } from './withdrawals'

const DAY = 86400_000

interface Distributor {
  status: number
  name: string
  mobile: string
  /** When the mall decided. */
  at: number
  reason: string
  /** Place in `shareLevels`. */
  level: number
}

const distributors = keep(() => {
  const now = Date.now()
  const one = (status: number, name: string, mobile: string, more: Partial<Distributor> = {}): Distributor =>
    ({ status, name, mobile, at: now - 3 * DAY, reason: '', level: 0, ...more })
  return new Map([
    [1, one(ShareStatus.active, '林小满', '13800000001', { at: now - 90 * DAY })],
    [11, one(ShareStatus.waiting, '周一', '13800000011')],
    [12, one(ShareStatus.refused, '吴二', '13800000012', { reason: '姓名与手机号不符，请核对后重新申请' })],
    [13, one(ShareStatus.removed, '郑三', '13800000013', { reason: '半年内没有推广记录' })],
    [14, one(ShareStatus.active, '冯四', '13800000014')],
  ])
})

const isActive = (userId: number, session: Session) => distributors(session).get(userId)?.status === ShareStatus.active

/** The commission of an order belongs to whoever was a distributor when it was paid, at the rate of that day. */
const commissions = keep(() => new Map<number, { userId: number; rate: number }>())

const buyerOf = ({ user_id }: BookedOrder, session: Session) => people(session).accounts.find(({ id }) => id === user_id)
const rateOf = (userId: number, session: Session) => shareLevels[distributors(session).get(userId)?.level ?? 0]!.rate

/** Nothing is left of an order that was cancelled, or whose goods have all gone back. */
const isLeft = (order: BookedOrder) => order.cancel_status !== Cancelling.done && (!paidBack(order) || worthOf(order) > 0)

whenPaid((bought, session) => {
  for (const order of bought.filter(isOwnSale)) {
    const inviter = buyerOf(order, session)?.invitedBy ?? 0
    if (!isActive(inviter, session)) continue
    commissions(session).set(order.id, { userId: inviter, rate: rateOf(inviter, session) })
  }
})

/** How far an order is that earns somebody a commission. */
export const Stage = { unpaid: 1, paid: 2, done: 3 } as const
type Stage = (typeof Stage)[keyof typeof Stage]
type GoodsLine = ShareOrder['detail'][number]

/** An order that earns somebody a commission. */
export interface Sale extends ShareOrder {
  stage: Stage
  cents: number
  buyer: number
  /** What was paid for the goods, in cents. */
  worth: number
}

const stageWords = { [Stage.unpaid]: '待付款', [Stage.paid]: '已付款', [Stage.done]: '已完成' }

/** What people bought whom the demo's shopper had brought before the demo began, at the prices of then. */
function earlierSales(): Sale[] {
  return friends.flatMap(({ nickname, face, bought }, friend) =>
    bought.map(([goodsId, num, days, state], at) => {
      const item = items.find(({ id }) => id === goodsId)!
      const row = item.attr[0]!
      const stage: Stage = state === 'open' ? Stage.unpaid : state === 'paid' ? Stage.paid : Stage.done
      const worth = toCents(row.price) * num
      const cents = Math.round((worth * shareLevels[0]!.rate) / 100)
      const id = 900000 + friend * 10 + at
      return {
        id, stage, cents, worth,
        buyer: friendId(friend),
        order_no: `${timeText(Date.now() - days * DAY).replace(/\D/g, '').slice(0, 8)}${id}`,
        ...saleWords(stage, cents),
        nickname,
        avatar: facePicture(face),
        detail: [{ id, num, name: item.name, cover_pic: item.cover_pic, attr_list: row.attr_list as GoodsLine['attr_list'], page_url: goodsPage(item) }],
      }
    }),
  )
}

const friendId = (at: number) => 9000 + at
const saleWords = (stage: Stage, cents: number) => ({
  status: stageWords[stage],
  share_status: stage === Stage.done ? '佣金已到账' : '佣金待结算',
  is_sale: stage === Stage.done ? 1 : 0,
  share_money: toYuan(cents),
}) as const

/** Orders of the people whom somebody has brought, the newest first. They are settled once nothing can go back any more. */
function ownSales(user: Account, session: Session): Sale[] {
  const brought = people(session).accounts.filter(({ invitedBy }) => invitedBy === user.id)
  const sales = brought.flatMap((buyer) => ordersOf(buyer.id, session).filter((order) => isLeft(order) && isOwnSale(order)).flatMap((order) => {
    const earned = commissions(session).get(order.id)
    if (isPaid(order) && earned?.userId !== user.id) return []
    const isDone = order.is_sale && !order.after_sales.some(isUnsettled) && isFinal(order, session)
    const stage = !isPaid(order) ? Stage.unpaid : isDone ? Stage.done : Stage.paid
    const worth = worthOf(order)
    const cents = Math.round((worth * (earned?.rate ?? rateOf(user.id, session))) / 100)
    const detail = order.detail.map(({ id, num, goods_info }) => ({
      id, num, name: goods_info.name, cover_pic: goods_info.pic_url ?? '', attr_list: goods_info.attr_list ?? [], page_url: goods_info.page_url,
    }))
    const { id, order_no } = order
    const { nickname, avatar } = buyer
    return { id, stage, cents, worth, buyer: buyer.id, order_no, ...saleWords(stage, cents), nickname, avatar, detail }
  }))
  return sales.toSorted((a, b) => b.id - a.id)
}

/** All orders that earn somebody something, and their buyers. */
export const salesOf = (user: Account, session: Session) => [...ownSales(user, session), ...(user.id === 1 ? earlierSales() : [])]
const total = (sales: Sale[], ...stages: Stage[]) => sales.reduce((sum, { stage, cents }) => sum + (stages.includes(stage) ? cents : 0), 0)

earns('share', (user, session) => total(salesOf(user, session), 3))

export function teamOf(user: Account, session: Session): TeamMember[] {
  const sales = salesOf(user, session)
  const bought = (id: number) => {
    const paid = sales.filter(({ buyer, stage }) => buyer === id && stage > Stage.unpaid)
    return { order_count: paid.length, order_price: toYuan(paid.reduce((sum, { worth }) => sum + worth, 0)) }
  }
  const invited = people(session).accounts.filter(({ invitedBy }) => invitedBy === user.id)
  const invitedMembers = invited.map(({ id, nickname, avatar, joinedAt }): Required<TeamMember> => ({
    id, nickname, avatar, created_at: dayOf(joinedAt), is_share: isActive(id, session) ? 1 : 0, ...bought(id),
  }))
  const earlier = friends.map(({ nickname, face, days, isShare }, at): Required<TeamMember> => ({
    id: friendId(at),
    nickname,
    avatar: facePicture(face),
    created_at: dayAgo(days),
    is_share: isShare ? 1 : 0,
    ...bought(friendId(at)),
  }))
  return (user.id === 1 ? [...invitedMembers, ...earlier] : invitedMembers).toSorted((a, b) => b.created_at.localeCompare(a.created_at))
}

/** Goods that make their buyer a distributor. */
const tasked = [302, 701, 501, 601]

/** What somebody has paid so far: the largest order, all together, and whether goods were among it that make a distributor. */
function spentBy(user: Account, session: Session) {
  const paid = ordersOf(user.id, session).filter((order) => isFinal(order, session) && isLeft(order))
  const sums = paid.map(stillPaid)
  const kept = paid.flatMap((order) => order.taken.filter(({ num }, at) => num && !isGone(order, order.detail[at]!)))
  const hasBought = kept.some(({ goods_id }) => tasked.includes(goods_id))
  return { most: Math.max(0, ...sums), all: sums.reduce((sum, cents) => sum + cents, 0), hasBought }
}

/** The first condition that somebody meets. */
function metBy(user: Account, session: Session): ShareTask | '' {
  const { most, all, hasBought } = spentBy(user, session)
  if (hasBought) return 'buy_goods'
  if (most >= toCents(shareSetting.auto_share_val)) return 'one_consume'
  return all >= toCents(shareSetting.total_consume) ? 'total_consume' : ''
}

serve($api.share.index, (_, session): ShareCentre => {
  const user = member(session)
  const known = distributors(session).get(user.id)
  const becomeCondition = metBy(user, session)
  const { most, all } = spentBy(user, session)
  const sales = salesOf(user, session)
  const partOf = (cents: number, goal: unknown) => Math.min(100, (cents / toCents(goal as string)) * 100)
  return {
    status: known?.status ?? (becomeCondition ? ShareStatus.eligible : ShareStatus.tasks),
    index: {
      money: toYuan(purse('share', user, session)),
      cash_money: toYuan(sumOf('share', user, session, 'paid')),
      order_money_un: toYuan(total(sales, Stage.paid)),
      total_money: toYuan(total(sales, Stage.done)),
      order_money: toYuan(total(sales, Stage.paid, Stage.done)),
      total_cash: toYuan(sumOf('share', user, session, 'paid') + sumOf('share', user, session, 'open')),
      team_count: teamOf(user, session).length,
      level_name: shareLevels[known?.level ?? 0]!.name,
    },
    share: known ? { ...known, apply_at: timeText(known.at), deleted_at: timeText(known.at) } : undefined,
    is_show_parent_name: Boolean(user.invitedBy),
    becomeCondition,
    condition: '申请',
    order_price: toYuan(most),
    total_order_price: toYuan(all),
    percent: partOf(most, shareSetting.auto_share_val),
    totalPercent: partOf(all, shareSetting.total_consume),
    template_message: [],
    setting: { is_bonus: 1 },
    stock: { is_stock: 1 },
    region: { is_region: 1 },
  }
})

serve($api.share.goods, (_, session) => ({
  goods_list: tasked.map((id) => goodsCard(findGoods(id, session), session)),
  comment_style: { list_style: 2, pic_url: '', text: '购买任意一件即可申请', text_color: '#353535' },
  cat_list: [],
}))

serveOnce($api.share.apply, (sent, session) => {
  const user = member(session)
  // Where the mall asks for no form, the account tells who applies.
  const { name = '', phone = '' } = sent.form ? sent : { name: user.nickname, phone: user.mobile }
  const known = distributors(session).get(user.id)
  if (known?.status === ShareStatus.waiting) refuse('您已经提交过申请，请等待审核')
  if (known?.status === ShareStatus.active) refuse('您已经是分销商')
  if (!known && !metBy(user, session)) refuse('还没有达到申请条件')
  if (!name || !/^1\d{10}$/.test(phone)) refuse('请填写真实姓名和手机号码')
  distributors(session).set(user.id, { status: ShareStatus.waiting, name, mobile: phone, at: Date.now(), reason: '', level: 0 })
  return tell('申请已提交，请等待审核')
})

/** The signed-in distributor; everybody else has no business here. */
function distributor(session: Session): Account {
  const user = member(session)
  return isActive(user.id, session) ? user : refuse('您还不是分销商')
}

serve($api.share.money, (_, session) => {
  const user = distributor(session)
  return {
    list: {
      total_money: toYuan(total(salesOf(user, session), 3)),
      money: toYuan(purse('share', user, session)),
      cash_money: toYuan(sumOf('share', user, session, 'paid')),
      un_pay: toYuan(sumOf('share', user, session, 'open')),
    },
    config: { content: shareNotes },
  }
})

serve($api.share.order, ({ status, page }, session) => {
  const sales = salesOf(distributor(session), session)
  return pageOf(sales.filter(({ stage }) => stage === Number(status)), page)
})

serve($api.share.team, ({ type, page }, session) => {
  const wanted = [undefined, 1, 0][Number(type)]
  return pageOf(teamOf(distributor(session), session).filter(({ is_share }) => wanted === undefined || is_share === wanted), page)
})

serve($api.share.qrcode, async (_, session) => {
  distributor(session)
  const { nickname, avatar } = sharer(session)
  const { pic_url } = await printPoster([
    drawBox({ x: 0, y: 0, w: 750, h: 1334 }, '#ff6a55'),
    drawPhoto(picture({ of: ['🎁', '🧺', '🛍️'], bg: 'peach', w: 750, h: 750 }), { x: 0, y: 0, w: 750, h: 750 }, session),
    drawBox({ x: 48, y: 660, w: 654, h: 610, r: 32 }, '#fff'),
    drawPortrait(avatar, 315, 600, 120, session),
    drawText(nickname, { x: 375, y: 736, size: 36, weight: 600, isCentred: true }),
    drawText('邀请你来拾光小集逛逛', { x: 375, y: 792, size: 28, colour: '#666', isCentred: true }),
    drawPhoto(qrPicture(posterLink('/pages/index/index', session)), { x: 235, y: 856, w: 280, h: 280 }, session),
    drawText('长按识别二维码，注册即有好礼', { x: 375, y: 1160, size: 26, colour: '#999', isCentred: true }),
  ])
  return { img: pic_url }
})

function conditionsOf(user: Account, at: number, session: Session) {
  const { team, earned } = shareLevels[at]!
  return [
    { key: '下线用户数', now: teamOf(user, session).length, value: team },
    { key: '累计佣金', now: toYuan(total(salesOf(user, session), 3)), value: earned },
  ]
}

serve($api.share.level, (_, session) => {
  const user = distributor(session)
  const { level } = distributors(session).get(user.id)!
  return {
    list: shareLevels.slice(level + 1).map(({ name, rate }, at) => ({
      name,
      rule: `成为${name}后，每笔自营订单的佣金为商品实付金额的 ${rate}%。\n满足任一条件即可升级。`,
      condition_list: conditionsOf(user, level + 1 + at, session),
    })),
  }
})

serve($api.share.level_up, (_, session) => {
  const user = distributor(session)
  const record = distributors(session).get(user.id)!
  const next = shareLevels[record.level + 1]
  if (!next) refuse('您已经是最高等级')
  const isMet = conditionsOf(user, record.level + 1, session).some(({ now, value }) => Number(now) >= Number(value))
  if (!isMet) return { status: 0 as const, level_name: '还没有达到升级条件' }
  record.level++
  return { status: 1 as const, level_name: next.name }
})

/** Everybody who is a distributor, with what was earned in all and what can be withdrawn, in cents. */
export const distributorsIn = (session: Session) =>
  people(session).accounts
    .filter(({ id }) => isActive(id, session))
    .map((user) => ({ user, ...distributors(session).get(user.id)!, earned: total(salesOf(user, session), 3), rest: purse('share', user, session) }))

const waiting = (session: Session) => [...distributors(session)].filter(([, { status }]) => status === ShareStatus.waiting)
alsoWaiting('share', (session) => waiting(session).map(([id, { name, at }]) => ({ id, name, created_at: timeText(at) })))
desk(
  '分销申请与佣金',
  (session) => {
    const applied = waiting(session).map(([id, { name, mobile }]) =>
      `<tr><td>${safe(name)}<td>${safe(mobile)}<td><button name="agree" value="${id}">通过</button> <button name="refuse" value="${id}">拒绝</button>`)
    const open = orders(session).filter((order) => commissions(session).has(order.id) && !order.is_sale && !order.cancel_status)
    const sold = open.map(({ id, order_no }) => `<tr><td>${order_no}<td>佣金待结算<td><button name="finish" value="${id}">订单完成</button>`)
    return applied.length || sold.length ? `<table>${[...applied, ...sold].join('')}</table><p>理由 <input name="reason">` : '<p>没有待处理的申请和佣金'
  },
  ({ agree, refuse: refused, finish, reason = '' }, session) => {
    if (finish) {
      const order = orders(session).find(({ id }) => id === Number(finish))
      if (order) changeOrder(order, { is_send: 1, is_confirm: 1, is_sale: 1 })
      return
    }
    const one = distributors(session).get(Number(agree || refused))
    if (one?.status !== ShareStatus.waiting) return
    Object.assign(one, { status: agree ? ShareStatus.active : ShareStatus.refused, at: Date.now(), reason: reason || '资料不完整' })
  },
)

example('/pages/share/level/level', { name: '普通分销商' })
example('/pages/share/cash/cash', { type: 'share', money: '48.00' })
