import { $api } from '@/core/backend/api'
import { CouponFor, CouponStatus, CouponTerm, type Coupon, type OfferedCoupon, type OpenCoupon } from '@/core/records/coupon'
import { keep, pageOf, refuse, serve, type Session } from '../frame'
import { eveningOf } from '../periods'
import { coupons, earlierCoupons } from './data/coupons'
import { firstHolder, giftOf, inHandsOf, type Holding } from './giving'
import { member, tellOfUser, visitor } from './users'

/** A coupon in somebody's hands; its `id` is sent to the checkout as `user_coupon_id`. */
export interface HeldCoupon extends Holding {
  coupon: Coupon
  from: number
  until: number
  is_use: boolean
}

export const heldCoupons = keep((): HeldCoupon[] =>
  earlierCoupons(Date.now()).map((one, at) => ({ ...inHandsOf(1), is_use: false, ...one, id: 9001 + at })),
)
const lastId = keep(() => ({ id: 0 }))

/** How a coupon stands for somebody who holds it or has held it. */
export function couponStatus(held: HeldCoupon, userId: number): number {
  if (giftOf(held, userId)) return CouponStatus.given
  return held.is_use ? CouponStatus.used : held.until > Date.now() ? CouponStatus.usable : CouponStatus.expired
}

/** What somebody holds or has given away; what the mall has taken back is forgotten. */
export const couponsWith = (userId: number, status: number, session: Session) =>
  heldCoupons(session).filter((one) => one.until && (one.user_id === userId || giftOf(one, userId)) && couponStatus(one, userId) === status)

tellOfUser((user, session) => ({ coupon: couponsWith(user.id, CouponStatus.usable, session).length }))

const isOver = (coupon: Coupon) => Number(coupon.expire_type) === CouponTerm.dates && Date.parse(coupon.end_time!) < Date.now()

/** The scope in one line. */
export const scopeText = ({ appoint_type, cat = [], goods = [] }: Coupon) =>
  ({
    [CouponFor.categories]: `限${cat[0]?.name}`,
    [CouponFor.goods]: `限${goods.length}件指定商品`,
    [CouponFor.mall]: '全场通用',
    [CouponFor.counter]: '限当面付',
    [CouponFor.giftCards]: '限礼品卡',
  })[Number(appoint_type)] ?? ''

/** A coupon of the mall as it stands for the visitor, who takes it only once, also after giving it away. */
export function offer(coupon: Coupon, session: Session): OfferedCoupon & OpenCoupon {
  const user = visitor(session)
  const taken = user ? heldCoupons(session).filter((one) => firstHolder(one) === user.id && one.coupon.id === coupon.id) : []
  const untaken = isOver(coupon) ? CouponStatus.expired : CouponStatus.offered
  const status = taken.length ? Math.min(...taken.map((one) => couponStatus(one, user!.id))) : untaken
  const [begin_time, end_time] = [coupon.begin_time, coupon.end_time].map((time) => time?.slice(0, 10))
  return { ...coupon, begin_time, end_time, is_receive: taken.length ? 1 : 0, status }
}

/** The mall's coupons that can still be had. */
export const openCoupons = (session: Session) => coupons.filter((coupon) => !isOver(coupon)).map((coupon) => offer(coupon, session))

/** Puts a coupon into somebody's hands. */
export function giveCoupon(user_id: number, coupon: Coupon, session: Session): HeldCoupon {
  const from = Number(coupon.expire_type) === CouponTerm.dates ? Date.parse(coupon.begin_time!) : Date.now()
  const until = Number(coupon.expire_type) === CouponTerm.dates ? Date.parse(coupon.end_time!) : eveningOf(from + coupon.expire_day! * 86400_000)
  const given = { ...inHandsOf(user_id), id: ++lastId(session).id, coupon, from, until, is_use: false }
  heldCoupons(session).push(given)
  return given
}

serve($api.coupon.list, ({ page }, session) => pageOf(openCoupons(session), page))

/** Lets a member take one of the mall's coupons. */
export function takeCoupon(id: number | string, session: Session) {
  const user = member(session)
  const coupon = coupons.find((one) => one.id === Number(id) && !isOver(one)) ?? refuse('优惠券已过期或已领完')
  if (offer(coupon, session).is_receive) refuse('您已经领取过这张优惠券')
  giveCoupon(user.id, coupon, session)
}
