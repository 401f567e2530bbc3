import type { AdvanceGoods, AdvanceRow } from '@/core/records/advance'
import type { Money } from '@/core/records/goods'
import { isGiven } from '@/core/ui/price'

/** Goods whose variants all know their deposit; what they don't say themselves is said for all of them. */
export function withTerms({ attr = [], advanceGoods = {}, ...goods }: AdvanceGoods): AdvanceGoods {
  const { deposit, swell_deposit } = advanceGoods
  return {
    ...goods,
    advanceGoods,
    attr: attr.map((row) => ({
      ...row,
      deposit: isGiven(row.deposit) ? row.deposit : deposit,
      swell_deposit: isGiven(row.swell_deposit) ? row.swell_deposit : swell_deposit,
    })),
  }
}

/** One amount, or the least and the greatest. */
function amountSpan(amounts: (Money | undefined)[]): string {
  const sorted = amounts.filter(isGiven).sort((a, b) => Number(a) - Number(b))
  const [least, greatest] = [sorted[0], sorted.at(-1)]
  return sorted.length < 2 || Number(least) === Number(greatest) ? String(least ?? '') : `${least}-${greatest}`
}

/** What the deposit of these variants is, and what it counts for, as far as both are told. */
export function depositText(rows: Pick<AdvanceRow, 'deposit' | 'swell_deposit'>[]): string {
  const [deposit, worth] = [amountSpan(rows.map((row) => row.deposit)), amountSpan(rows.map((row) => row.swell_deposit))]
  return (deposit && `定金￥${deposit}`) + (worth && `抵￥${worth}`)
}
