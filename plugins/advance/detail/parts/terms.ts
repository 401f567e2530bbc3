import type { AdvanceRow } from '@/core/records/advance'
import type { Money } from '@/core/records/goods'

/** One amount, or the least and the greatest. */
export function span(amounts: Money[]): string {
  const sorted = [...amounts].sort((a, b) => Number(a) - Number(b))
  const [least, greatest] = [sorted[0], sorted.at(-1)]
  return Number(least) === Number(greatest) ? String(least) : `${least}-${greatest}`
}

/** What the deposit of these variants is, and what it counts for. */
export const depositText = (rows: Pick<AdvanceRow, 'deposit' | 'swell_deposit'>[]) =>
  `定金￥${span(rows.map(({ deposit }) => deposit))}抵￥${span(rows.map(({ swell_deposit }) => swell_deposit))}`
