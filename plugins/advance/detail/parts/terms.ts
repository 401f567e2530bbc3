import type { AdvanceGoods, AdvanceRow } from '@/core/records/advance'
import type { Money } from '@/core/records/goods'
import { isGiven } from '@/core/ui/price'

/** Goods whose variants all know their deposit; what they don't say themselves is said for all of them. */
export function withTerms({ attr = [], advanceGoods = {}, ...goods }: AdvanceGoods): AdvanceGoods {
  const { deposit, swell_deposit } = advanceGoods
  return {
    ...goods,
    advanceGoods,
    attr: attr.map((row) => ({ ...row, deposit: row.deposit ?? deposit, swell_deposit: row.swell_deposit ?? swell_deposit })),
  }
}

/** One amount, or the least and the greatest. */
export function span(amounts: (Money | undefined)[]): string {
  const sorted = amounts.filter(isGiven).sort((a, b) => Number(a) - Number(b))
  const [least, greatest] = [sorted[0], sorted.at(-1)]
  return sorted.length < 2 || Number(least) === Number(greatest) ? String(least ?? '') : `${least}-${greatest}`
}

/** What the deposit of these variants is, and what it counts for. */
export const depositText = (rows: Pick<AdvanceRow, 'deposit' | 'swell_deposit'>[]) =>
  `定金￥${span(rows.map(({ deposit }) => deposit))}抵￥${span(rows.map(({ swell_deposit }) => swell_deposit))}`
