import { $api } from '@/core/backend/api'
import { timeText } from '@/core/base/time'
import type { IntegralRecord } from '@/core/records/user'
import { keep, pageOf, serve, type Mall } from '../frame'
import { DAILY, earlierCheckIns } from './data/check-ins'
import { member, type Account } from './users'

interface Movement {
  desc: string
  integral: number
  at: number
}

const DAY = 86400_000

/** What has led to the points that everybody starts with. */
const earlierMovements = (now: number): Movement[] =>
  [
    ...earlierCheckIns.map((days) => ({ desc: '每日签到', integral: DAILY, at: now - days * DAY })),
    { desc: '购物赠送', integral: 533, at: now - 9 * DAY },
    { desc: '购物赠送', integral: 50, at: now - 16 * DAY },
    { desc: '积分抵扣 3.23 元', integral: -323, at: now - 30 * DAY },
    { desc: '注册有礼', integral: 580, at: now - 61 * DAY },
  ].toSorted((a, b) => b.at - a.at)

/** Everybody's movements, the newest first. */
const movements = keep(() => new Map([1, 2, 3, 4].map((id) => [id, earlierMovements(Date.now())])))

/** Adds to somebody's points, or takes from them, and remembers what for. */
export function movePoints(user: Account, integral: number, desc: string, at: { mall: Mall }) {
  if (!integral) return
  user.integral += integral
  const all = movements(at)
  all.set(user.id, [{ desc, integral, at: Date.now() }, ...(all.get(user.id) ?? [])])
}

const movementRecord = ({ desc, integral, at }: Movement, id: number): IntegralRecord => ({
  id,
  desc,
  integral: integral > 0 ? `+${integral}` : String(integral),
  created_at: timeText(at),
})

serve($api.user.integral_log, ({ type, page }, session) => {
  const all = movements(session).get(member(session).id) ?? []
  const records = all.map((one, index) => movementRecord(one, all.length - index))
  const sign = ['', '+', '-'][Number(type)] ?? ''
  return pageOf(records.filter(({ integral }) => integral.startsWith(sign)), page)
})
