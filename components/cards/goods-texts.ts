import type { GoodsListItem, Money } from '@/core/records/goods'
import type { MallSetting, PictureGroups } from '@/core/records/mall'

/** What goods lists say about an item: the same words on cards, strips and decoration blocks. */

const signTags: Record<string, string> = {
  pintuan: '拼团',
  miaosha: '秒杀',
  pick: 'N元任选',
  advance: '预售',
  bargain: '砍价',
  gift: '社交送礼',
  flash_sale: '限时抢购',
  exchange: '礼品卡',
  wholesale: '商品批发',
  step: '步数宝',
  weekly_buy: '周期购',
  lottery: '抽奖',
  booking: '预约',
}

export const isBundle = (item: GoodsListItem) => Number(item.composition_id) > 0

/** The activity's name before the goods' name; a bundle brings its own. */
export const tagOf = (item: GoodsListItem): string => (isBundle(item) ? item.tag : signTags[item.sign ?? '']) ?? ''

export const nameOf = (item: GoodsListItem): string => item.name || item.goods_name || ''

export const unitOf = (item: GoodsListItem): string => item.unit || item.goodsWarehouse?.unit || '件'

export const isOnRequest = (item: Pick<GoodsListItem, 'is_negotiable'>) => Number(item.is_negotiable) === 1

/** Member prices apply, and one is known. */
export const hasMemberPrice = (item: GoodsListItem) =>
  Number(item.is_level) === 1 && !isOnRequest(item) && isFilled(item.level_price) && Number(item.level_price) >= 0

export const isFilled = (value: unknown) => value !== undefined && value !== null && value !== ''
const isZero = (value: unknown) => isFilled(value) && Number(value) === 0

/** Nothing is left, and the mall tells so. */
export const isSoldOut = (item: Pick<GoodsListItem, 'goods_num' | 'goods_stock'>, setting: Partial<MallSetting>) =>
  Number(setting.is_show_stock) === 1 && (isZero(item.goods_num) || isZero(item.goods_stock))

/** The standard sold-out pictures, by the covers that they fit: of rows, of columns, as wide as the page, and 3:2. */
export type SoldOutShape = 'plugins_out' | 'book_out' | 'one_out' | 'rate_out'

/** The mall's own sold-out picture, or the standard one. */
export function soldOutPicture(setting: Partial<MallSetting>, pictures: PictureGroups, shape: SoldOutShape = 'plugins_out'): string {
  const own = shape === 'rate_out' ? setting.sell_out_other_pic : setting.sell_out_pic
  return (Number(setting.is_use_stock) === 1 ? pictures.mall?.[shape] : own) ?? ''
}

type Priced = Pick<GoodsListItem, 'price' | 'min_price' | 'is_negotiable' | 'goods'>

/** The price that a list shows: the words for a price on request, or the first amount that is there. */
export function priceOf(item: Priced, setting: Partial<MallSetting>, lowest = false): Money {
  if (isOnRequest(item)) return setting.negotiable_text || '价格面议'
  if (lowest) return item.min_price ?? ''
  return Number(item.price) ? item.price! : (item.goods?.price ?? item.price ?? '')
}

/** An activity's own line under the name. */
export interface ExtraLine {
  text: string
  /** Stands in a box in the theme's colour. */
  isBoxed?: boolean
}

export function activityLine(item: GoodsListItem): ExtraLine | undefined {
  switch (item.sign) {
    case 'weekly_buy':
      return item.type_name ? { text: item.type_name } : undefined
    case 'pintuan':
      return { text: `${item.people_num}人团` }
    case 'advance':
      return { text: `定金${Number(item.deposit)}抵${Number(item.swell_deposit)}`, isBoxed: true }
    case 'pick':
      return { text: `${Number(item.rule_price)}元任选${Number(item.rule_num)}${unitOf(item)}`, isBoxed: true }
    default:
      return undefined
  }
}

/** A flash sale's discount: a rate or an amount off. */
export const discountText = (item: GoodsListItem) =>
  Number(item.discount_type) === 1 ? `${item.min_discount}折` : `减${item.min_discount}元`

/** The share of a flash sale that is gone, in per cent. */
export function soldShare(item: GoodsListItem): number {
  const sold = Number(item.sales) || 0
  const all = sold + (Number(item.goods_stock) || 0)
  return all ? (sold / all) * 100 : 0
}

/** Prices in an activity's own money, such as "100积分+5.00元". */
export function exchangePrice(item: GoodsListItem): string | undefined {
  const own =
    item.sign === 'integral_mall' ? `${Number(item.integral)}积分`
    : item.sign === 'step' ? `${Number(item.currency)}${item.currency_name || '活力币'}`
    : undefined
  return own && Number(item.price) > 0 ? `${own}+${item.price}元` : own
}
