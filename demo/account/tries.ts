import { keep, refuse, type Session } from '../frame'

const TRIES = 5
const LOCKED_FOR = 30 * 60_000

const failures = keep(() => new Map<string, { count: number; until: number }>())

/** Refuses a wrong password or code, and after too many every further try for a while: nobody gets in by guessing. */
export function checkPassword(session: Session, whose: string, isRight: boolean, wrong: string, secret = '密码') {
  const all = failures(session)
  const { count: before, until } = all.get(whose) ?? { count: 0, until: 0 }
  if (until > Date.now()) refuse(`${secret}错误次数过多，请${Math.ceil((until - Date.now()) / 60_000)}分钟后再试`)
  if (isRight) return void all.delete(whose)
  const count = (before % TRIES) + 1
  all.set(whose, { count, until: count === TRIES ? Date.now() + LOCKED_FOR : 0 })
  refuse(count === TRIES ? `${secret}错误次数过多，请30分钟后再试` : `${wrong}，还可以输入${TRIES - count}次`)
}
