import { isGiven } from '@/core/ui/price'
import type { Activity } from './activity'

declare module '@/core/records/goods' {
  interface GoodsListItem {
    /** The price in step coins, and what these are called. */
    currency?: number
    currency_name?: string
  }
}
declare module '@/core/records/poster' {
  interface PosterInfo {
    currency?: number | string
    /** What the coins are called. */
    unit?: string
  }
}

/** Step exchange: paid with coins that walking earns. */
export const step: Activity = {
  name: '步数宝',
  coins: ({ currency, currency_name }) => (isGiven(currency) ? `${Number(currency)}${currency_name || '活力币'}` : undefined),
  block: {},
  poster: ({ currency, unit, price }) => ({ label: `${currency}${unit}+`, text: String(price) }),
}
