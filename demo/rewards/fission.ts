import { $api } from '@/core/backend/api'
import { toCents, toYuan } from '@/core/base/money'
import { timeText } from '@/core/base/time'
import { PacketLock, type FissionClaim, type FissionFriend, type FissionLogRow, type FissionReward, type FissionWall } from '@/core/records/fission'
import { moveBalance } from '../account/balance'
import { giveCard } from '../account/cards'
import { giveCoupon } from '../account/coupons'
import { cards } from '../account/data/cards'
import type { Coupon } from '@/core/records/coupon'
import { movePoints } from '../account/points'
import { member, people, visitor, type Account } from '../account/users'
import { chance } from '../chance'
import { desk } from '../desk'
import { example, keep, pageOf, refuse, serve, tell, type Session } from '../frame'
import { stranger } from '../goods/data/reviews'
import { CLAIM_WITHIN, claimOf, claimPrize } from '../orders/ways'
import { artwork } from '../pictures'
import { drawBox, drawGround, drawPhoto, drawPortrait, drawText, posterLink, printPoster, sharer } from '../posters/posters'
import { qrPicture } from '../qr'
import { fissionActivities, fissionContact, fissionSetting } from './data/fission'

const DAY = 86400_000
const WALL = '/plugins/fission/index/index'

/** Something that somebody has won. */
interface Win {
  id: number
  user_id: number
  activity_name: string
  reward: FissionReward
  at: number
  /** 0 for what arrived at once. */
  until: number
}

/** Somebody's part in an activity. */
interface Wall {
  id: number
  user_id: number
  activity_id: number
  packet: FissionReward
  friends: (FissionFriend & { user_id: number })[]
  claimed: Map<number, FissionClaim>
  /** By whose link its owner has come. */
  inviter?: number
}

const activityOf = (id: number | string | undefined) => fissionActivities.find((one) => one.id === (Number(id) || 1)) ?? refuse('活动不存在')
type Activity = ReturnType<typeof activityOf>

const passerBy = (at: number): Wall['friends'][number] => ({ ...stranger(at), user_id: -1 - at, status: 'balance', real_reward: toYuan(50 + ((at * 73) % 250)) })

const books = keep(() => {
  const now = Date.now()
  const [first, second] = fissionActivities as [Activity, Activity]
  const wins: Win[] = [
    { id: 1, user_id: 1, activity_name: '上一季红包墙', reward: first.rewards[3]!, at: now - 5 * DAY, until: now + 2 * DAY },
    { id: 2, user_id: 1, activity_name: '上一季红包墙', reward: { ...first.rewards[5]!, real_reward: '18.80' }, at: now - 4 * DAY, until: now + 3 * DAY },
    { id: 3, user_id: 1, activity_name: '上一季红包墙', reward: first.rewards[3]!, at: now - 31 * DAY, until: now - 24 * DAY },
    { id: 4, user_id: 1, activity_name: second.name, reward: { ...second.first, is_exchange: 1 }, at: now - 3 * DAY, until: 0 },
  ]
  const walls: Wall[] = [
    { id: 1, user_id: 1, activity_id: 2, packet: { ...second.first, is_exchange: 1 }, friends: [0, 1, 2, 3, 4].map(passerBy), claimed: new Map() },
  ]
  return { wins, walls }
})

const wallOf = (userId: number | undefined, { id }: Activity, session: Session) =>
  books(session).walls.find((one) => one.user_id === userId && one.activity_id === id)

/** Fixes what a reward comes to, hands it over, and writes it into the winner's records. */
function win(user: Account, { name }: Activity, offered: FissionReward, session: Session): Win {
  const { min_number = 0, max_number = 0, status, exchange_type } = offered
  const [low, high] = [toCents(min_number), Math.max(toCents(min_number), toCents(max_number))]
  const amount = low + Math.floor(chance() * (high - low + 1))
  const reward: FissionReward = { ...offered, is_exchange: 1, real_reward: status === 'integral' ? String(min_number) : toYuan(amount) }
  const desc = `红包墙奖励：${name}`
  if (status === 'balance') moveBalance(user, amount, desc, session)
  if (status === 'integral') movePoints(user, Number(min_number), desc, session)
  if (status === 'coupon') giveCoupon(user.id, reward.coupon as Coupon, session)
  if (status === 'card') reward.card = { ...reward.card!, user_card_id: giveCard(user.id, cards.find((one) => one.name === reward.card!.name)!, session).id }
  const waits = status === 'cash' || status === 'goods'
  const { wins } = books(session)
  const won = { id: wins.length + 1, user_id: user.id, activity_name: name, reward, at: Date.now(), until: waits ? Date.now() + CLAIM_WITHIN : 0 }
  wins.push(won)
  if (status === 'goods' && exchange_type === 'online') claimPrize('fission', user.id, won.id, reward.goods!.attr_id, session, won.until)
  return won
}

/** A friend who opens a packet from somebody's link takes a place on that wall, once; nobody is a friend of their own. */
function joinWall({ user_id, packet, inviter }: Wall, activity: Activity, session: Session) {
  const wall = wallOf(inviter, activity, session)
  if (!wall || inviter === user_id || wall.friends.some((one) => one.user_id === user_id)) return
  const { nickname, avatar } = people(session).accounts.find(({ id }) => id === user_id)!
  wall.friends.push({ nickname, avatar, user_id, status: packet.status!, real_reward: packet.real_reward!, coupon: packet.coupon })
}

const isOver = ({ days: [from, until] }: Activity) => from > 0 || until < 0

function openWall(user: Account, activity: Activity, inviter: number, session: Session) {
  if (wallOf(user.id, activity, session)) return
  if (isOver(activity)) refuse('活动已经结束')
  const { reward: packet } = win(user, activity, activity.first, session)
  const { walls } = books(session)
  walls.push({ id: walls.length + 1, user_id: user.id, activity_id: activity.id, packet, friends: [], claimed: new Map(), inviter })
  // All of them: friends may have come by a link that was sent before its sender's own packet was opened.
  for (const wall of walls) if (wall.activity_id === activity.id) joinWall(wall, activity, session)
}

serve($api.fission.setting, () => fissionSetting)
serve($api.fission.wechat, () => undefined)

serve($api.fission.activity, ({ activity_id, invite_user_id, is_open }, session) => {
  const activity = activityOf(activity_id)
  // Guests may read the rules and the wall; only taking part needs a sign-in.
  const user = session.isPost ? member(session) : visitor(session)
  const inviter = Number(invite_user_id) || 0
  if (session.isPost && Number(is_open) === 1) openWall(user!, activity, inviter, session)
  const wall = wallOf(user?.id, activity, session)
  if (isOver(activity) && !wall) refuse('活动已经结束')
  const { days, first, rewards, ...told } = activity
  const host = people(session).accounts.find(({ id }) => id === inviter && id !== user?.id)
  return tell('获取成功', {
    activity: { ...told, start_time: timeText(Date.now() + days[0] * DAY).slice(0, 10), end_time: timeText(Date.now() + days[1] * DAY).slice(0, 10) },
    activity_log_id: wall?.id ?? 0,
    first_rewards: wall?.packet ?? first,
    invite_user: host ? { avatar: host.avatar, nickname: host.nickname } : undefined,
    child_user: (wall?.friends ?? []).map(({ avatar, nickname, status, real_reward, coupon }) => ({ avatar, nickname, status, real_reward, coupon })),
    rewards: rewards.map((reward) => {
      const claim = wall?.claimed.get(reward.reward_id!)
      return claim?.reward ?? { ...reward, is_exchange: (wall?.friends.length ?? 0) >= reward.people_number! ? PacketLock.due : PacketLock.locked }
    }),
  } satisfies FissionWall)
})

serve($api.fission.unite, ({ activity_log_id, reward_id }, session) => {
  const user = member(session)
  const wall = books(session).walls.find((one) => one.id === Number(activity_log_id) && one.user_id === user.id) ?? refuse('请先拆开您的红包')
  const id = Number(reward_id)
  const activity = activityOf(wall.activity_id)
  const reward = activity.rewards.find((one) => one.reward_id === id) ?? refuse('奖励不存在')
  if (!wall.claimed.has(id)) {
    if (isOver(activity)) refuse('活动已经结束')
    const missing = reward.people_number! - wall.friends.length
    if (missing > 0) refuse(`还差${missing}位好友才能解锁`)
    const won = win(user, activity, reward, session)
    const expire_at = won.until ? timeText(won.until).slice(0, 16) : undefined
    wall.claimed.set(id, { id: won.id, real_reward: won.reward.real_reward!, expire_at, reward: won.reward })
  }
  return wall.claimed.get(id)!
})

const rewardNames: Record<string, (reward: FissionReward) => string> = {
  cash: ({ real_reward }) => `${real_reward}元现金红包`,
  balance: ({ real_reward }) => `${real_reward}元余额`,
  integral: ({ real_reward }) => `${real_reward}积分`,
  coupon: ({ coupon }) => coupon!.name,
  card: ({ card }) => card!.name,
  goods: ({ goods }) => goods!.name,
}

function shownWin({ id, activity_name, reward, at, ...won }: Win, session: Session): FissionLogRow {
  const claim = claimOf('fission', id, session)
  const until = claim?.until ?? won.until
  const { status = 'balance', goods, real_reward, exchange_type = 'online' } = reward
  return {
    activity_name, status, exchange_type, real_reward,
    type: !until || claim?.isUsed ? 1 : until < Date.now() ? 2 : 0,
    name: rewardNames[status]!(reward),
    time: timeText(at),
    end_at: until ? timeText(until).slice(0, 16) : undefined,
    reward_log_id: id,
    ...(goods && { id: goods.id, cover_pic: goods.cover_pic, attr: goods.attr, attr_id: goods.attr_id }),
  }
}

serve($api.fission.log, ({ page }, session) => {
  const { id } = member(session)
  const own = books(session).wins.filter(({ user_id }) => user_id === id).toSorted((a, b) => b.at - a.at)
  return { list: pageOf(own, page, 20).list.map((one) => shownWin(one, session)), contact: fissionContact }
})

serve($api.fission.purchase, () =>
  Array.from({ length: 6 }, (_, at) => ({ avatar: stranger(at).avatar, time_str: at ? `${at * 2 + 1}分钟前` : '刚刚', content: `${stranger(at).nickname} 领到了一个红包` })),
)

serve($api.fission.poster, ({ activity_id }, session) => {
  const { id, name } = activityOf(activity_id)
  const { nickname, avatar, id: userId } = sharer(session)
  return printPoster([
    drawGround('#e8372c', true),
    '<circle cx="375" cy="470" r="430" fill="#fff" opacity=".12"/>',
    drawPortrait(avatar, 325, 90, 100, session),
    drawText(nickname, { x: 375, y: 206, size: 30, colour: '#fff', isCentred: true }),
    drawText('送你一个红包', { x: 375, y: 262, size: 56, weight: 700, colour: '#ffe6b0', isCentred: true }),
    drawPhoto(artwork('🧧'), { x: 195, y: 370, w: 360, h: 360 }, session, 'contain'),
    drawText(name, { x: 375, y: 764, size: 34, colour: '#fff', isCentred: true }),
    drawBox({ x: 245, y: 870, w: 260, h: 260, r: 20 }, '#fff'),
    drawPhoto(qrPicture(posterLink(`${WALL}?activity_id=${id}&invite_user_id=${userId}`, session)), { x: 260, y: 885, w: 230, h: 230 }, session),
    drawText('长按识别二维码 拆开红包', { x: 375, y: 1160, size: 28, colour: '#fff', isCentred: true }),
  ])
})

desk(
  '红包墙',
  (session) => {
    const { accounts } = people(session)
    const rows = books(session).walls.map(({ id, user_id, activity_id, friends }) => {
      const name = accounts.find((one) => one.id === user_id)?.nickname
      return `<tr><td>${name} · ${activityOf(activity_id).name}<td>${friends.length} 位好友<td><button name="wall" value="${id}">来一位好友</button>`
    })
    return `<table>${rows.join('')}</table>`
  },
  ({ wall }, session) => {
    const found = books(session).walls.find(({ id }) => id === Number(wall)) ?? refuse('没有这面墙')
    found.friends.push(passerBy(found.friends.length))
    return '好友拆开了红包'
  },
)

example(WALL, { activity_id: 2 })
