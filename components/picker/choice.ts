import type { AttrGroup, GoodsSpecification, LimitBuy, SkuRow, SkuValue } from '@/core/records/goods'
import { isGiven } from '@/core/ui/price'

/** The chosen value of each group, by the group's id. */
export type Selection = Readonly<Record<number, number>>

/** What the rules read of a goods item; a record that is still on its way has none of it. */
export type Choosable = Partial<Pick<GoodsSpecification, 'attr' | 'attr_groups' | 'min_number' | 'unit' | 'limit_buy'>>

const isInStock = (row: SkuRow) => Number(row.stock) > 0
const holds = (group: AttrGroup, attrId: number | undefined) => group.attr_list.some((value) => value.attr_id === attrId)

/** Names one value of one group. */
export const valueKey = (groupId: number, attrId: number) => `${groupId}-${attrId}`

export const selectionOf = (row: SkuRow): Selection =>
  Object.fromEntries(row.attr_list.map((value) => [value.attr_group_id, value.attr_id]))

/** Chooses a value in its group; `undefined` leaves the group without one. */
export function selectValue(selection: Selection, groupId: number, attrId: number | undefined): Selection {
  const { [groupId]: _, ...others } = selection
  return attrId === undefined ? others : { ...others, [groupId]: attrId }
}

const isSame = (one: Selection, other: Record<string, number>) =>
  Object.keys(one).length === Object.keys(other).length && Object.entries(one).every(([group, value]) => other[group] === value)

/**
 * What is chosen when the picker opens: the earlier choice as far as its values still exist, and the only value
 * of a group that has one, unless everything is sold out.
 */
export function openingSelection({ attr_groups = [], attr = [] }: Choosable, earlier: Selection = {}): Selection {
  const chooses = attr.some(isInStock)
  const selection: Record<number, number> = {}
  for (const group of attr_groups) {
    const kept = earlier[group.attr_group_id]
    const only = chooses && group.attr_list.length === 1 ? group.attr_list[0]!.attr_id : undefined
    const chosen = holds(group, kept) ? kept : only
    if (chosen !== undefined) selection[group.attr_group_id] = chosen
  }
  // The same object draws nothing anew.
  return isSame(selection, earlier) ? earlier : selection
}

/** What a variant is called: "海盐蓝，M". Its own record may know no more of its values than their ids. */
export function variantName({ attr_list }: Pick<SkuRow, 'attr_list'>, groups: readonly AttrGroup[] = []): string {
  const nameOf = ({ attr_group_id, attr_id, attr_name }: SkuValue) =>
    attr_name ?? groups.find((group) => group.attr_group_id === attr_group_id)?.attr_list.find((value) => value.attr_id === attr_id)?.attr_name
  return attr_list.map(nameOf).filter(Boolean).join('，')
}

/** The variant that the selection names in full. */
export function selectedRow({ attr_groups = [], attr = [] }: Choosable, selection: Selection): SkuRow | undefined {
  if (attr_groups.some((group) => selection[group.attr_group_id] === undefined)) return undefined
  return attr.find((row) => row.attr_list.every((value) => selection[value.attr_group_id] === value.attr_id))
}

/**
 * The values that are sold out for this selection, as `valueKey`s: each sold-out variant marks the one value
 * that would complete it. A combination that isn't made marks nothing, for either of its values can be had in others.
 */
export function soldOutValues(rows: readonly SkuRow[], selection: Selection): Set<string> {
  const soldOut = new Set<string>()
  for (const row of rows) {
    if (isInStock(row)) continue
    const missing = row.attr_list.filter((value) => selection[value.attr_group_id] !== value.attr_id)
    if (missing.length === 1) soldOut.add(valueKey(missing[0]!.attr_group_id, missing[0]!.attr_id))
  }
  return soldOut
}

/** What this shopper pays for a variant: members may pay less than others. */
export const ownPrice = ({ level_show }: Partial<Pick<GoodsSpecification, 'level_show'>>, { price, price_member }: SkuRow) =>
  level_show === 1 && isGiven(price_member) ? price_member : price

/** What is left of an item. An activity has a stock of its own; where no sum is told, the variants' stocks make it. */
export const stockOf = (
  { goods_stock, goods_num, attr }: Pick<Partial<GoodsSpecification>, 'goods_stock' | 'goods_num'> & { attr?: Partial<Pick<SkuRow, 'stock'>>[] },
) => goods_stock ?? goods_num ?? (attr?.length ? attr.reduce((sum, row) => sum + Number(row.stock), 0) : undefined)

/** The smallest quantity of one purchase. */
export const lowestNumber = ({ min_number }: Choosable) => Math.max(1, Math.floor(Number(min_number)) || 1)

/** How many can be had: with a periodic purchase, each of its issues takes the quantity. */
export const stockLimit = (stock: number, issues = 0) => Math.floor(Number(stock) / (issues > 0 ? issues : 1)) || 0

/** A quantity with the message that tells why it is not what was asked for. */
export interface Quantity {
  number: number
  message?: string
}

export const OUT_OF_STOCK = '库存不足'

/** The quantity as a whole number. Where each variant has a quantity of its own, `least` is 0: it may stay out. */
const atLeast = (least: number, number: number) => Math.max(least, Math.floor(Number(number)) || 0)
const isOverLimit = (limit: LimitBuy | undefined, number: number): limit is LimitBuy =>
  Number(limit?.status) === 1 && Number(limit?.rest_number) < number

/** One more, as far as stock and purchase limit allow. */
export function oneMore(goods: Choosable, number: number, limit: number, least = 1): Quantity {
  let next: Quantity = { number: number + 1 }
  if (next.number > limit) next = { number: atLeast(least, limit), message: OUT_OF_STOCK }
  const { limit_buy } = goods
  if (isOverLimit(limit_buy, next.number)) next = { number: atLeast(least, limit_buy.rest_number), message: limit_buy.text }
  return next
}

export const oneLess = (goods: Choosable, number: number, least = lowestNumber(goods)) => (number > least ? number - 1 : number)

/** A typed quantity. Minimum and purchase limit are told when buying, not while somebody types. */
export function typedNumber(text: string, limit: number, least = 1): Quantity {
  const number = atLeast(least, parseInt(text, 10))
  const most = atLeast(least, limit)
  return number > most ? { number: most, message: OUT_OF_STOCK } : { number }
}

/** A quantity that fits another variant's stock. */
export const cappedNumber = (number: number, stock: number) => atLeast(1, Math.min(number, stock))

/** Why this quantity cannot be bought, or undefined when it can. */
export function brokenLimit(goods: Choosable, number: number, limit: number): string | undefined {
  if (limit < 1) return OUT_OF_STOCK
  if (Number(goods.min_number) > number) return `该商品${goods.min_number}${goods.unit ?? '件'}起售`
  if (isOverLimit(goods.limit_buy, number)) return goods.limit_buy.text
  return number > limit ? OUT_OF_STOCK : undefined
}
