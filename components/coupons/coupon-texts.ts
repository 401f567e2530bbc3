import type { Coupon } from '@/core/records/coupon'

const isRate = (coupon: Coupon) => Number(coupon.type) === 1
const names = (list: { name: string }[] = []) => list.map(({ name }) => name).join('、')

/** "满100元享8.5折", "满199元减20". */
export function couponTag(coupon: Coupon): string {
  const threshold = Number(coupon.min_price) ? `满${coupon.min_price}元` : '无门槛'
  return threshold + (isRate(coupon) ? `享${coupon.discount}折` : `减${coupon.sub_price}`)
}

/** The value in large type with its small unit before or behind. */
export function couponValue(coupon: Coupon): { before?: string; amount?: string; behind?: string } {
  if (isRate(coupon)) return { amount: String(coupon.discount), behind: '折' }
  return Number(coupon.type) === 2 ? { before: '￥', amount: String(coupon.sub_price) } : {}
}

export const couponThreshold = ({ min_price }: Coupon) => (Number(min_price) ? `满${min_price}元使用` : '无门槛使用')

export const couponValidity = ({ expire_type, expire_day, begin_time, end_time }: Coupon) =>
  Number(expire_type) === 1 ? `领取后${expire_day}天过期` : `有效日期：${begin_time} - ${end_time}`

const scopes: Record<string, (coupon: Coupon) => string> = {
  1: ({ cat }) => `适用分类：${names(cat)}`,
  2: ({ goods }) => `适用商品：${names(goods)}`,
  3: () => '适用范围：全场通用',
  4: () => '适用范围：仅限当面付活动使用',
  5: () => '适用范围：仅限礼品卡使用',
}
export const couponScope = (coupon: Coupon) => scopes[coupon.appoint_type]?.(coupon) ?? ''

/** The checkout tells in a word where a coupon counts; `isUsable` says in which of its two lists the coupon stands. */
export function couponScopeInShort({ appoint_type }: Pick<Coupon, 'appoint_type'>, isUsable: boolean): string {
  const type = Number(appoint_type)
  if (type === 3) return '适用范围：全场通用'
  return type === 5 && isUsable ? '适用范围：礼品卡' : '适用范围：限品类'
}

/** "优惠上限:￥50", or "" where there is no cap. */
export const couponCap = ({ discount_limit }: Pick<Coupon, 'discount_limit'>) => (Number(discount_limit) ? `优惠上限:￥${discount_limit}` : '')
