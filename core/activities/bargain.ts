import type { Money } from '@/core/records/goods'
import { saleTime, type Activity } from './activity'

declare module '@/core/records/poster' {
  interface PosterInfo {
    bargain_min_price?: Money
  }
}

/** Bargain: friends bring the price down. */
export const bargain: Activity = {
  name: '砍价',
  page: '/plugins/bargain/goods/goods',
  index: '/plugins/bargain/index/index',
  block: { isOutlined: true, isNamedByTime: true, period: saleTime },
  poster: ({ bargain_min_price }) => ({ label: '最低', text: String(bargain_min_price) }),
}
