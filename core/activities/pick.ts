import type { Activity } from './activity'

declare module '@/core/records/goods' {
  interface GoodsListItem {
    rule_price?: Money
    rule_num?: number
  }
}

/** Any-pick: so many items for one price. */
export const pick: Activity = {
  name: 'N元任选',
  page: '/plugins/pick/detail/detail',
  isLasting: true,
  card: { terms: ({ rule_price, rule_num }, unit) => `${Number(rule_price)}元任选${Number(rule_num)}${unit}`, isBoxed: true },
  block: { terms: ({ rule_price, rule_num, unit }) => `${rule_price}元选${rule_num}${unit ?? ''}`, hidesMemberPrice: true },
  strip: { url: '/plugins/pick/index/index', picture: 'icon_home_pick', hasCrossedOut: true },
}
