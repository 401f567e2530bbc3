import { activityOf } from '@/core/activities'
import type { PosterInfo, PosterPrice } from '@/core/records/poster'
import { shownPrice } from '@/core/ui/price'

/** Activities whose goods show their plain price. */
const plainSigns = ['', 'mch']

/** What a poster says of the price. The activity that sells the goods decides. */
export function posterPrice(info: PosterInfo, defaultPrice = plainSigns, negotiable_text = info.negotiable_text): PosterPrice {
  const { sign = '' } = info
  const range = shownPrice({ min: info.min_price, max: info.max_price })
  const activity = activityOf(sign)
  if (defaultPrice.includes(sign) || activity?.isNegotiable) {
    return { text: info.is_negotiable === 1 ? negotiable_text || '价格面议' : range }
  }
  return { text: range, ...activity?.poster?.(info) }
}

/** The widest digit counts: a 4 takes far more room than a 1. */
const signWidth = (sign: string) => (/\d/.test(sign) ? 0.585 : ({ '.': 0.28, '-': 0.41 }[sign] ?? 1))

/** The size at which a price fits into its room; a long range is set smaller, never cut. */
export function fittingSize({ text, label = '', badge, size = 56 }: PosterPrice, room: number): number {
  const before = (label ? label.length * 30 + 5 : 0) + (badge ? 125 : 0) + 22
  return Math.min(size, (room - before) / [...text].reduce((sum, sign) => sum + signWidth(sign), 0))
}
