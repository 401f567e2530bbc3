import type { GameRecord, GameSign } from '@/core/records/games'

/** How each game counts a prize that waits, and one that was redeemed or sent. */
const statuses: Record<GameSign, [waits: number, done: number]> = { pond: [0, 1], scratch: [1, 2] }

/** What stands on a prize's button; only the first can be tapped. */
export function recordState(game: GameSign, { type, status }: Pick<GameRecord, 'type' | 'status'>): '立即兑换' | '已兑换' | '已发放' | undefined {
  const [waits, done] = statuses[game]
  if (Number(status) === done) return Number(type) === 4 ? '已兑换' : '已发放'
  return Number(type) === 4 && Number(status) === waits ? '立即兑换' : undefined
}
