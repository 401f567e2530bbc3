import { activityOf } from '@/core/activities'
import type { GoodsListItem } from '@/core/records/goods'

/** How a list lays its cards out. */
export enum ListStyle {
  Row = -1,
  Sideways = 0,
  One = 1,
  Two = 2,
  Three = 3,
}

/** Lengths are in rpx. */
export interface CardPlace {
  listStyle: number
  /** The card's position in its list. */
  index?: number
  /** The list's margin at both sides. */
  padding?: number
  scrollWidth: number
}

const GAP = 20
const THIRDS_GAP = 16

export function cardWidth(listStyle: number, padding = 0): number {
  const width = 750 - 2 * padding
  if (listStyle === ListStyle.Two) return (width - GAP) / 2
  if (listStyle === ListStyle.Three) return (width - 2 * THIRDS_GAP) / 3
  return width
}

/** The space that a card takes in its list. The middle of three columns holds the gaps. */
export function cardPlace({ listStyle, index = 0, padding, scrollWidth }: CardPlace) {
  if (listStyle === ListStyle.Sideways) {
    return { width: scrollWidth, side: 0, top: 0, left: index === 0 ? 0 : THIRDS_GAP }
  }
  const columns = Math.max(1, listStyle)
  const side = listStyle === ListStyle.Three && index % 3 === 1 ? THIRDS_GAP : 0
  return { width: cardWidth(listStyle, padding) + 2 * side, side, top: index < columns ? 0 : GAP, left: 0 }
}

export interface CoverLook extends CardPlace {
  goodsCoverProportion?: string
  showTag?: boolean
  isFramed?: boolean
}

/** A flash sale or seckill has more to tell beside its cover. */
export const isTallRow = (item: GoodsListItem) => Boolean(activityOf(item.sign)?.card?.row?.isTall)

export function coverHeight(item: GoodsListItem, look: CoverLook): number {
  const { listStyle, padding, scrollWidth, goodsCoverProportion, showTag, isFramed } = look
  if (listStyle === ListStyle.Row) return (isTallRow(item) && showTag ? 276 : 256) - (isFramed ? 4 : 0)
  if (listStyle === ListStyle.Sideways) return scrollWidth
  const width = cardWidth(listStyle, padding)
  return listStyle === ListStyle.One && goodsCoverProportion === '3-2' ? (width * 2) / 3 : width
}

/** The picture that lies over the cover once the activity has ended. */
export function endedStrip(listStyle: number, sign = ''): { name: string; height: number } {
  if (listStyle === ListStyle.One) return { name: `${sign}_end`, height: 80 }
  if (listStyle === ListStyle.Two) return { name: 'small_end', height: 56 }
  return { name: listStyle === ListStyle.Sideways ? 'big_end' : 'middle_end', height: 52 }
}

/** Whether the member or crossed-out price stands beside the price, not under it. */
export function isPriceInLine(
  item: GoodsListItem,
  look: { listStyle: number; textStyle: number; scrollWidth: number; isIndex: boolean | number },
): boolean {
  const activity = activityOf(item.sign)
  if (activity?.coins) return false
  const { listStyle, textStyle, scrollWidth, isIndex } = look
  return (
    (listStyle === ListStyle.Row && Boolean(activity?.card?.row?.hasPricesInLine))
    || (listStyle === ListStyle.One && textStyle === 1)
    || (listStyle === ListStyle.Sideways && scrollWidth > 208 && !isIndex)
  )
}
