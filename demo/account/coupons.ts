import { $api } from '@/core/backend/api'
import type { Coupon } from '@/core/records/coupon'
import { keep, pageOf, refuse, serve, type Session } from '../frame'
import type { Item } from '../goods/data/build'
import { liesIn } from '../goods/data/categories'
import { coupons } from './data/coupons'
import { member, tellOfUser, visitor } from './users'

/** A coupon in somebody's hands; its `id` is sent to the checkout as `user_coupon_id`. */
export interface HeldCoupon {
  id: number
  user_id: number
  coupon: Coupon
  from: number
  until: number
  is_use: boolean
}

export const heldCoupons = keep((): HeldCoupon[] => [])

const isUsable = (held: HeldCoupon) => !held.is_use && held.until > Date.now()
tellOfUser((user, session) => ({ coupon: heldCoupons(session).filter((one) => one.user_id === user.id && isUsable(one)).length }))

const isOver = (coupon: Coupon) => Number(coupon.expire_type) === 2 && Date.parse(coupon.end_time!) < Date.now()

/** Whether a coupon can be spent on an item; merchants' goods take none of the mall's. */
export function fits({ appoint_type, cat, goods }: Coupon, item: Item): boolean {
  if (item.mch_id || item.is_negotiable) return false
  if (Number(appoint_type) === 1) return cat.some(({ id }) => liesIn(item, id))
  if (Number(appoint_type) === 2) return goods.some(({ id }) => id === item.id)
  return Number(appoint_type) === 3
}

/** The offered coupons, each marked when the visitor has taken it. */
function offered(session: Session): Coupon[] {
  const user = visitor(session)
  const taken = new Set(heldCoupons(session).filter((one) => one.user_id === user?.id).map((one) => one.coupon.id))
  return coupons.filter((coupon) => !isOver(coupon)).map((coupon) => ({ ...coupon, is_receive: taken.has(coupon.id) ? 1 : 0 }))
}

export const couponsFor = (item: Item, session: Session) => offered(session).filter((coupon) => fits(coupon, item))

/** Puts a coupon into somebody's hands. */
export function giveCoupon(user_id: number, coupon: Coupon, session: Session): HeldCoupon {
  const held = heldCoupons(session)
  const from = Number(coupon.expire_type) === 2 ? Date.parse(coupon.begin_time!) : Date.now()
  const until = Number(coupon.expire_type) === 2 ? Date.parse(coupon.end_time!) : from + coupon.expire_day! * 86400_000
  const given = { id: held.length + 1, user_id, coupon, from, until, is_use: false }
  held.push(given)
  return given
}

serve($api.coupon.list, ({ page }, session) => pageOf(offered(session), page))

serve($api.coupon.receive, ({ coupon_id }, session) => {
  const user = member(session)
  const coupon = offered(session).find((one) => one.id === Number(coupon_id)) ?? refuse('优惠券已过期或已领完')
  if (coupon.is_receive) refuse('您已经领取过这张优惠券')
  giveCoupon(user.id, coupon, session)
  return { coupon: { ...coupon, is_receive: 1 } }
})
