import { saleTime, type Activity } from './activity'

declare module '@/core/records/poster' {
  interface PosterInfo {
    /** The badge of what can be won. */
    iconFreeUrl?: string
  }
}

/** Lucky codes: goods that can be won. */
export const lottery: Activity = {
  name: '抽奖',
  index: '/plugins/lottery/index/index',
  block: { tag: () => undefined, period: saleTime },
  poster: ({ iconFreeUrl, price }) => ({ badge: iconFreeUrl, text: String(price), isStruck: true }),
}
