import type { ActivityStrip } from '@/core/records/diy'
import type { GoodsListItem } from '@/core/records/goods'
import type { PosterInfo, PosterPrice } from '@/core/records/poster'

export interface Period {
  start?: string
  end?: string
}

/**
 * What one activity is called and what it says of its goods. Cards, strips, decoration blocks, posters and the search
 * ask here; a place that has words of its own has a part of its own.
 */
export interface Activity {
  /** Stands before its goods' names, and wherever a place has no other word for it. */
  name: string
  /** The page that sells its goods, by their `id`. Without it, the mall's own page does. */
  page?: string
  /** The page with all its goods, where "更多" leads. */
  index?: string
  /** What the search page calls it in its address; without it the goods are not searched there. */
  search?: string
  /** Goes on without an end, so that its goods can be kept among the favourites. */
  isLasting?: boolean
  /** A price in the activity's own money, such as "100积分". */
  coins?: (item: GoodsListItem) => string | undefined
  /** What is taken off the price. Cards then also tell how much is sold. */
  discount?: (item: GoodsListItem) => string | undefined

  /** The goods cards of all lists. */
  card?: {
    isUntagged?: boolean
    /** Its terms, under the name; boxed ones stand out in the theme's colour. */
    terms?: (item: GoodsListItem, unit: string) => string | undefined
    isBoxed?: boolean
    /**
     * Set for activities whose rows tell more than a price: the name then has one line, and super members find their
     * advantage beside the time.
     */
    row?: { isTall?: boolean; hasPricesInLine?: boolean }
  }

  /** The decoration block of its goods; without it there is none. */
  block?: {
    /** The tag before the goods' name, in place of the activity's name; without a text there is no tag. */
    tag?: (item: GoodsListItem, isRow: boolean) => string | undefined
    /** Except in rows, the tag is outlined. */
    isOutlined?: boolean
    /** On cards as wide as the page the countdown names the activity, not the tag. */
    isNamedByTime?: boolean
    terms?: (item: GoodsListItem) => string | undefined
    /** What the cards count down. */
    period?: (item: GoodsListItem, isRow: boolean) => Period | undefined
    /** The goods lie in a record of their own inside the item. */
    isNested?: boolean
    /** Member prices show in rows only. */
    hidesMemberPrice?: boolean
    /** Covers show all goods of a bundle. */
    isBundle?: boolean
  }

  /** Its strip on the home page of the fixed layout; without it there is none. */
  strip?: {
    name?: string
    /** The heading's name among the mall's pictures. */
    picture: string
    isShort?: boolean
    /** Fixed words beside the heading. */
    words?: string
    /** What the strip counts down; nothing while no round is planned. */
    period?: (data: ActivityStrip) => Period | undefined
    hasTimeFirst?: boolean
    /** The line under a name, in place of the terms. */
    extra?: (item: GoodsListItem) => string | undefined
    hasCrossedOut?: boolean
    /** Its cards are those of a page with two columns, unless the strip's style is "1". */
    isWide?: boolean
  }

  /** What a poster says of the price; what is left out is as with plain goods. */
  poster?: (info: PosterInfo) => Partial<PosterPrice>
  /** Its prices can be on request, on posters too. */
  isNegotiable?: boolean
}

/** The time in which an item is on sale; nothing without an end, or it would be over. */
export const saleTime = ({ start_time, end_time }: GoodsListItem): Period | undefined =>
  end_time ? { start: start_time, end: end_time } : undefined
