/*
 * Keeps the free draws of all users in one list, where a draw counts as long as its `until` lies
 * ahead. Both functions hand out the kept objects themselves, so setting `until` on a result ends
 * that draw.
 */
import type { GameSign } from '@/core/records/games'
import { keep, type Mall } from '../frame'

/** A draw that costs nothing. When it was used or taken back, `until` is that moment. */
interface Chance {
  user_id: number
  game: GameSign
  until: number
}

const YEAR = 365 * 86400_000

const chances = keep((): Chance[] => [
  ...Array.from({ length: 2 }, () => ({ user_id: 1, game: 'pond' as const, until: Date.now() + YEAR })),
  { user_id: 1, game: 'scratch', until: Date.now() + YEAR },
])

export const freeDraws = (user_id: number, game: GameSign, at: { mall: Mall }) =>
  chances(at).filter((one) => one.user_id === user_id && one.game === game && one.until > Date.now())

export function grantDraws(user_id: number, game: GameSign, count: number, at: { mall: Mall }): Chance[] {
  // Each draw is an object of its own, so one can end without the others.
  const granted = Array.from({ length: count }, () => ({ user_id, game, until: Date.now() + YEAR }))
  chances(at).push(...granted)
  return granted
}
