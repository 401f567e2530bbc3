import type { Coupon, GivenCoupon, OfferedCoupon, OpenCoupon } from '@/core/records/coupon'
import type { ListPage } from '@/core/records/list'
import { post, record, route, type Changed } from './route'

type Id = number | string

export const coupon = {
  /** What the mall offers, with what the shopper has taken. */
  list: route<{ page?: number }, ListPage<OfferedCoupon>>('coupon/list'),
  receive: post<{ coupon_id: Id }, Changed<{ coupon: Coupon }>>('coupon/receive'),
  /** The shopper's own, by `status`: 1 usable, 2 used, 3 expired, 4 given away. */
  mine: route<{ status: Id; page: number }, ListPage<Coupon>>('coupon/mine'),
  /** One that the mall offers; with the `type` "mine" the id is that of one in the shopper's hands. */
  detail: record<{ id: Id; type?: string }, OpenCoupon>('coupon/detail'),
  /** What a friend's link gives or recommends, and taking it; the id of a coupon that somebody holds is no `token`. */
  given: record<{ token: string }, GivenCoupon>('coupon/given'),
  receive_given: post<{ token: string }, GivenCoupon | null>('coupon/receive-given'),
}
