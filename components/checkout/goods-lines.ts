import { toCents, toYuan } from '@/core/base/money'
import type { CheckoutDiscount, CheckoutPreview, CheckoutPreviewLine, CheckoutPreviewMch } from '@/core/records/checkout'
import type { Money } from '@/core/records/goods'

/** "-¥5.00" for a reduction, "+¥2.50" for a surcharge. */
export function discountText({ value }: Pick<CheckoutDiscount, 'value'>): string {
  const amount = Number(value)
  if (!amount) return '¥0.00'
  return `${amount < 0 ? '-' : '+'}¥${Math.abs(amount).toFixed(2)}`
}

/** What one issue of a periodic purchase costs; nothing for lines that are none. */
export function weeklyPrice({
  total_original_price,
  plugin,
}: Pick<CheckoutPreviewLine, 'plugin'> & { total_original_price: Money }): string | undefined {
  const issues = Number(plugin?.week_number)
  return issues ? (Number(total_original_price) / issues).toFixed(2) : undefined
}

export const isGiftTheme = (theme: unknown): theme is string => typeof theme === 'string' && theme.indexOf('gift') > 0

/** All goods of a shop. Where it sells bundles, these hold them; some back ends list them once more without. */
export const checkoutLinesOf = ({
  goods_list = [],
  composition_list = [],
}: Pick<CheckoutPreviewMch, 'goods_list' | 'composition_list'>): CheckoutPreviewLine[] =>
  composition_list.length ? composition_list.flatMap((pack) => pack.goods_list) : goods_list

export const asksOrderForm = ({ order_form }: Pick<CheckoutPreviewMch, 'order_form'>) =>
  Number(order_form?.status) === 1 && Boolean(order_form!.value?.length)

export const piecesOf = (lines: CheckoutPreviewLine[]) => lines.reduce((sum, { num }) => sum + Number(num), 0)

/** What is to be paid, in all currencies: "￥9.90", "200积分+￥9.90", "200积分". */
export function costText({ total_price, custom_currency = [] }: Partial<Pick<CheckoutPreview, 'total_price' | 'custom_currency'>>): string {
  const money = Number(total_price) || !custom_currency.length ? [`￥${total_price}`] : []
  return [...custom_currency, ...money].join('+')
}

/** Pieces of all shops, and what the buyer saves on them. */
export function goodsSummary(shops: CheckoutPreviewMch[]) {
  const lines = shops.flatMap(checkoutLinesOf)
  const cuts = [...lines, ...shops].flatMap(({ discounts = [] }) => discounts.map(({ value }) => toCents(value)))
  return { pieces: piecesOf(lines), saved: toYuan(cuts.reduce((sum, cut) => sum - Math.min(0, cut), 0)) }
}
