import { ownPrice } from '@/components/picker/choice'
import { $api } from '@/core/backend/api'
import { fetchData } from '@/core/backend/request'
import type { GoodsListItem, GoodsSpecification, SkuRow } from '@/core/records/goods'
import type { GroupDetail, PintuanGoods, PintuanTier } from '@/core/records/pintuan'
import { isGiven } from '@/core/ui/price'

/** "已团86件", for the cards of lists; some bring the sales in their own words. */
export function soldText({ sales, unit = '件' }: GoodsListItem) {
  if (!isGiven(sales)) return ''
  return Number.isNaN(Number(sales)) ? String(sales).replace('已售', '已团') : `已团${sales}${unit}`
}

/** What this shopper pays for the cheapest of some variants. */
export const lowestPrice = (goods: GoodsSpecification, rows: SkuRow[]) =>
  Math.min(...(rows.length ? rows.map((row) => ownPrice(goods, row)) : [goods.price]).map(Number)).toFixed(2)

/** An item as groups of one size buy it. Where members pay no less than others, nothing is said of their price. */
export function soldTo<Item extends GoodsSpecification>({ attr }: PintuanTier, goods: Item): Item {
  const price = lowestPrice(goods, attr)
  const paysLess = attr.some((row) => Number(ownPrice(goods, row)) !== Number(row.price))
  return { ...goods, attr, level_show: paysLess ? goods.level_show : 0, price, price_min: price }
}

/** The least and the greatest price at which members would buy in groups of this size; nothing where they pay no less. */
export function memberPrices({ attr }: PintuanTier) {
  const prices = attr.map((row) => Number(ownPrice({ level_show: 1 }, row)))
  if (!attr.some(({ price }, at) => prices[at]! < Number(price))) return undefined
  return { memberMinPrice: Math.min(...prices).toFixed(2), memberMaxPrice: Math.max(...prices).toFixed(2) }
}

/** What whoever joins a group buys, and the id of the group's size; nothing once the size is no longer offered. */
export async function loadOffer({ goods, group_id, goods_id, people_num }: GroupDetail, quiet: boolean) {
  if (goods && group_id) return { goods, group_id }
  const { detail }: { detail: PintuanGoods } = await fetchData({ url: $api.pt.detail, data: { id: goods_id }, quiet })
  const tier = detail.groups?.find(({ groups }) => groups.people_num === people_num)
  return tier && { goods: soldTo(tier, detail), group_id: tier.groups.id }
}
