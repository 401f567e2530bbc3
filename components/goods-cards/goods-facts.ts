import type { Goods, Money } from '@/core/records/goods'
import { isGiven } from '@/core/ui/price'

/** Whether super members have an advantage with this item; "0.00" counts. */
export const hasVipDiscount = ({ vip_card_appoint }: Partial<Goods>) => Boolean(vip_card_appoint?.discount)

/** Pre-sales and reservations take "0.00" for no advantage. */
export const withoutEmptyVip = <Item extends Goods>(goods: Item): Item =>
  Number(goods.vip_card_appoint?.discount) > 0 ? goods : { ...goods, vip_card_appoint: null }

interface PriceRange {
  min?: Money
  max?: Money
  defaultPrice?: Money
}

export interface InfoPrices {
  main: PriceRange
  /** The main price is the members'. */
  isMemberPrice: boolean
  /** What others pay, beside a member price. */
  plain?: PriceRange
  /** The list price, crossed out. */
  list?: Money
}

const isAbove = (price: Money | undefined, other: Money | undefined) => Number(price) > Number(other)

/** Which prices the head of a goods page shows. A second price that is no higher than the first tells nothing. */
export function infoPrices(goods: Partial<Goods>): InfoPrices {
  const highest = [goods.price_max, goods.price].find(isGiven)
  const defaultPrice = isGiven(highest) && Number(highest) === 0 ? '免费' : goods.price
  if (defaultPrice === '免费') {
    return { main: { defaultPrice }, isMemberPrice: false, list: isAbove(goods.original_price, 0) ? goods.original_price : undefined }
  }
  const plain = { min: goods.price_min, max: goods.price_max, defaultPrice }
  if (goods.level_show === 1) {
    const main = { min: goods.price_member_min, max: goods.price_member_max, defaultPrice }
    return { main, isMemberPrice: true, plain: isAbove(highest, goods.price_member_max) ? plain : undefined }
  }
  return { main: plain, isMemberPrice: false, list: isAbove(goods.original_price, highest) ? goods.original_price : undefined }
}

/** "销量86件"; some lists bring the sales in their own words, such as "已售86件". */
export function salesText({ sales, unit = '', is_sales }: { sales?: number | string; unit?: string; is_sales?: number }): string {
  if (is_sales !== 1 || !isGiven(sales)) return ''
  return Number.isNaN(Number(sales)) ? String(sales) : `销量${sales}${unit}`
}
