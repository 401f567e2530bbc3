import type { Coupon } from '@/core/records/coupon'
import type { ListPage } from '@/core/records/list'
import { route } from './route'

export const coupon = {
  /** What the mall offers, with what the shopper has taken. */
  list: route<{ page?: number }, ListPage<Coupon>>('coupon/list'),
  receive: route<{ coupon_id: number | string }, { coupon: Coupon }>('coupon/receive'),
}
