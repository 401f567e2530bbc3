import { toCents } from '@/core/base/money'
import { keep, type Mall } from '../frame'
import { levelNamed, memberLevels } from './data/levels'
import { tellOfUser, type Account } from './users'

/**
 * The levels that were bought or given, by person. Where the mall itself has chosen one, `spent` is what the person had
 * bought by then; more than that may lead to a higher level.
 */
const givenLevels = keep(() => new Map<number, { level: number; spent: number }>())
const NONE = { level: 0, spent: -1 }

let paid = (_user: Account, _at: { mall: Mall }) => 0
/** Lets the orders tell what somebody has paid for good, in cents. */
export const countSpent = (sum: typeof paid) => void (paid = sum)
export const spentBy: typeof paid = (user, at) => paid(user, at)

export function levelOf(user: Account, at: { mall: Mall }): number {
  const spent = spentBy(user, at)
  const own = givenLevels(at).get(user.id) ?? NONE
  const reached = memberLevels.filter(({ auto_update, money }) => auto_update && toCents(money) <= spent && toCents(money) > own.spent)
  return Math.max(own.level, ...reached.map(({ level }) => level))
}

/** Raises somebody to a level; a higher one stays. */
export function giveLevel(user: Account, level: number, at: { mall: Mall }) {
  const own = givenLevels(at).get(user.id) ?? NONE
  givenLevels(at).set(user.id, { ...own, level: Math.max(level, own.level) })
}

/** Puts somebody on a level, whatever was bought, spent or given so far. */
export const setLevel = (user: Account, level: number, at: { mall: Mall }) => void givenLevels(at).set(user.id, { level, spent: spentBy(user, at) })

tellOfUser((user, session) => {
  const level = levelOf(user, session)
  const name = level ? levelNamed(level).name : '普通会员'
  const member_pic_url = level ? levelNamed(level).pic_url : ''
  return { identity: { is_admin: user.is_admin, member_level: level, level_name: name, member_pic_url } }
})
