import { numberOf } from '@/components/blocks/look'
import type { ShopHeadBlock } from '@/core/records/shop'

/** Where the name's box begins, by its placement: beside the logo, and under it. */
const besideLogo: Record<number, number> = { 2: 0 }
const underLogo: Record<number, number> = { 1: 220, 2: 310, 3: 208 }

type Look = Pick<
  ShopHeadBlock,
  'box_placed_style' | 'box_access_style' | 'basic_top' | 'basic_left' | 'basic_center' | 'logo_size' | 'title_size' | 'gk_top' | 'gk_left'
>

/** How wide a shop's name may be, in rpx, so that it never runs under the buttons at its height. */
export function nameWidth(look: Look): number {
  const placed = numberOf(look.box_placed_style)
  const isBeside = look.box_access_style === 'around'
  const logo = numberOf(look.logo_size)
  const top = (isBeside ? (besideLogo[placed] ?? 220) : (underLogo[placed] ?? 0) + logo / 2) + numberOf(look.basic_top)
  const buttons = numberOf(look.gk_top)
  const isLevel = buttons > top - 12 && buttons < top + numberOf(look.title_size) + 12
  // A centred name loses the buttons' room on both sides.
  const taken = isLevel ? (750 - numberOf(look.gk_left)) * (isBeside ? 1 : 2) : 0
  const logoRoom = isBeside ? numberOf(look.basic_left) + numberOf(look.basic_center) + logo : 0
  return Math.max(0, 750 - (24 + (placed === 3 ? 24 : 0) + logoRoom + taken))
}
