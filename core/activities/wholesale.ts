import type { Activity } from './activity'

/** Wholesale: who takes many at once pays less for each. */
export const wholesale: Activity = {
  name: '商品批发',
  page: '/plugins/wholesale/goods/goods',
  index: '/plugins/wholesale/index/index',
  search: 'wholesale',
  isLasting: true,
  block: {},
  strip: { picture: 'icon_home_wholesale', hasCrossedOut: true, isWide: true },
  isNegotiable: true,
}
