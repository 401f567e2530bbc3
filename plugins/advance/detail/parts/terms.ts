import type { SaleState } from '@/components/activities/sale-time'
import { timeOf } from '@/core/base/time'
import type { AdvanceRow, AdvanceTimes } from '@/core/records/advance'
import type { Money } from '@/core/records/goods'

/** One amount, or the least and the greatest. */
export function span(amounts: Money[]): string {
  const sorted = amounts.toSorted((a, b) => Number(a) - Number(b))
  const [least, greatest] = [sorted[0], sorted.at(-1)]
  return Number(least) === Number(greatest) ? String(least) : `${least}-${greatest}`
}

/** What the deposit of these variants is, and what it counts for. */
export const depositText = (rows: Pick<AdvanceRow, 'deposit' | 'swell_deposit'>[]) =>
  `定金￥${span(rows.map(({ deposit }) => deposit))}抵￥${span(rows.map(({ swell_deposit }) => swell_deposit))}`

/** Where a pre-sale stands with its deposits; one without a deadline goes on. */
export function saleState({ start_prepayment_at, end_prepayment_at }: AdvanceTimes): SaleState {
  const now = Date.now()
  if (timeOf(start_prepayment_at) > now) return { phase: 'before', until: start_prepayment_at }
  return { phase: timeOf(end_prepayment_at) <= now ? 'ended' : 'running', until: end_prepayment_at }
}
