import { mallFace } from '../config/mall'
import { refuse, type Session } from '../frame'
import { people, type Account } from './users'

/** Something that one person has and may give to another, such as a coupon. */
export interface Holding {
  id: number
  user_id: number
  /** What a link needs to hand it on. Only the holder learns it; whoever takes the thing gets another. */
  token: string
  /** Earlier holders, the first in front, with the link by which each gave it away. */
  given: { user_id: number; token: string; at: number }[]
}

/** Short, so that codes on posters stay coarse, and yet impossible to guess. */
export const newToken = () => Buffer.from(crypto.getRandomValues(new Uint8Array(12))).toString('base64url')

export const inHandsOf = (user_id: number): Omit<Holding, 'id'> => ({ user_id, token: newToken(), given: [] })

/** The person who got something from the mall, and may have given it away since. */
export const firstHolder = ({ user_id, given }: Holding) => given[0]?.user_id ?? user_id

export const nameOf = (userId: number, at: Pick<Session, 'mall'>) => people(at).accounts.find(({ id }) => id === userId)?.nickname ?? ''

/** When and to whom somebody gave it away; undefined while it is theirs, or never was. */
export function giftOf({ user_id, given }: Holding, userId: number): { at: number; to: number } | undefined {
  const index = user_id === userId ? -1 : given.findLastIndex((one) => one.user_id === userId)
  return given[index] && { at: given[index].at, to: given[index + 1]?.user_id ?? user_id }
}

/** Who sends something; the mall itself for guests. */
export function faceOf(userId: number, session: Session) {
  const { avatar, nickname } = people(session).accounts.find(({ id }) => id === userId) ?? mallFace(session)
  return { avatar, nickname }
}

export const DEAD_LINK = '链接已失效，请让好友重新发送'

/** What a link gives away, by whom, and who has taken it; 0 for nobody yet. */
export interface Gift<Thing extends Holding> {
  thing: Thing
  giver: number
  taker: number
}

export function behindLink<Thing extends Holding>(things: Thing[], token: string): Gift<Thing> | undefined {
  for (const thing of things) {
    if (thing.token === token) return { thing, giver: thing.user_id, taker: 0 }
    const index = thing.given.findIndex((one) => one.token === token)
    if (index >= 0) return { thing, giver: thing.given[index]!.user_id, taker: thing.given[index + 1]?.user_id ?? thing.user_id }
  }
  return undefined
}

/** Puts what a link gives away into somebody's hands, once. Taking it again changes nothing, tells so, and is no failure. */
export function takeGift({ thing, giver, taker }: Gift<Holding>, user: Account): boolean {
  if (taker === user.id && thing.user_id === user.id) return false
  if (giver === user.id) refuse(taker ? '好友已经领取了' : '这是您自己送出的，请把链接发给好友')
  if (taker) refuse('来晚了一步，已经被领走了')
  thing.given.push({ user_id: giver, token: thing.token, at: Date.now() })
  Object.assign(thing, { user_id: user.id, token: newToken() })
  return true
}
