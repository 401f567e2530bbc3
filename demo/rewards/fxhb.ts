import { $api } from '@/core/backend/api'
import { toYuan } from '@/core/base/money'
import { timeText } from '@/core/base/time'
import { today } from '@/core/forms/days'
import { PacketStatus, type SplitHome, type SplitPacket } from '@/core/records/fxhb'
import { giveCoupon } from '../account/coupons'
import { coupon } from '../account/data/coupons'
import { member, people, type Account } from '../account/users'
import { chance } from '../chance'
import { desk } from '../desk'
import { example, keep, refuse, serve, thisSecond, type Session } from '../frame'
import { stranger } from '../goods/data/reviews'
import { findGoods, goodsCard } from '../goods/goods'
import { dayOf } from '../periods'

const HOUR = 3600_000
const LASTS = 24 * HOUR
const PEOPLE = 4
/** Cents. */
const TOTAL = 2000
const MIN_PRICE = 49

interface Packet {
  id: number
  until: number
  /** Who takes part, the founder first; strangers are below 0. Shares, in cents, once it is split. */
  members: { user_id: number; share: number }[]
}

const packets = keep((): Packet[] => {
  const now = thisSecond()
  const sharesOf = (...shares: [user_id: number, share: number][]) => shares.map(([user_id, share]) => ({ user_id, share }))
  return [
    { id: 1, until: now + 5 * HOUR, members: sharesOf([2, 0], [-1, 0]) },
    { id: 2, until: now - HOUR, members: sharesOf([2, 0]) },
    { id: 3, until: now + HOUR, members: sharesOf([3, 420], [-2, 760], [-3, 130], [-4, 690]) },
  ]
})

const isSplit = ({ members }: Packet) => members.length >= PEOPLE
const isWaiting = (packet: Packet) => !isSplit(packet) && packet.until > Date.now()
const shareOf = (packet: Packet, userId: number) => packet.members.find(({ user_id }) => user_id === userId)

/** Each share is at least ten cents; together they are the whole packet. */
export function splitInto(people: number, total: number, random = chance): number[] {
  const LEAST = 10
  const cuts = Array.from({ length: people - 1 }, () => Math.floor(random() * (total - people * LEAST + 1))).sort((a, b) => a - b)
  return [...cuts, total - people * LEAST].map((cut, at) => LEAST + cut - (cuts[at - 1] ?? 0))
}

/** Puts somebody in. The last one to come splits it, and everybody gets a coupon. */
function enterPacket(packet: Packet, user_id: number, session: Session) {
  packet.members.push({ user_id, share: 0 })
  if (!isSplit(packet)) return
  const shares = splitInto(PEOPLE, TOTAL)
  for (const [at, one] of packet.members.entries()) {
    one.share = shares[at]!
    if (one.user_id > 0) {
      giveCoupon(one.user_id, coupon(60, '好友红包券', { sub_price: toYuan(one.share), min_price: MIN_PRICE }), session)
    }
  }
}

function whyNot(packet: Packet): string | undefined {
  if (isSplit(packet)) return '来晚了，红包已经被瓜分完了'
  return isWaiting(packet) ? undefined : '来晚了，这个红包已经过期'
}

function packetRecord(packet: Packet, user: Account, session: Session): SplitPacket {
  const best = Math.max(...packet.members.map(({ share }) => share))
  const ownShare = shareOf(packet, user.id)
  const faceOf = (id: number) => people(session).accounts.find((one) => one.id === id) ?? stranger(-id)
  return {
    id: packet.id,
    status: isSplit(packet) ? PacketStatus.split : isWaiting(packet) ? PacketStatus.waiting : PacketStatus.late,
    is_join: ownShare ? 1 : 0,
    list: packet.members.map(({ user_id, share }) => {
      const { avatar, nickname } = faceOf(user_id)
      return { avatar, nickname, get_price: toYuan(share), is_best: share > 0 && share === best }
    }),
    user_num: Math.max(0, PEOPLE - packet.members.length),
    coupon_total_money: toYuan(TOTAL),
    end_time: timeText(packet.until),
    min_price: MIN_PRICE,
    user_price: toYuan(ownShare?.share ?? 0),
    coupon_id: 60,
  }
}

function homeOf(packet: Packet | undefined, user: Account, session: Session, refusal?: string): SplitHome {
  return {
    packet: packet && packetRecord(packet, user, session),
    refusal,
    config: { count_price: TOTAL / 100 },
    goods_list: [506, 203, 404, 305, 802, 607].map((id) => goodsCard(findGoods(id, session), session)),
  }
}

serve($api.fxhb.join, ({ id }, session) => {
  const user = member(session)
  const all = packets(session)
  if (!Number(id)) return homeOf(all.findLast((one) => shareOf(one, user.id)), user, session)
  const packet = all.find((one) => one.id === Number(id)) ?? refuse('红包不存在')
  if (shareOf(packet, user.id)) return homeOf(packet, user, session)
  const refusal = whyNot(packet)
  if (!refusal) enterPacket(packet, user.id, session)
  return homeOf(packet, user, session, refusal)
})

serve($api.fxhb.open, (_, session) => {
  const user = member(session)
  const all = packets(session)
  const mine = all.filter((one) => one.members[0]!.user_id === user.id)
  let own = mine.find(isWaiting)
  if (!own) {
    // A few friends could otherwise split one after the other, and never run out of coupons.
    if (mine.some((one) => isSplit(one) && dayOf(one.until - LASTS) === today())) refuse('今天的红包已经拆过了，明天再来吧')
    own = { id: all.length + 1, until: thisSecond() + LASTS, members: [] }
    all.push(own)
    enterPacket(own, user.id, session)
  }
  return homeOf(own, user, session)
})

serve($api.fxhb.rules, () => ({
  rule: `<h4>怎么拆</h4><p>拆开一个红包，邀请好友加入。满 ${PEOPLE} 人时红包自动瓜分，每人得到一张满减券。</p>
<h4>多久有效</h4><p>红包 24 小时内有效，没有凑满人数就不能拆了，可以重新拆一个。每人每天可以发起一个红包。</p>
<h4>怎么用</h4><p>满减券自动放进您的账户，满 ${MIN_PRICE} 元可用。</p>`,
}))

desk(
  '拆红包',
  (session) => {
    const rows = packets(session).filter(isWaiting).map(({ id, members }) =>
      `<tr><td>红包 ${id}<td>${members.length} / ${PEOPLE} 人<td><button name="packet" value="${id}">来一位好友</button>`)
    return rows.length ? `<table>${rows.join('')}</table>` : '没有等人的红包'
  },
  ({ packet }, session) => {
    const found = packets(session).find((one) => one.id === Number(packet) && isWaiting(one)) ?? refuse('这个红包不等人了')
    enterPacket(found, -20 - found.members.length, session)
    return '好友加入了红包'
  },
)

example('/plugins/fxhb/detail/detail', { id: 1 })
