import type { PosterInfo } from '@/core/records/poster'
import { shownPrice } from '@/core/ui/price'

export interface PosterPrice {
  text: string
  /** Smaller words before the price. */
  label?: string
  /** A picture before it. */
  badge?: string
  /** What it would cost, crossed out. */
  isStruck?: boolean
  size?: number
}

/** Activities whose goods show their plain price. */
export const plainSigns = ['', 'mch']

/** What a poster says of the price. The activity that sells the goods decides. */
export function posterPrice(info: PosterInfo, defaultPrice = plainSigns, negotiable_text = info.negotiable_text): PosterPrice {
  const { sign = '' } = info
  const range = shownPrice({ min: info.min_price, max: info.max_price })
  if (defaultPrice.includes(sign) || sign === 'wholesale') {
    return { text: Number(info.is_negotiable) === 1 ? negotiable_text || '价格面议' : range }
  }
  switch (sign) {
    case 'pintuan':
      return { label: String(info.people_num ?? ''), text: range }
    case 'integral_mall':
      return { label: `${info.integral_num}积分+`, text: range }
    case 'lottery':
      return { badge: info.iconFreeUrl, text: String(info.price), isStruck: true }
    case 'step':
      return { label: `${info.currency}${info.unit}+`, text: String(info.price) }
    case 'bargain':
      return { label: '最低', text: String(info.bargain_min_price) }
    case 'flash_sale':
      return { label: '抢购价', text: String(info.min_price), size: 40 }
    default:
      return { text: range }
  }
}

/** The widest digit counts: a 4 takes far more room than a 1. */
const signWidth = (sign: string) => (/\d/.test(sign) ? 0.585 : ({ '.': 0.28, '-': 0.41 }[sign] ?? 1))

/** The size at which a price fits into its room; a long range is set smaller, never cut. */
export function fittingSize({ text, label = '', badge, size = 56 }: PosterPrice, room: number): number {
  const before = (label ? label.length * 30 + 5 : 0) + (badge ? 125 : 0) + 22
  return Math.min(size, (room - before) / [...text].reduce((sum, sign) => sum + signWidth(sign), 0))
}
