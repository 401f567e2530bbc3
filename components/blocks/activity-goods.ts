import { GoodsStyle, ListStyle } from '@/components/goods-cards/card-layout'
import { goodsPrice, isForMembers } from '@/components/goods-cards/goods-texts'
import { activityOf } from '@/core/activities'
import type { GoodsListItem, Money } from '@/core/records/goods'
import { isGiven, isListPrice, priceUnit } from '@/core/ui/price'

export interface GoodsTag {
  text: string
  isFilled: boolean
}

/** The tag before a card's name. */
export function activityTag(item: GoodsListItem, sign: string, listStyle: number): GoodsTag | undefined {
  const { name, block } = activityOf(sign) ?? {}
  if (!block || (block.isNamedByTime && listStyle === ListStyle.one)) return undefined
  const isRow = listStyle === ListStyle.row
  const text = block.tag ? block.tag(item, isRow) : name
  return text ? { text, isFilled: isRow || !block.isOutlined } : undefined
}

/** One card's texts and prices, wherever the record keeps them. */
export interface ActivityCard {
  name?: string
  cover?: string
  /** Ready text, such as "￥19.90" or "免费". */
  price?: string
  /** The list price, where one is to be crossed out. */
  originalPrice?: Money
  /** The price for members, where one applies. */
  memberPrice?: Money
  isSoldOut: boolean
}

/** Pre-sale goods, for one, lie in a record of their own inside the item. */
export function activityCard(item: GoodsListItem, sign: string): ActivityCard {
  const isNested = activityOf(sign)?.block?.isNested
  const isNegotiable = item.is_negotiable === 1
  const isSoldOut = [item.goods_stock, item.goods?.goods_stock].includes(0)
  const isOffered = isForMembers((isNested ? item.goods : item) ?? {})
  const memberPrice = isOffered && !isNegotiable && isGiven(item.level_price) ? item.level_price : undefined
  if (!isNested) {
    const { name, cover_pic: cover, original_price } = item
    const price = item.price_content ?? (isNegotiable || !isGiven(item.price) ? undefined : priceUnit(item.price))
    const originalPrice = !isNegotiable && isListPrice(original_price, goodsPrice(item, {})) ? original_price : undefined
    return { name, cover, price, originalPrice, memberPrice, isSoldOut }
  }
  const { price, goodsWarehouse: { name, cover_pic, original_price } = {} } = item.goods ?? {}
  return {
    name,
    cover: cover_pic,
    price: isGiven(price) ? `￥${price}` : undefined,
    originalPrice: isListPrice(original_price, price) ? original_price : undefined,
    memberPrice,
    isSoldOut,
  }
}

/** Whether the crossed-out price stands beside the price, not under it. */
export function isCrossedOutBeside(item: GoodsListItem, sign: string, listStyle: number, hasBar: boolean): boolean {
  const { block, card, discount } = activityOf(sign) ?? {}
  if (listStyle === ListStyle.one) return Boolean(block?.isNested) && isForMembers(item.goods ?? {})
  if (listStyle !== ListStyle.row) return false
  const hasMore = Boolean(card?.row) && (!discount || hasBar)
  return hasMore || activityCard(item, sign).memberPrice !== undefined || Boolean(item.vip_card_appoint?.discount)
}

/** Rows with more to tell than a price have room for one line of the name. */
export const isNameShort = (item: GoodsListItem, sign: string, listStyle: number): boolean =>
  listStyle === ListStyle.row
  && (Boolean(activityOf(sign)?.card?.row)
    || Boolean(item.vip_card_appoint?.discount)
    || (item.level_show === 1 && item.is_negotiable !== 1))

/** The width of a card of which two stand side by side: the page without its insets, the gap and the cards' own borders. */
export const pairWidth = (inset: unknown, goodsStyle: number) =>
  (750 - 2 * (Number(inset) || 0) - 16 - (goodsStyle === GoodsStyle.framed ? 4 : 0)) / 2
