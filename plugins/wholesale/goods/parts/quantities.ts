import { oneLess, oneMore, ownPrice, typedNumber, valueKey, type Quantity, type Selection } from '@/components/picker/choice'
import { toCents } from '@/core/base/money'
import type { AttrGroup, SkuRow } from '@/core/records/goods'
import type { WholesaleGoods, WholesaleTerms } from '@/core/records/wholesale'

/** How many pieces are wanted, by the variant's id. */
export type Wanted = Record<number, number>

/** What one piece costs, in cents. Without a discount that is the full price. */
export function wholesalePrice(usual: SkuRow['price'], { type, discount }: WholesaleTerms): number {
  const price = toCents(usual)
  if (Number(type)) return Math.max(0, price - toCents(discount))
  return Number(discount) > 0 ? Math.round((price * Number(discount)) / 10) : price
}
export const pieceCost = (goods: Pick<WholesaleGoods, 'level_show' | 'wholesaleGoods'>, row: SkuRow) =>
  wholesalePrice(ownPrice(goods, row), goods.wholesaleGoods)

/** The variants that the chosen values of all groups but the last leave; each gets a quantity of its own. */
export function rowsFor(attr: SkuRow[], groups: AttrGroup[], chosen: Selection): SkuRow[] {
  const upper = groups.slice(0, -1)
  const keys = (row: SkuRow) => row.attr_list.map(({ attr_group_id, attr_id }) => valueKey(attr_group_id, attr_id))
  return attr.filter((row) => upper.every(({ attr_group_id }) => keys(row).includes(valueKey(attr_group_id, chosen[attr_group_id]!))))
}

export const OVER_STOCK = '数量不得大于库存'
const inWords = ({ number, message }: Quantity): Quantity => ({ number, message: message && OVER_STOCK })

/** What a tap or a typed text makes of a quantity. A typed text that is no whole number from 0 on changes nothing. */
export const quantitySteps = {
  less: (number: number) => ({ number: oneLess({}, number, 0) }),
  more: (number: number, stock: number) => inWords(oneMore({}, number, stock, 0)),
  type: (number: number, stock: number, text: string) => (/^\d+$/.test(text.trim()) ? inWords(typedNumber(text, stock, 0)) : { number }),
} satisfies Record<string, (number: number, stock: number, text: string) => Quantity>

/** Why so many pieces cannot be had together, or undefined. */
export const tooFew = ({ wholesaleGoods, unit }: Pick<WholesaleGoods, 'wholesaleGoods' | 'unit'>, total: number): string | undefined => {
  const least = Math.max(1, Number(wholesaleGoods.rise_num) || 0)
  return total < least ? `至少采购${least}${unit ?? '件'}` : undefined
}

/** "8折", "每件减￥8.00"; nothing without a discount. */
export function wholesaleDiscountText({ type, discount }: WholesaleTerms): string {
  if (!(Number(discount) > 0)) return ''
  return Number(type) ? `每件减￥${Number(discount)}` : `${Number(discount)}折`
}
