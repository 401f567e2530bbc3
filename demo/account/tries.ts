import { keep, refuse, type Session } from '../frame'

const TRIES = 5
/** So many wrong tries from all over lock a number for everybody. */
const TRIES_OF_ALL = 50
const WITHIN = 30 * 60_000

/** When somebody was wrong, by what was tried. */
const failures = keep(() => new Map<string, number[]>())

/** Refuses what is wrong, and after too many tries every further one for a while: nobody gets in by guessing. */
function check(session: Session, limits: [what: string, most: number][], isRight: boolean, wrong: string, secret = '密码') {
  const all = failures(session)
  const recent = (what: string) => (all.get(what) ?? []).filter((at) => at > Date.now() - WITHIN)
  function refuseLocked() {
    const until = Math.max(...limits.map(([what, most]) => (recent(what).at(-most) ?? 0) + WITHIN))
    if (until > Date.now()) refuse(`${secret}错误次数过多，请${Math.ceil((until - Date.now()) / 60_000)}分钟后再试`)
  }
  refuseLocked()
  if (isRight) return limits.forEach(([what]) => all.delete(what))
  for (const [what] of limits) all.set(what, [...recent(what), Date.now()])
  refuseLocked()
  refuse(`${wrong}，还可以输入${Math.min(...limits.map(([what, most]) => most - recent(what).length))}次`)
}

/** Checks a secret that somebody who is signed in has typed once more. */
export const checkPassword = (session: Session, whose: string, isRight: boolean, wrong: string) => check(session, [[whose, TRIES]], isRight, wrong)

/** Checks what anybody can try who knows a number. Strangers lock out themselves before they lock out its owner. */
export const checkStranger = (session: Session, whose: string, isRight: boolean, wrong: string, secret?: string) =>
  check(session, [[`${whose} from ${session.address}`, TRIES], [`${whose} from anywhere`, TRIES_OF_ALL]], isRight, wrong, secret)
