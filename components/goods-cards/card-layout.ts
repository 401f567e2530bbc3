import { activityOf } from '@/core/activities'
import type { GoodsListItem } from '@/core/records/goods'

/** How a list lays its cards out: in rows with the cover at the left, in one sideways row, or in one to three columns. */
export const ListStyle = { row: -1, sideways: 0, one: 1, two: 2, three: 3 } as const

/** Whether a card has a frame: only where the page gives it a colour, always, or never. */
export const GoodsStyle = { plain: 1, framed: 2, bare: 3 } as const

/** How its text stands; centred, there is no room for a button. */
export const TextStyle = { left: 1, centred: 2 } as const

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
  if (listStyle === ListStyle.two) return (width - GAP) / 2
  if (listStyle === ListStyle.three) return (width - 2 * THIRDS_GAP) / 3
  return width
}

/** The space that a card takes in its list. The middle of three columns holds the gaps. */
export function cardPlace({ listStyle, index = 0, padding, scrollWidth }: CardPlace) {
  if (listStyle === ListStyle.sideways) {
    return { width: scrollWidth, side: 0, top: 0, left: index === 0 ? 0 : THIRDS_GAP }
  }
  const columns = Math.max(1, listStyle)
  const side = listStyle === ListStyle.three && index % 3 === 1 ? THIRDS_GAP : 0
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
  if (listStyle === ListStyle.row) return (isTallRow(item) && showTag ? 276 : 256) - (isFramed ? 4 : 0)
  if (listStyle === ListStyle.sideways) return scrollWidth
  const width = cardWidth(listStyle, padding)
  return listStyle === ListStyle.one && goodsCoverProportion === '3-2' ? (width * 2) / 3 : width
}

/** The picture that lies over the cover once the activity has ended. */
export function endedStrip(listStyle: number, sign = ''): { name: string; height: number } {
  if (listStyle === ListStyle.one) return { name: `${sign}_end`, height: 80 }
  if (listStyle === ListStyle.two) return { name: 'small_end', height: 56 }
  return { name: listStyle === ListStyle.sideways ? 'big_end' : 'middle_end', height: 52 }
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
    (listStyle === ListStyle.row && Boolean(activity?.card?.row?.hasPricesInLine))
    || (listStyle === ListStyle.one && textStyle === TextStyle.left)
    || (listStyle === ListStyle.sideways && scrollWidth > 208 && !isIndex)
  )
}
