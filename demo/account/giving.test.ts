import { beforeEach, expect, test } from 'vitest'
import { $api, type Route } from '@/core/backend/api'
import { CardStatus } from '@/core/records/card'
import { CouponStatus } from '@/core/records/coupon'
import { phoneOf } from '../phone-of'
import './cards'
import { ownCouponToGive } from './coupon-pages'
import { heldCoupons, takeCoupon } from './coupons'
import '../vip-card/member-center'
import './write-off'

let mall: { mall: { id: string } }
beforeEach(() => (mall = { mall: { id: 'test' } }))
const [HOLDER, OTHER, FRIEND, , CLERK] = [1, 2, 3, 4, 5]
const as = (userId: number) => phoneOf(mall, userId)

const HAS_TEN_USES = { id: 1 }

test('a card is given away once, and only its holder can do so', () => {
  const { token = '' } = as(HOLDER).ask($api.card.detail, HAS_TEN_USES)
  const { code } = as(HOLDER).ask($api.card.clerk_code, HAS_TEN_USES)
  const routes: Route[] = [$api.card.detail, $api.card.clerk_code, $api.card.clerk_detail, $api.card.clerk_history]
  for (const route of routes) expect(() => as(FRIEND).ask(route, HAS_TEN_USES)).toThrow()
  expect(as(FRIEND).ask($api.card.given, { token }).card).toBeUndefined()
  expect(() => as(HOLDER).ask($api.card.receive, { token })).toThrow('自己')

  as(FRIEND).ask($api.card.receive, { token })
  expect(as(FRIEND).ask($api.card.receive, { token })!.card).toMatchObject({ status: CardStatus.usable, receive_id: 0 })
  expect(() => as(OTHER).ask($api.card.receive, { token })).toThrow('来晚了')
  expect(as(HOLDER).ask($api.card.detail, HAS_TEN_USES)).toMatchObject({ status: CardStatus.given, receive_user_name: '果园商家', token: undefined })
  // A picture of the old code is worth nothing any more.
  expect(() => as(HOLDER).ask($api.card.clerk_code, HAS_TEN_USES)).toThrow()
  expect(() => as(CLERK).ask($api.card.clerk_detail, { code })).toThrow('失效')

  // What the friend does with it is not the giver's business.
  as(CLERK).ask($api.card.clerk, { ...as(FRIEND).ask($api.card.clerk_code, HAS_TEN_USES), use_number: 1, used: 3 })
  expect([HOLDER, FRIEND].map((id) => as(id).ask($api.card.detail, HAS_TEN_USES).use_number)).toEqual([3, 4])
})

test('uses are written off once for each call, by clerks of the right store, as far as there are any', () => {
  const { code } = as(HOLDER).ask($api.card.clerk_code, HAS_TEN_USES)
  const writeOff = (use_number: number, used: number, token = '') => as(CLERK).ask($api.card.clerk, { code, use_number, used, token })!.use_number
  expect([writeOff(2, 3, 'one'), writeOff(2, 3, 'one')]).toEqual([5, 5])
  // Another clerk at the counter still has the old number of uses on the screen.
  expect(() => writeOff(2, 3, 'other')).toThrow('刚刚核销过')
  for (const wrong of [0, -1, 1.5, 6, NaN]) expect(() => writeOff(wrong, 5)).toThrow('1到5')
  expect(writeOff(5, 5)).toBe(10)
  expect(() => writeOff(1, 10)).toThrow('用完')
  // The number of a card is no proof that its holder stands there.
  expect(() => as(CLERK).ask($api.card.clerk, { ...HAS_TEN_USES, use_number: 1, used: 10 })).toThrow('核销码')
  const elsewhere = { id: 2, use_number: 1, used: 0 }
  expect(() => as(CLERK).ask($api.card.clerk, elsewhere)).toThrow('权限')
  expect(() => as(HOLDER).ask($api.card.clerk, elsewhere)).toThrow('权限')
})

test('who gives a coupon away gets no second one from the mall; who only recommends it keeps it', () => {
  as(HOLDER).ask($api.coupon.receive, { coupon_id: 5 })
  const { user_coupon_id = 0, token = '' } = as(HOLDER).ask($api.coupon.mine, { status: CouponStatus.usable, page: 1 }).list[0]!
  const recommended = as(HOLDER).ask($api.coupon.detail, { id: 5 }).token!
  expect(() => as(OTHER).ask($api.coupon.detail, { id: user_coupon_id, type: 'mine' })).toThrow()

  as(OTHER).ask($api.coupon.receive_given, { token: recommended })
  expect(as(HOLDER).ask($api.coupon.detail, { id: 5 }).status).toBe(1)
  as(FRIEND).ask($api.coupon.receive_given, { token })
  expect(() => as(OTHER).ask($api.coupon.receive_given, { token })).toThrow('来晚了')
  expect(as(HOLDER).ask($api.coupon.detail, { id: 5 }).status).toBe(4)
  expect(() => as(HOLDER).ask($api.coupon.receive, { coupon_id: 5 })).toThrow('已经领取过')
  const offered = (id: number) => as(id).ask($api.member.index, {}).coupon.filter(({ user_count }) => user_count === '0').map(({ id }) => id)
  expect([offered(HOLDER).includes(5), offered(FRIEND).includes(5)]).toEqual([false, true])
  // A coupon from a friend leaves somebody the right to take one of their own.
  as(FRIEND).ask($api.coupon.receive, { coupon_id: 5 })
  expect(as(FRIEND).ask($api.coupon.mine, { status: CouponStatus.usable, page: 1 }).list.filter(({ id }) => id === 5)).toHaveLength(2)
})

test.each([
  ['spent', { is_use: true }],
  ['run out', { until: 0 }],
])('a coupon that is %s can\'t be given away, nor taken by an older link', (_, change) => {
  const { session } = as(HOLDER)
  takeCoupon(5, session)
  const held = heldCoupons(session).at(-1)!
  const { token = '' } = ownCouponToGive(held.id, session)
  Object.assign(held, change)
  expect(() => ownCouponToGive(held.id, session)).toThrow('不能转赠')
  expect(() => as(FRIEND).ask($api.coupon.receive_given, { token })).toThrow('用掉或过期')
})
