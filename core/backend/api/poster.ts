import type { CouponPoster, PosterChoice } from '@/core/records/poster'
import { record, type Route } from './route'

type Id = number | string

/** What every route answers that draws a poster. */
export interface DrawnPoster {
  pic_url: string
}
export type PosterRoute = Route<any, DrawnPoster>

/** A coupon of the mall, one of the shopper's own, or a card that the shopper holds. */
export interface CouponSubject {
  coupon_id?: Id
  user_coupon_id?: Id
  card_id?: Id
}

export const poster = {
  /** Draws an item's poster as it was set up. */
  goods_new: record<{ goods_id?: Id } & PosterChoice, DrawnPoster>('poster/goods-new'),
  /** What the poster of a coupon or of a card shows. */
  coupon: record<CouponSubject, CouponPoster>('poster/coupon'),
  coupon_new: record<CouponSubject, DrawnPoster>('poster/coupon-new'),
}
