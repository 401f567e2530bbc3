import { CouponFor, CouponTerm, CouponType, type Coupon } from '@/core/records/coupon'
import type { Money } from '@/core/records/goods'

/** The screens word the same facts differently. "sheet" is the list of coupons on a goods page. */
export type CouponScreen = 'sheet' | 'centre' | 'detail' | 'give'

type Typed = { type?: number | string }
export const isRate = ({ type }: Typed) => Number(type) === CouponType.rate
export const isAmountOff = ({ type }: Typed) => Number(type) === CouponType.amount
const names = (list?: { name: string }[]) => (list ?? []).map(({ name }) => name).join('、')

/** Amounts without idle zeros: "10.00" is 10, "8.50" is 8.5. */
export const couponFigure = (value: Money | undefined) =>
  value === undefined ? '' : String(Math.round(Number(value) * 100) / 100)

/** "满100元享8.5折", "满199元减20". */
export function couponTag(coupon: Coupon): string {
  const threshold = Number(coupon.min_price) ? `满${couponFigure(coupon.min_price)}元` : '无门槛'
  return threshold + (isRate(coupon) ? `享${couponFigure(coupon.discount)}折` : `减${couponFigure(coupon.sub_price)}`)
}

type Face = Pick<Coupon, 'type' | 'discount' | 'sub_price'>

/** The value in large type with its small unit before or behind. */
export function couponValue(coupon: Face, screen: CouponScreen = 'sheet'): { before?: string; amount?: string; behind?: string } {
  const isAmount = isAmountOff(coupon)
  if (isRate(coupon) || (screen === 'centre' && !isAmount)) return { amount: couponFigure(coupon.discount), behind: '折' }
  if (isAmount || screen === 'give') return { before: screen === 'centre' ? '' : '￥', amount: couponFigure(coupon.sub_price) }
  return {}
}

export function couponThreshold({ min_price }: Pick<Coupon, 'min_price'>, screen: CouponScreen = 'sheet'): string {
  const least = couponFigure(min_price)
  if (Number(least) > 0) return { sheet: `满${least}元使用`, centre: `满${least}可用`, detail: `满${least}可用`, give: `满￥${least}可用` }[screen]
  return screen === 'detail' && !least ? '' : '无门槛使用'
}

/** "满79元可用", in one line with the coupon's name or value. */
export const leastText = (least: Money | undefined, unit = '') => (Number(least) > 0 ? `满${least}${unit}可用` : '无门槛')

/** "优惠上限:￥50", or "" where there is no cap. */
export const couponCap = ({ discount_limit }: Pick<Coupon, 'discount_limit'>) =>
  Number(discount_limit) ? `优惠上限:￥${couponFigure(discount_limit)}` : ''

type Validity = Partial<Pick<Coupon, 'expire_type' | 'begin_time' | 'end_time'>> & { expire_day?: number | string }

export function couponValidity({ expire_type, expire_day, begin_time, end_time }: Validity, screen: CouponScreen = 'sheet'): string {
  const kind = Number(expire_type)
  const dates = begin_time && end_time ? `${begin_time} - ${end_time}` : ''
  const days = Number(expire_day) > 0 ? `领取后${expire_day}天` : ''
  if (screen === 'detail') return kind === CouponTerm.dates ? dates : days && `${days}内有效`
  if (screen === 'give') return kind === CouponTerm.days ? days && `有效期：${days}有效` : `有效期：${dates}`
  if (kind === CouponTerm.days) return days && `${days}过期`
  if (screen === 'centre') return kind === CouponTerm.dates ? `有效日期: ${dates}` : ''
  return `有效日期：${dates}`
}

type Scope = Pick<Coupon, 'appoint_type' | 'cat' | 'goods'>

const scopes: Record<string, { line: (coupon: Scope) => string; rule: (coupon: Scope) => string; mark?: string }> = {
  [CouponFor.categories]: { line: ({ cat }) => `适用分类：${names(cat)}`, rule: ({ cat }) => `本券仅限购买${names(cat)}分类下的商品。` },
  [CouponFor.goods]: { line: ({ goods }) => `适用商品：${names(goods)}`, rule: ({ goods }) => `本券仅限购买${names(goods)}。` },
  [CouponFor.mall]: { line: () => '适用范围：全场通用', rule: () => '本券全场通用。' },
  [CouponFor.counter]: { line: () => '适用范围：仅限当面付活动使用', rule: () => '本券仅限当面付活动使用。', mark: '仅限当面付活动使用' },
  [CouponFor.giftCards]: { line: () => '适用范围：仅限礼品卡使用', rule: () => '本券仅限礼品卡使用。', mark: '仅限礼品卡使用' },
}
export const couponScope = (coupon: Scope) => scopes[coupon.appoint_type]?.line(coupon) ?? ''
/** Where a coupon can be spent, as a sentence; `couponMark` is the warning on those for something out of the ordinary. */
export const couponRule = (coupon: Scope) => scopes[coupon.appoint_type]?.rule(coupon) ?? ''
export const couponMark = ({ appoint_type }: Pick<Coupon, 'appoint_type'>) => scopes[appoint_type]?.mark ?? ''

/** The checkout tells in a word where a coupon counts; `isUsable` says in which of its two lists the coupon stands. */
export function couponScopeInShort({ appoint_type }: Pick<Coupon, 'appoint_type'>, isUsable: boolean): string {
  const type = Number(appoint_type)
  if (type === CouponFor.mall) return '适用范围：全场通用'
  return type === CouponFor.giftCards && isUsable ? '适用范围：礼品卡' : '适用范围：限品类'
}
