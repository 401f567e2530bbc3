import { timeOf, timeText } from '@/core/base/time'
import type { Money } from '@/core/records/goods'
import type { VipPurchase, VipRights, VipSubCard } from '@/core/records/vip-card'
import { isGiven } from '@/core/ui/price'

export function vipDiscountText(discount?: Money): string {
  if (!isGiven(discount)) return '优惠'
  return Number(discount) === 0 ? '免费' : `${Number(discount)}折`
}

/** The back office fills in these paths; the mall's own picture of that role takes their place. */
const usual: Record<string, string> = {
  'default-card': 'default_card',
  off: 'off',
  'free-shipping': 'shipping',
  integral: 'integral',
  balance: 'balance',
  coupon: 'coupon',
  card: 'card',
}
export function cardPicture(configured: string, own: Record<string, string | undefined> = {}): string {
  const role = usual[/^statics\/img\/app\/vip_card\/([\w-]+)\.png$/.exec(configured)?.[1] ?? '']
  return role ? (own[role] ?? '') : configured
}

/** What a card takes off prices, in words; nothing where it takes nothing off. */
export const vipDiscount = ({ is_discount = true, discount }: VipRights) => (is_discount ? vipDiscountText(discount) : undefined)

/** What a card gives, a line each. */
export function rightLines(main: VipRights, type_info: VipPurchase['card']['type_info']): string[] {
  const { all, cats, goods, ignore_cats, ignore_goods } = type_info ?? {}
  const discount = vipDiscount(main)
  const others = ignore_cats?.length || ignore_goods?.length ? '(特殊商品除外)' : ''
  return [
    ...(main.is_free_delivery ? ['自营商品包邮'] : []),
    ...(discount && all ? [`自营商品${discount}${others}`] : []),
    ...(discount && cats?.length ? [`指定分类${discount}`] : []),
    ...(discount && goods?.length ? [`指定商品${discount}`] : []),
  ]
}

const DAY = 86400_000

/** From when to when a card is good: it begins where the present membership ends, or today. */
export function cardValidity(end_time: string | 0, days: number, now = Date.now()): [from: string, until: string] {
  const start = Math.max(timeOf(end_time || '') || 0, now)
  return [start, start + days * DAY].map((moment) => timeText(moment).slice(0, 10)) as [string, string]
}

/** How much of a membership is left: in the card's head the last day still counts, at the foot it does not. */
export const daysLeft = (days: number) => (days >= 0 ? `累积剩余${days}天` : '已过期')
export const daysToGo = (days: number) => (days > 0 ? `剩余${days}天到期` : '已过期')

/** Whether anything comes with a card. */
export const hasGifts = ({
  send_integral_num,
  send_balance,
  ...lists
}: Pick<VipSubCard, 'send_integral_num' | 'send_balance'> & { coupons: unknown[]; cards: unknown[] }) =>
  send_integral_num > 0 || Number(send_balance) > 0 || lists.coupons.length > 0 || lists.cards.length > 0
