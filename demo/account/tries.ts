import { keep, refuse, type Session } from '../frame'

const TRIES = 5
/** So many wrong tries from all over lock an account wherever it is new. */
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

/** Checks a secret that nobody else can try under the same name: somebody who is signed in types it, or one address. */
export const checkSecret = (session: Session, whose: string, isRight: boolean, wrong: string, secret?: string) =>
  check(session, [[whose, TRIES]], isRight, wrong, secret)

/** From where each account has signed in, shoppers' and merchants'. */
const knownFrom = keep(() => new WeakMap<object, Set<string | undefined>>())

export function rememberAddress(session: Session, account: object) {
  const known = knownFrom(session)
  known.set(account, (known.get(account) ?? new Set()).add(session.address))
}

/**
 * Checks a password that anybody can try who knows an account's name. Strangers lock out themselves first, then all others
 * from where the account has never signed in: its owner stays in.
 */
export function checkSignIn(session: Session, name: string, account: object | undefined, isRight: boolean, wrong: string) {
  const limits: [string, number][] = [[`${name} from ${session.address}`, TRIES]]
  const isKnown = account && knownFrom(session).get(account)?.has(session.address)
  if (!isKnown) limits.push([`${name} from anywhere`, TRIES_OF_ALL])
  check(session, limits, isRight, wrong)
}
