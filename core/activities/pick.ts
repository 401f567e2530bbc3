import type { GoodsListItem, Money } from '@/core/records/goods'
import type { Activity } from './activity'

declare module '@/core/records/goods' {
  interface GoodsListItem {
    rule_price?: Money
    rule_num?: number
  }
}

/** Some lists don't tell the price and the number. */
const termsOf = (item: GoodsListItem, words: (price: Money, num: number) => string) =>
  item.rule_price && item.rule_num ? words(item.rule_price, item.rule_num) : undefined

/** Any-pick: so many items for one price. */
export const pick: Activity = {
  name: 'N元任选',
  page: '/plugins/pick/detail/detail',
  index: '/plugins/pick/index/index',
  isLasting: true,
  card: { terms: (item, unit) => termsOf(item, (price, num) => `${Number(price)}元任选${Number(num)}${unit}`), isBoxed: true },
  block: { terms: (item) => termsOf(item, (price, num) => `${price}元选${num}${item.unit ?? ''}`), hidesMemberPrice: true },
  strip: { picture: 'icon_home_pick', hasCrossedOut: true },
}
