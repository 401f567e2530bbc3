import { keep, refuse, type Session } from '../frame'

const TRIES = 5
const WITHIN = 30 * 60_000

/** When somebody was wrong, by whose secret it is. */
const failures = keep(() => new Map<string, number[]>())

/**
 * Checks a secret that is asked of somebody who is signed in. After too many wrong tries, every further one is refused
 * for a while. Signing in itself has no such lock, or strangers could shut people out of their accounts.
 */
export function checkSecret(session: Session, whose: string, isRight: boolean, wrong: string) {
  const all = failures(session)
  const recent = (all.get(whose) ?? []).filter((at) => at > Date.now() - WITHIN)
  const isLocked = recent.length === TRIES
  if (isRight && !isLocked) return void all.delete(whose)
  if (!isLocked) recent.push(Date.now())
  all.set(whose, recent)
  if (recent.length < TRIES) refuse(`${wrong}，还可以输入${TRIES - recent.length}次`)
  refuse(`密码错误次数过多，请${Math.ceil((recent[0]! + WITHIN - Date.now()) / 60_000)}分钟后再试`)
}
