import { numberOf } from '@/components/blocks/look'
import type { ShareButtonBlock } from '@/core/records/shop'

/** The side of the button, in rpx. */
const BUTTON_SIZE = 140

/** What a page has room for, in pixels. */
export interface Room {
  width: number
  height: number
  /** Taken by the title at the top, and by the shop's bar with what lies below it. */
  head: number
  foot: number
  /** Pixels of one rpx. */
  unit: number
}

/** A place as it is remembered: the button's left edge, and its upper edge below the title. */
export interface ButtonPlace {
  x: number
  y: number
}

/** Keeps the button where a finger reaches it, also after the window has changed. */
export function keepWithin({ x, y }: ButtonPlace, { width, height, head, foot, unit }: Room): ButtonPlace {
  const side = BUTTON_SIZE * unit
  return { x: Math.max(0, Math.min(x, width - side)), y: Math.max(0, Math.min(y, height - foot - side - head)) }
}

/** Where the shop has put its button. Without a number, near the corner. */
export const settledPlace = ({ share_right, share_bottom }: Partial<ShareButtonBlock>, { width, height, head, foot, unit }: Room): ButtonPlace => ({
  x: width - (BUTTON_SIZE + numberOf(share_right, 24)) * unit,
  y: height - (BUTTON_SIZE + numberOf(share_bottom, 60)) * unit - foot - head,
})

/** What the page keeps free at its end, in rpx, for its last cards to come clear of the button. Below one that stands high there is room. */
export function roomBelow({ share_bottom }: Partial<ShareButtonBlock>): number {
  const bottom = numberOf(share_bottom, 60)
  return bottom < BUTTON_SIZE ? BUTTON_SIZE + bottom : 0
}

/** What was stored, if it is a place. */
export function readPlace(stored: unknown): ButtonPlace | undefined {
  const { x, y } = Object(stored) as Partial<ButtonPlace>
  return Number.isFinite(x) && Number.isFinite(y) ? { x: x!, y: y! } : undefined
}
