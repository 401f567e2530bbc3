import { keep, type Session } from '../frame'

/** One variant in somebody's cart of an activity. */
export interface Line {
  id: number
  goods_id: number
  attr_id: number
  num: number
}

const carts = keep(() => ({ lines: new Map<string, Line[]>(), lastId: 0, tokens: new Set<string>() }))

/** Somebody's cart of an activity; changing the list changes the cart. */
export function linesOf(userId: number, activityId: number, session: Session): Line[] {
  const { lines } = carts(session)
  const key = `${userId} ${activityId}`
  if (!lines.has(key)) lines.set(key, [])
  return lines.get(key)!
}

/** Takes variants out of a cart, because they are ordered. */
export function leaveCart(userId: number, activityId: number, variants: number[], session: Session) {
  const lines = linesOf(userId, activityId, session)
  lines.splice(0, lines.length, ...lines.filter(({ attr_id }) => !variants.includes(attr_id)))
}
