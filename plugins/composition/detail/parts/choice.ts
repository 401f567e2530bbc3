import { toCents, toYuan } from '@/core/base/money'
import type { BundledGoods, OpenBundle } from '@/core/records/composition'
import { BundleType, type SkuRow } from '@/core/records/goods'

/** The chosen variants, by goods. */
export type Chosen = Record<number, SkuRow | null | undefined>

export const isFixed = ({ type }: Pick<OpenBundle, 'type'>) => Number(type) === BundleType.fixed
export const isGone = ({ attr }: Pick<BundledGoods, 'attr'>) => attr.every(({ stock }) => Number(stock) <= 0)

/** What is bought: all of a fixed bundle; the main goods of another, and what was picked to go with them and can still be had. */
export const takenOf = (bundle: OpenBundle, picked: number[]) =>
  isFixed(bundle) ? bundle.goods_list : [...bundle.host_list, ...bundle.goods_list.filter((one) => picked.includes(one.id) && !isGone(one))]

/** The chosen variant as it is by now; one that is no longer sold was not chosen. */
export const chosenRow = ({ id, attr }: BundledGoods, chosen: Chosen) => attr.find((row) => row.id === chosen[id]?.id)

/** The variant that is priced; until one is chosen, the cheapest. */
export const priceRow = (goods: BundledGoods, chosen: Chosen) =>
  chosenRow(goods, chosen) ?? [...goods.attr].sort((a, b) => Number(a.price) - Number(b.price))[0]!

export function sumsOf(taken: BundledGoods[], chosen: Chosen) {
  const rows = taken.map((goods) => priceRow(goods, chosen))
  const sum = (amounts: number[]) => toYuan(amounts.reduce((all, one) => all + one, 0))
  return {
    total: sum(rows.map(({ price }) => toCents(price))),
    /** Nothing where it is not known what the variants usually cost. */
    max_discount: rows.every(({ usual_price }) => usual_price !== undefined)
      ? sum(rows.map(({ price, usual_price }) => toCents(usual_price) - toCents(price)))
      : undefined,
  }
}

/** The variants of goods that have only one, so that nobody need choose it. */
export const onlyRows = (goods: BundledGoods[]): Chosen =>
  Object.fromEntries(goods.flatMap(({ id, attr }) => (attr.length === 1 && attr[0]!.stock > 0 ? [[id, attr[0]]] : [])))
