import type { Activity } from './activity'

declare module '@/core/records/goods' {
  interface GoodsListItem {
    /** The rhythm in words, such as "每周一次". */
    type_name?: string
  }
}

/** Periodic purchase: paid once, delivered week after week. */
export const weekly_buy: Activity = {
  name: '周期购',
  page: '/plugins/weekly_buy/goods/goods',
  index: '/plugins/weekly_buy/index/index',
  search: 'weekly_buy',
  card: { terms: ({ type_name }) => type_name },
  block: { tag: ({ type_name }) => type_name },
  strip: { picture: 'icon_home_weekly', hasCrossedOut: true },
}
