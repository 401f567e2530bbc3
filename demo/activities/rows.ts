import { toCents, toYuan } from '@/core/base/money'
import type { SkuRow } from '@/core/records/goods'
import type { Item } from '../goods/data/build'

/** An item's variants as an activity sells them: the cheapest for so many cents, the others for as much less; none for more than usual. */
export function rowsFrom(item: Item, price: number): SkuRow[] {
  const off = Math.max(0, Math.min(...item.attr.map((row) => toCents(row.price))) - price)
  return item.attr.map((row) => {
    const price = toYuan(toCents(row.price) - off)
    return { ...row, price, price_member: price }
  })
}
