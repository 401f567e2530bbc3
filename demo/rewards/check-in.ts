/*
 * Keeps the days on which users checked in and pays points and rewards for them. Each user has one
 * CheckIns record per mall, which the routes change in place; pageFor then reads it back, so an
 * answer already shows the change. Rows are not stored but counted from the days by streakOf. A
 * claim is remembered under the text that claimOf builds, both for paying once and for marking
 * rewards as taken.
 */
import { $api } from '@/core/backend/api'
import { dayAfter, today } from '@/core/forms/days'
import { CheckInStatus, type CheckInPage, type CheckInResult, type CheckInReward } from '@/core/records/check-in'
import type { Flag } from '@/core/records/order'
import { toCents } from '@/core/base/money'
import { twoDigits } from '@/core/base/time'
import { moveBalance } from '../account/balance'
import { movePoints } from '../account/points'
import { member, tellOfUser, visitor, type Account } from '../account/users'
import { keep, refuse, serve, type Session } from '../frame'
import { checkInConfig as config, DAILY, earlierCheckIns } from '../account/data/check-ins'

interface CheckIns {
  days: Set<string>
  is_remind: Flag
  /** What was claimed. Rewards for days in a row belong to that row; another one earns them again. */
  claimed: Set<string>
}

const begin = (days: string[] = []): CheckIns => ({ days: new Set(days), is_remind: 0, claimed: new Set() })

/**
 * Four users start with a past. Its days are counted back from today, so the sample row does not
 * age with the calendar.
 */
const checkIns = keep(() => new Map([1, 2, 3, 4].map((id) => [id, begin(earlierCheckIns.map((days) => dayAfter(today(), -days)))])))

/**
 * Returns the live record, made empty on first use; changes to it need no saving.
 */
function checkInsOf(userId: number, at: Pick<Session, 'mall'>): CheckIns {
  const all = checkIns(at)
  if (!all.has(userId)) all.set(userId, begin())
  return all.get(userId)!
}

/** The days in a row up to now, the latest first. It breaks when a whole day passes. */
export function streakOf(days: Set<string>, now = today()): string[] {
  const streak: string[] = []
  for (let day = days.has(now) ? now : dayAfter(now, -1); days.has(day); day = dayAfter(day, -1)) streak.push(day)
  return streak
}

/**
 * A row is named by its oldest day, which stays the same while the row grows and differs once a
 * new one begins: "3 days from 2026-02-27". Rewards for the total carry no date and can be claimed
 * once.
 */
const claimOf = (status: CheckInStatus, day: number, { days }: CheckIns) =>
  status === CheckInStatus.inRow ? `${day} days from ${streakOf(days).at(-1)}` : `${day} days in all`

/**
 * Guests get an empty record that is not stored. Rewards are copied before check is set, because
 * the config is shared by all users.
 */
function pageFor(user: Account | undefined, at: Pick<Session, 'mall'>): CheckInPage {
  const own = user ? checkInsOf(user.id, at) : begin()
  const now = today()
  const told = (status: CheckInStatus) => (one: CheckInReward) => ({ ...one, check: own.claimed.has(claimOf(status, one.day, own)) })
  return {
    config: { ...config, continue: config.continue.map(told(CheckInStatus.inRow)), total: config.total.map(told(CheckInStatus.inAll)) },
    user: {
      is_remind: own.is_remind,
      today_check_in: own.days.has(now) ? now : '',
      continue_day: streakOf(own.days).length,
      total_day: own.days.size,
    },
    customize: {},
    today: now,
  }
}

function give(user: Account, { type, number }: CheckInReward, desc: string, session: Session) {
  if (type === 'balance') moveBalance(user, toCents(number), desc, session)
  else movePoints(user, Number(number), desc, session)
}

serve($api.check_in.index, (_, session) => pageFor(visitor(session), session))

// The month is padded to match the stored dates: 3 becomes "2026-03-".
serve($api.check_in.days, ({ year, month }, session) => {
  const user = visitor(session)
  const days = user ? [...checkInsOf(user.id, session).days] : []
  return { list: days.filter((day) => day.startsWith(`${year}-${twoDigits(Number(month))}-`)) }
})

serve($api.check_in.sign_in, (_, session) => {
  const user = member(session)
  const { days } = checkInsOf(user.id, session)
  // Points come with the first call of a day only; a repeat changes nothing and gets the same kind
  // of answer.
  if (!days.has(today())) {
    days.add(today())
    movePoints(user, DAILY, '每日签到', session)
  }
  const result: CheckInResult = { type: 'integral', number: DAILY, day: streakOf(days).length, status: CheckInStatus.day }
  return { ...pageFor(user, session), result }
})

serve($api.check_in.award, (asked, session) => {
  const user = member(session)
  const own = checkInsOf(user.id, session)
  const status = Number(asked.status) as CheckInStatus
  const day = Number(asked.day)
  // Any status but inRow is measured against the total.
  const [rewards, reached, name] = status === CheckInStatus.inRow
    ? [config.continue, streakOf(own.days).length, '连续']
    : [config.total, own.days.size, '累积']
  // The reward comes from the config, so the request cannot name its own amount.
  const reward = rewards.find((one) => one.day === day) ?? refuse('这份奖励已经下架')
  const claim = claimOf(status, day, own)
  // A repeated claim skips both the check and the payment and is still answered with the reward. A
  // new one must pass the check before it is recorded and paid: a row of 3 is refused the reward
  // for 7.
  if (!own.claimed.has(claim)) {
    if (reached < day) refuse(`${name}签到${day}天后才能领取`)
    own.claimed.add(claim)
    give(user, reward, `${name}签到 ${day} 天奖励`, session)
  }
  return { ...pageFor(user, session), result: { type: reward.type, number: reward.number, day, status } }
})

// Text such as '0' is turned into a number first, since as text it would count as true.
serve($api.check_in.remind, ({ is_remind }, session) => {
  checkInsOf(member(session).id, session).is_remind = Number(is_remind) ? 1 : 0
})

tellOfUser((user, session) => ({
  check_in: { todayAward: `${DAILY}积分`, continue: streakOf(checkInsOf(user.id, session).days).length },
}))
