import { $api } from '@/core/backend/api'
import { timeText } from '@/core/base/time'
import { LotteryPart, LotteryPhase, type LotteryItem, type LotteryPage, type LotteryRecord } from '@/core/records/lottery'
import { movePoints } from '../account/points'
import { member, people, visitor } from '../account/users'
import { chance } from '../chance'
import { example, keep, pageOf, refuse, serve, thisSecond, type Session } from '../frame'
import { stranger } from '../goods/data/reviews'
import { findGoods, goodsCard, recallVariant } from '../goods/goods'
import { claimPrize, isClaimed } from '../orders/ways'
import { picture } from '../pictures'
import { servePosters } from '../posters/goods-posters'
import { earlierCodes, lotteries, lotteryRule, lotterySetting } from './data/lotteries'

const MINUTE = 60_000
const GOODS = '/plugins/lottery/goods/goods'

/** A lucky code: who holds it (strangers are below 0), and the friend who brought it, 0 for taking part oneself. */
interface Code {
  code: string
  user_id: number
  friend: number
  /** By whose link its holder has come. */
  host?: number
}

interface Lottery {
  id: number
  goods: number
  /** The variant that is won: the item's first one, when the mall was opened. */
  row_id: number
  stock: number
  cost: number
  from: number
  until: number
  codes: Code[]
  /** Those that have won, once it was drawn. */
  won?: Code[]
}

const newCode = (at: number) => String(10_000_000 + ((at * 7_654_321 + 1_357_913) % 90_000_000))

const keptLotteries = keep((mall): Lottery[] => {
  const now = thisSecond()
  return lotteries.map(({ crowd, from, until, ...one }) => {
    const codes: Code[] = Array.from({ length: crowd }, (_, at) => ({ code: newCode(at + one.id * 1000), user_id: -1 - at, friend: 0 }))
    const row_id = findGoods(one.goods, { mall } as Session).attr[0]!.id
    const lottery: Lottery = { ...one, row_id, from: now + from * MINUTE, until: now + until * MINUTE, codes }
    const earlier = earlierCodes.find((own) => own.lottery === one.id)
    for (let friend = 0; earlier && friend <= earlier.friends; friend++) give(lottery, 1, friend && -friend)
    if (earlier?.hasWon) {
      lottery.won = [codes.find(({ user_id }) => user_id === 1)!, ...codes.slice(0, one.stock - 1)]
      promise(lottery, 1, { mall })
    } else if (lottery.until < now) lottery.won = codes.slice(0, one.stock)
    return lottery
  })
})

/** The number under which the checkout knows what one person has won in one lottery. */
const logId = ({ id }: Lottery, userId: number) => id * 10_000 + userId
const variantOf = ({ goods, row_id }: Lottery, session: Session) => recallVariant(goods, row_id, session).row
const promise = (lottery: Lottery, userId: number, at: Pick<Session, 'mall'>) =>
  claimPrize('lottery', userId, logId(lottery, userId), lottery.row_id, at)

/** Gives somebody another code. */
const give = ({ codes, id }: Lottery, user_id: number, friend = 0, host?: number) =>
  void codes.push({ code: newCode(codes.length + id * 1000), user_id, friend, host })

/** Draws when the time has come: any code, and each person once. */
function catchUp(lottery: Lottery, session: Session): Lottery {
  if (lottery.won || lottery.until > Date.now()) return lottery
  lottery.won = []
  // Nobody can win a variant that the owner has taken out by now.
  const { attr } = findGoods(lottery.goods, session)
  if (!attr.some(({ id }) => id === lottery.row_id)) lottery.row_id = attr[0]!.id
  let left = lottery.codes
  while (left.length && lottery.won.length < lottery.stock) {
    const code = left[Math.floor(chance() * left.length)]!
    lottery.won.push(code)
    left = left.filter(({ user_id }) => user_id !== code.user_id)
    if (code.user_id > 0) promise(lottery, code.user_id, session)
  }
  return lottery
}

const currentLotteries = (session: Session) => keptLotteries(session).map((one) => catchUp(one, session))
const findLottery = (id: number | string, session: Session) => currentLotteries(session).find((one) => one.id === Number(id)) ?? refuse('抽奖活动不存在')
const codesOf = ({ codes }: Lottery, userId: number | undefined) => codes.filter(({ user_id }) => user_id === userId)
const peopleIn = ({ codes }: Lottery) => new Set(codes.map(({ user_id }) => user_id)).size
const hasWon = ({ won = [] }: Lottery, userId: number | undefined) => won.some(({ user_id }) => user_id === userId)
const faceOf = (id: number, session: Session) => {
  const { avatar, nickname } = people(session).accounts.find((one) => one.id === id) ?? stranger(-id)
  return { avatar, nickname }
}

function logOf(lottery: Lottery, userId: number | undefined, session: Session): LotteryPage['user_log'] {
  if (!userId || !codesOf(lottery, userId).length) return undefined
  const status = !lottery.won ? LotteryPart.entered : hasWon(lottery, userId) ? LotteryPart.won : LotteryPart.lost
  return { status, is_claimed: isClaimed('lottery', logId(lottery, userId), session) ? 1 : 0 }
}

const specificationOf = (lottery: Lottery, session: Session) =>
  variantOf(lottery, session).attr_list.map(({ attr_group_name = '', attr_name = '' }) => ({ attr_group_name, attr_name }))

const termsOf = ({ stock, won, cost, from, until }: Lottery) => ({
  stock, type: won ? 1 : 0, status: 1, deplete_integral_num: cost, start_at: timeText(from), end_at: timeText(until),
})

function pageFor(lottery: Lottery, session: Session): LotteryPage {
  const user = visitor(session)
  const { id, name, subtitle, pic_url, video_url, detail, price } = findGoods(lottery.goods, session)
  const latest = [...new Set(lottery.codes.toReversed().map(({ user_id }) => user_id))].slice(0, 20)
  return {
    lottery_id: lottery.id,
    goods: {
      id, name, subtitle, pic_url, video_url, detail,
      share: 0,
      num: peopleIn(lottery),
      original_price: price,
      attr_list: specificationOf(lottery, session),
    },
    lottery: termsOf(lottery),
    new_status: lottery.from > Date.now() ? LotteryPhase.coming : LotteryPhase.begun,
    user_log: logOf(lottery, user?.id, session),
    rule_list: ['参与抽奖', '邀请好友', '等待开奖', '领取奖品'].map((value, at) => ({ key: String(at + 1), value })),
    lucky_list: latest.map((userId) => {
      const { avatar, nickname } = faceOf(userId, session)
      return { user: { nickname, userInfo: { avatar } }, lucky_num: codesOf(lottery, userId).length }
    }),
    setting: lotterySetting,
  }
}

serve($api.lottery.rules, () => ({ rule: lotteryRule }))

serve($api.lottery.index, () => ({
  banner_list: [
    { pic_url: picture({ of: '🎧', bg: 'lilac', w: 1500, h: 560, title: '降噪耳机 免费抽', subtitle: '邀请好友，多一个幸运码' }), open_type: 'navigate', url: `${GOODS}?lottery_id=1`, params: [] },
    { pic_url: picture({ of: '🫖', bg: 'rose', w: 1500, h: 560, title: '马上开奖', subtitle: '人少，机会大' }), open_type: 'navigate', url: `${GOODS}?lottery_id=2`, params: [] },
  ],
  setting: lotterySetting,
}))

serve($api.lottery.list, ({ page }, session) => {
  const open = currentLotteries(session).filter(({ won, from }) => !won && from <= Date.now())
  const shown = open.map((lottery): LotteryItem => ({
    ...goodsCard(findGoods(lottery.goods, session), session),
    id: lottery.id,
    page_url: `${GOODS}?lottery_id=${lottery.id}`,
    sign: 'lottery',
    price_content: '免费',
    price: '0.00',
    original_price: findGoods(lottery.goods, session).price,
    goods_num: lottery.stock,
    goods_stock: lottery.stock,
    is_level: 0,
    is_sales: 0,
    vip_card_appoint: undefined,
    stock: lottery.stock,
    lottery_log_count: peopleIn(lottery),
    end_prepayment_time: Math.round((lottery.until - Date.now()) / 1000),
  }))
  return pageOf(shown, page)
})

serve($api.lottery.detail, ({ lottery_id }, session) => pageFor(findLottery(lottery_id, session), session))

serve($api.lottery.join, ({ lottery_id, invite_user_id }, session) => {
  const user = member(session)
  const lottery = findLottery(lottery_id, session)
  if (!codesOf(lottery, user.id).length) {
    if (lottery.won) refuse('已经开奖了')
    if (lottery.from > Date.now()) refuse('抽奖还没有开始')
    if (user.integral < lottery.cost) refuse('当前积分不足')
    movePoints(user, -lottery.cost, `参加抽奖：${findGoods(lottery.goods, session).name}`, session)
    const host = Number(invite_user_id)
    const early = lottery.codes.filter((one) => one.host === user.id)
    give(lottery, user.id, 0, host)
    // Who took part before is no new friend, so each counts once.
    if (host !== user.id && codesOf(lottery, host).length) give(lottery, host, user.id)
    // Friends may have come by a link that was sent before its sender took part.
    for (const { user_id } of early) give(lottery, user.id, user_id)
  }
  return pageFor(lottery, session)
})

serve($api.lottery.prize, ({ type, page }, session) => {
  const { id } = member(session)
  const isWanted = (lottery: Lottery) => (!lottery.won ? 1 : hasWon(lottery, id) ? 2 : 3) === Number(type)
  const own = currentLotteries(session).filter((lottery) => codesOf(lottery, id).length && isWanted(lottery)).toSorted((a, b) => b.until - a.until)
  const shown = own.map((lottery): LotteryRecord => {
    const { name, cover_pic } = findGoods(lottery.goods, session)
    return {
      lottery_id: lottery.id,
      goods: { goodsWarehouse: { name, cover_pic } },
      attr_list: specificationOf(lottery, session),
      lottery: { stock: lottery.stock },
      time: `${timeText(lottery.until).slice(0, 16)} ${lottery.won ? '已开奖' : '开奖'}`,
    }
  })
  return pageOf(shown, page)
})

serve($api.lottery.lucky_code, ({ lottery_id }, session) => {
  const lottery = findLottery(lottery_id, session)
  const { name, cover_pic } = findGoods(lottery.goods, session)
  const own = codesOf(lottery, member(session).id)
  return {
    goods: { name, cover_pic },
    list: own.map(({ code, friend }) => ({ code, remark: friend ? `好友${faceOf(friend, session).nickname}助力` : '参与抽奖' })),
    friends: own.filter(({ friend }) => friend).map(({ friend }) => faceOf(friend, session)),
  }
})

serve($api.lottery.result, ({ lottery_id }, session) => {
  const lottery = findLottery(lottery_id, session)
  const { id } = member(session)
  const { id: goodsId, name, cover_pic } = findGoods(lottery.goods, session)
  const user_log = logOf(lottery, id, session)
  const isWaiting = user_log?.status === LotteryPart.won && !user_log.is_claimed
  const row = variantOf(lottery, session)
  const attr = row.attr_list.map(({ attr_id, attr_group_id }) => ({ attr_id, attr_group_id }))
  return {
    goods: { id: goodsId, name, cover_pic },
    lottery: termsOf(lottery),
    user_log,
    winners: (lottery.won ?? []).map(({ code, user_id }) => ({ ...faceOf(user_id, session), code })),
    codes: codesOf(lottery, id).map(({ code }) => code),
    prize: isWaiting ? { goods: { id: goodsId, attr, attr_id: row.id }, reward_log_id: logId(lottery, id) } : undefined,
  }
})

servePosters($api.lottery.poster, $api.lottery.poster_new, (item, session) => {
  const lottery = currentLotteries(session).find(({ goods }) => goods === item.id) ?? refuse('抽奖活动不存在')
  const host = visitor(session)?.id ?? 0
  return { page: `${GOODS}?lottery_id=${lottery.id}&invite_user_id=${host}`, sign: 'lottery', price: item.price }
})

example(GOODS, { lottery_id: 1 })
example('/plugins/lottery/lucky-code/lucky-code', { lottery_id: 3 })
example('/plugins/lottery/detail/detail', { lottery_id: 5 })
