import type { GoodsListItem, Money } from '@/core/records/goods'

/** The activities by the `id` of the block that holds their goods, as the cards name them. */
export const activityNames: Record<string, string> = {
  miaosha: '秒杀',
  bargain: '砍价',
  pintuan: '人团',
  advance: '预售',
  pick: 'N元任选',
  composition: '套餐组合',
  gift: '社交送礼',
  'flash-sale': '限时抢购',
  wholesale: '商品批发',
  exchange: '礼品卡',
  step: '步数宝',
  lottery: '抽奖',
}

const outlined = ['miaosha', 'bargain', 'flash-sale', 'pintuan']
const unmarkedWhenWide = ['miaosha', 'bargain', 'flash-sale']

export interface GoodsTag {
  text: string
  isFilled: boolean
}

/** The tag before a card's name. */
export function tagOf(item: GoodsListItem, sign: string, listStyle: number): GoodsTag | undefined {
  if (sign === 'weekly-buy') return item.type_name ? { text: item.type_name, isFilled: true } : undefined
  if (!activityNames[sign] || sign === 'lottery' || (sign === 'pintuan' && !item.people_num)) return undefined
  const isRow = listStyle === -1
  if (sign === 'composition' && !isRow) return item.tag ? { text: item.tag, isFilled: true } : undefined
  if (listStyle === 1 && unmarkedWhenWide.includes(sign)) return undefined
  return { text: `${item.people_num || ''}${activityNames[sign]}`, isFilled: isRow || !outlined.includes(sign) }
}

/** What the card counts down; nothing for activities without a countdown. */
export function periodOf(item: GoodsListItem, sign: string, listStyle: number): { start?: string; end?: string } | undefined {
  if (sign === 'advance') return { start: item.start_prepayment_at, end: item.end_prepayment_at }
  const counts = ['miaosha', 'bargain', 'lottery'].includes(sign) || (sign === 'flash-sale' && listStyle !== -1)
  return counts ? { start: item.start_time, end: item.end_time } : undefined
}

/** The activity's own terms, under the name. */
export function termsOf(item: GoodsListItem, sign: string): string | undefined {
  if (sign === 'advance') return `定金￥${item.deposit}抵￥${item.swell_deposit}`
  if (sign === 'pick') return `${item.rule_price}元选${item.rule_num}${item.unit ?? ''}`
  return undefined
}

export function discountOf(item: GoodsListItem): string | undefined {
  return { 1: `${item.min_discount}折`, 2: `减${item.min_discount}元` }[Number(item.discount_type)]
}

/** One card's texts and prices, wherever the record keeps them. */
export interface ActivityCard {
  name?: string
  cover?: string
  /** Ready text, such as "￥19.90" or "免费". */
  price?: string
  originalPrice?: Money
  /** The price for members, where one applies. */
  memberPrice?: Money
  isSoldOut: boolean
}

/** Pre-sale goods lie in a record of their own inside the item. */
export function cardOf(item: GoodsListItem, sign: string): ActivityCard {
  const isNegotiable = Number(item.is_negotiable) === 1
  const isSoldOut = [item.goods_stock, item.goods?.goods_stock].some((stock) => stock !== undefined && Number(stock) === 0)
  const isLevel = Number((sign === 'advance' ? item.goods : item)?.is_level) === 1
  const memberPrice = isLevel && !isNegotiable ? item.level_price : undefined
  if (sign !== 'advance') {
    const { name, cover_pic: cover, price_content: price, original_price } = item
    return { name, cover, price, originalPrice: isNegotiable ? undefined : original_price, memberPrice, isSoldOut }
  }
  const warehouse = item.goods?.goodsWarehouse
  return {
    name: warehouse?.name,
    cover: warehouse?.cover_pic,
    price: item.goods ? `￥${item.goods.price}` : undefined,
    originalPrice: warehouse?.original_price,
    memberPrice,
    isSoldOut,
  }
}

/** Whether the crossed-out price stands beside the price, not under it. */
export function isCrossedOutBeside(item: GoodsListItem, sign: string, listStyle: number, hasBar: boolean): boolean {
  if (listStyle === 1) return sign === 'advance' && Number(item.goods?.is_level) === 1
  if (listStyle !== -1) return false
  const { memberPrice } = cardOf(item, sign)
  return sign === 'advance' || sign === 'miaosha' || (sign === 'flash-sale' && hasBar) || memberPrice !== undefined || Boolean(item.vip_card_appoint?.discount)
}

/** Rows with more to tell than a price have room for one line of the name. */
export const isNameShort = (item: GoodsListItem, sign: string, listStyle: number): boolean =>
  listStyle === -1 &&
  (['advance', 'miaosha', 'flash-sale'].includes(sign) ||
    Boolean(item.vip_card_appoint?.discount) ||
    (Number(item.level_show) === 1 && Number(item.is_negotiable) !== 1))

/** Two cards in a line: what the insets, the space between them and their own borders leave. */
export const halfWidth = (inset: unknown, goodsStyle: number) => (750 - 2 * (Number(inset) || 0) - 16 - (goodsStyle === 2 ? 4 : 0)) / 2
