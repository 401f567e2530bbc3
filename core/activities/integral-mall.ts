import { isGiven } from '@/core/ui/price'
import type { Activity } from './activity'

declare module '@/core/records/goods' {
  interface GoodsListItem {
    /** The price in points. */
    integral?: number
  }
}
declare module '@/core/records/poster' {
  interface PosterInfo {
    integral_num?: number | string
  }
}

/** Points mall: paid with points, and a little money. */
export const integral_mall: Activity = {
  name: '积分商城',
  page: '/plugins/integral_mall/goods/goods',
  index: '/plugins/integral_mall/index/index',
  coins: ({ integral }) => (isGiven(integral) ? `${Number(integral)}积分` : undefined),
  card: { isUntagged: true },
  poster: ({ integral_num }) => ({ label: `${integral_num}积分+` }),
}
