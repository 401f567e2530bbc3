import { $api } from '@/core/backend/api'
import { CouponStatus, CouponTerm, type Coupon, type GivenCoupon, type OpenCoupon } from '@/core/records/coupon'
import { example, keep, pageOf, refuse, serve, tell, type Session } from '../frame'
import { minuteOf } from '../periods'
import { couponStatus, couponsWith, heldCoupons, offer, scopeText, takeCoupon, type HeldCoupon } from './coupons'
import { coupons } from './data/coupons'
import { giftButtons } from './data/gift-buttons'
import { behindLink, DEAD_LINK, faceOf, giftOf, nameOf, newToken, takeGift, type Gift } from './giving'
import { member, visitor } from './users'

/** A coupon in somebody's hands, with its own days in place of the mall's rule for them. */
function couponRecord(held: HeldCoupon, userId: number, session: Session): OpenCoupon {
  const gift = giftOf(held, userId)
  const status = couponStatus(held, userId)
  return {
    ...held.coupon,
    user_coupon_id: held.id,
    expire_type: CouponTerm.dates,
    begin_time: minuteOf(held.from),
    end_time: minuteOf(held.until),
    is_receive: 1,
    status,
    receive_user_name: gift && nameOf(gift.to, session),
    token: status === CouponStatus.usable ? held.token : undefined,
  }
}

serve($api.coupon.mine, ({ status, page }, session) => {
  const { id } = member(session)
  const { list, pagination } = pageOf(couponsWith(id, Number(status), session).toReversed(), page)
  return { list: list.map((held) => couponRecord(held, id, session)), pagination }
})

/** A coupon of the visitor's own, also one that was given away. */
function ownCoupon(id: number | string, session: Session): HeldCoupon {
  const user = member(session)
  const held = heldCoupons(session).find((one) => one.id === Number(id) && (one.user_id === user.id || giftOf(one, user.id)))
  return held ?? refuse('优惠券不存在')
}

/** What the holder of a coupon needs to give it away. */
export function ownCouponToGive(id: number | string, session: Session): Coupon {
  const coupon = couponRecord(ownCoupon(id, session), member(session).id, session)
  return coupon.token ? coupon : refuse('这张优惠券不能转赠')
}

/** Who recommends which of the mall's coupons, by the link's token. It says who, so nobody may guess it. */
const recommended = keep(() => new Map<string, { user_id: number; coupon: Coupon }>())

function tokenToRecommend(coupon: Coupon, session: Session): string {
  const user_id = visitor(session)?.id ?? 0
  const links = recommended(session)
  const known = [...links].find(([, one]) => one.user_id === user_id && one.coupon.id === coupon.id)
  const token = known?.[0] ?? newToken()
  links.set(token, { user_id, coupon })
  return token
}

/** One of the mall's coupons for its own page. */
function offerToShare(id: number | string, session: Session): OpenCoupon {
  const coupon = coupons.find((one) => one.id === Number(id)) ?? refuse('优惠券不存在')
  return { ...offer(coupon, session), token: tokenToRecommend(coupon, session) }
}

serve($api.coupon.detail, ({ id, type }, session) => {
  if (type === 'mine') return couponRecord(ownCoupon(id, session), member(session).id, session)
  return offerToShare(id, session)
})

serve($api.coupon.receive, ({ coupon_id }, session) => {
  takeCoupon(coupon_id, session)
  return { coupon: offerToShare(coupon_id, session) }
})

/** What a link leads to. */
function givenCoupon(token: string, session: Session): GivenCoupon {
  const gift = behindLink(heldCoupons(session), token)
  const link = gift ? undefined : (recommended(session).get(token) ?? refuse(DEAD_LINK))
  const coupon = gift ? asGift(gift, session) : { ...offer(link!.coupon, session), token }
  return {
    ...coupon,
    ...faceOf(gift ? gift.giver : link!.user_id, session),
    ...giftButtons(Number(coupon.status)),
    appoint_type_text: scopeText(coupon),
  }
}

/** The coupon that a link gives away. Somebody who comes too late learns only that, and not what its new owner does with it. */
function asGift({ thing, giver, taker }: Gift<HeldCoupon>, session: Session): OpenCoupon {
  const isMine = thing.user_id === visitor(session)?.id
  const { status, token, ...coupon } = couponRecord(thing, thing.user_id, session)
  if (isMine) return { ...coupon, status, token }
  const before = couponStatus(thing, giver)
  return { ...coupon, user_coupon_id: undefined, status: taker ? CouponStatus.given : before === CouponStatus.usable ? CouponStatus.offered : before }
}

serve($api.coupon.given, ({ token }, session) => givenCoupon(token, session))

serve($api.coupon.receive_given, ({ token }, session) => {
  const user = member(session)
  const gift = behindLink(heldCoupons(session), token)
  if (gift) {
    if (!gift.taker && couponStatus(gift.thing, gift.giver) !== CouponStatus.usable) refuse('这张优惠券已经用掉或过期了')
    takeGift(gift, user)
  } else {
    const { coupon } = recommended(session).get(token) ?? refuse(DEAD_LINK)
    takeCoupon(coupon.id, session)
  }
  return tell('领取成功，快去使用吧', givenCoupon(token, session))
})

example('/pages/coupon/details/details', { id: 3 })
example('/pages/coupon/details/details-no-share', { id: 9001, type: 'mine' })
example('/pages/coupon/give/give', { token: 'demo-coupon' })
