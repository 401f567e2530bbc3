import { activityOf } from '@/core/activities'
import type { GoodsListItem, Money, ReadyPrice } from '@/core/records/goods'
import type { MallSetting } from '@/core/records/mall'
import type { PictureGroups } from '@/core/records/pictures'
import { isGiven } from '@/core/ui/price'

/** What goods lists say about an item: the same words on cards, strips and decoration blocks. */

export const isBundle = (item: GoodsListItem) => Number(item.composition_id) > 0

/** The activity's name before the goods' name; a bundle brings its own. */
export function goodsTag(item: GoodsListItem): string {
  const activity = activityOf(item.sign)
  return (isBundle(item) ? item.tag : activity?.card?.isUntagged ? '' : activity?.name) ?? ''
}

export const goodsName = (item: GoodsListItem): string => item.name || item.goods_name || ''

export const goodsUnit = (item: GoodsListItem): string => item.unit || item.goodsWarehouse?.unit || '件'

export const isNegotiable = (item: Pick<GoodsListItem, 'is_negotiable'>) => item.is_negotiable === 1

/** Whether member prices apply. Some lists say so only in the words of the goods' own record. */
export const isForMembers = ({ is_level, level_show }: Pick<GoodsListItem, 'is_level' | 'level_show'>) => (is_level ?? level_show) === 1

/** Member prices apply, and one is known. */
export const hasMemberPrice = (item: GoodsListItem) =>
  isForMembers(item) && !isNegotiable(item) && isGiven(item.level_price) && Number(item.level_price) >= 0

const isZero = (value: number | undefined) => isGiven(value) && Number(value) === 0

/** Whether nothing is left of an item, in a mall that tells its stock. */
export const isSoldOut = (item: Pick<GoodsListItem, 'goods_num' | 'goods_stock'>, setting: Partial<MallSetting>) =>
  setting.is_show_stock === 1 && (isZero(item.goods_num) || isZero(item.goods_stock))

/** The standard sold-out pictures, by the covers that they fit: of rows, of columns, as wide as the page, and 3:2. */
export type SoldOutShape = 'plugins_out' | 'book_out' | 'one_out' | 'rate_out'

/** The mall's own sold-out picture, or the standard one. */
export function soldOutPicture(setting: Partial<MallSetting>, pictures: PictureGroups, shape: SoldOutShape = 'plugins_out'): string {
  const own = shape === 'rate_out' ? setting.sell_out_other_pic : setting.sell_out_pic
  return (setting.is_use_stock ? pictures.mall?.[shape] : own) ?? ''
}

type Priced = Pick<GoodsListItem, 'price' | 'min_price' | 'is_negotiable' | 'goods' | keyof ReadyPrice>

/** A price that came ready to be shown, as the amount that it tells or in its own words. */
function readPrice({ price_content, integer, float, priceList }: ReadyPrice): Money {
  const text = String(price_content || [integer ?? priceList?.priceInt, float ?? priceList?.priceFloat].join(''))
  const [, amount, isLarge] = /^￥?([\d.]+)(w?)$/.exec(text) ?? []
  return amount === undefined ? text : isLarge ? Number(amount) * 10_000 : amount
}

/** The price that a list shows: the words for a price on request, or the first amount that is there. */
export function goodsPrice(item: Priced, setting: Partial<MallSetting>, lowest = false): Money {
  if (isNegotiable(item)) return setting.negotiable_text || '价格面议'
  if (lowest) return item.min_price ?? ''
  return Number(item.price) ? item.price! : (item.goods?.price ?? item.price ?? readPrice(item))
}

/** An activity's own line under the name. */
export interface ExtraLine {
  text: string
  /** Stands in a box in the theme's colour. */
  isBoxed?: boolean
}

export function activityLine(item: GoodsListItem): ExtraLine | undefined {
  const card = activityOf(item.sign)?.card
  const text = card?.terms?.(item, goodsUnit(item))
  return text ? { text, isBoxed: card?.isBoxed } : undefined
}

/** What an activity takes off: a rate or an amount. */
export const activityDiscount = (item: GoodsListItem) => activityOf(item.sign)?.discount?.(item)

/** The share of a flash sale that is gone, in per cent. */
export function soldShare(item: GoodsListItem): number {
  const sold = Number(item.sales) || 0
  const all = sold + (Number(item.goods_stock) || 0)
  return all ? (sold / all) * 100 : 0
}

/** Prices in an activity's own money, such as "100积分+5.00元". */
export function exchangePrice(item: GoodsListItem): string | undefined {
  const own = activityOf(item.sign)?.coins?.(item)
  return own && Number(item.price) > 0 ? `${own}+${item.price}元` : own
}
