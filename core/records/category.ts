import type { LinkParam } from './link'

/** A goods category. A tree has up to three levels. */
export interface CatItem {
  id: number
  name: string
  /** Square icon. */
  pic_url: string
  /** Banner, 702 by 212. */
  big_pic_url: string
  /** Advert above the sub-categories, 500 by 184, and where it leads. */
  advert_pic?: string
  advert_url?: string
  advert_open_type?: string
  advert_params?: LinkParam[] | string
  /** The category's own goods list. */
  page_url: string
  child: CatItem[]
  /** Set by the page on the chosen category. */
  active?: boolean
}

/** How the mall shows its categories. */
export interface CatDisplay {
  /** The style's number as text, "1" to "11"; any other value shows none. */
  cat_style: string
  /** 1: a search box stands above them. */
  is_search: number | string
}

/** The whole tree, and how the mall shows it. */
export interface Categories {
  list: CatItem[]
  cat_style: CatDisplay
}
