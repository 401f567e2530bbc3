import type { LimitBuy } from '@/core/records/goods'
import type { Account } from '../account/users'
import type { Session } from '../frame'
import { dayOf } from '../periods'
import type { Item, Limit } from './data/build'

/** When the day, week or month began in which a limit counts. */
function startOf(span: Limit['span']): string {
  if (span === 'life') return ''
  const date = new Date()
  if (span === 'week') date.setDate(date.getDate() - ((date.getDay() + 6) % 7))
  if (span === 'month') date.setDate(1)
  return dayOf(date.getTime())
}

type Had = (goodsId: number, userId: number | undefined, session: Session) => { num: number; at: string }[]
const counts: Had[] = []
/** Lets the orders tell what somebody has bought, and the pre-sales what was paid a deposit for and not ordered yet. */
export const countBought = (had: Had) => void counts.push(had)

/** How many pieces of an item somebody may still buy, by the limit that leaves them the fewest. What they gave back doesn't count. */
export function limitFor({ id, limit_buy, limits }: Item, user: Pick<Account, 'id'> | undefined, session: Session): LimitBuy | undefined {
  if (!limit_buy) return undefined
  const had = counts.flatMap((count) => count(id, user?.id, session))
  const since = (start: string) => had.reduce((all, { num, at }) => (at >= start ? all + num : all), 0)
  const all = limits ?? [{ number: limit_buy.rest_number, span: 'life' as const, text: limit_buy.text }]
  const left = all.map(({ number, span, text }) => ({ text, rest_number: Math.max(0, number - (span === 'order' ? 0 : since(startOf(span)))) }))
  return { ...limit_buy, ...left.toSorted((a, b) => a.rest_number - b.rest_number)[0] }
}
