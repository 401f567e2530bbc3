import type { Money } from '@/core/records/goods'

// Sums are made in whole cents: 0.1 and 0.2 yuan are no 0.3 for a computer.

export const toCents = (yuan: Money | null | undefined) => Math.round(Number(yuan) * 100) || 0

/** "19.90" */
export const toYuan = (cents: number) => (cents / 100).toFixed(2)

/** An amount as people type it: yuan with at most two decimals, never below 0. */
export const isAmount = (text: string) => /^\d{1,8}(\.\d{1,2})?$/.test(text)

/** A typed amount of money: digits and one point with at most two decimals behind it. Anything else is left out. */
export function amountText(typed: string): string {
  const [whole = '', ...rest] = typed.replace(/[^\d.]/g, '').split('.')
  const digits = whole.replace(/^0+(?=\d)/, '').slice(0, 7)
  return rest.length ? `${digits || '0'}.${rest.join('').slice(0, 2)}` : digits
}
