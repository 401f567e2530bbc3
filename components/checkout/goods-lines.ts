import { toCents, toYuan } from '@/core/base/money'
import type { CheckoutDiscount, CheckoutPreviewLine, CheckoutPreviewMch } from '@/core/records/checkout'
import type { Money } from '@/core/records/goods'

/** "-¥5.00" for a reduction, "+¥2.50" for a surcharge. */
export function discountText({ value }: Pick<CheckoutDiscount, 'value'>): string {
  const amount = Number(value)
  if (!amount) return '¥0.00'
  return `${amount < 0 ? '-' : '+'}¥${Math.abs(amount).toFixed(2)}`
}

/** What one issue of a periodic purchase costs; nothing for lines that are none. */
export function weeklyPrice({ total_original_price, plugin }: Pick<CheckoutPreviewLine, 'plugin'> & { total_original_price: Money }): string | undefined {
  const issues = Number(plugin?.week_number)
  return issues ? (Number(total_original_price) / issues).toFixed(2) : undefined
}

export const isGiftTheme = (theme: unknown): theme is string => typeof theme === 'string' && theme.indexOf('gift') > 0

/** Pieces of all shops, and what the buyer saves on them. */
export function summaryOf(shops: CheckoutPreviewMch[]) {
  const lines = shops.flatMap(({ goods_list }) => goods_list)
  const cuts = [...lines, ...shops].flatMap(({ discounts = [] }) => discounts.map(({ value }) => toCents(value)))
  return {
    pieces: lines.reduce((sum, { num }) => sum + Number(num), 0),
    saved: toYuan(cuts.reduce((sum, cut) => sum - Math.min(0, cut), 0)),
  }
}
