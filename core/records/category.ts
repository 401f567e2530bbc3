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
  /** Nothing opens a page. */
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
  is_search?: number
}

/** The whole tree, and how the mall shows it. */
export interface Categories {
  list: CatItem[]
  cat_style: CatDisplay
  /** The same as `is_search` of `cat_style`; either is enough. */
  search_bool?: boolean | number
}

/** A category as its editor reads and saves it. */
export interface CategoryRecord {
  id?: number
  /** 1 to 3. */
  level: number
  name: string
  sort: number | string
  pic_url: string
  big_pic_url: string
  advert_pic: string
  advert_url: string
  advert_open_type: string
  advert_params: LinkParam[] | string
  /** 1 enabled; it is sent as text. */
  status: number | string
  is_show: number
  parent_id: number | string
  mch_id?: number
  /** What lies above it; the first level has `parent_id` 0. */
  parents?: { id: number; name: string; parent_id: number }[]
}

/** A place to which an advert can lead. */
export interface LinkChoice {
  name: string
  value: string
  open_type: string
  params?: LinkQuestion[]
}

/** What a link needs to know besides, such as the id of an article. */
export interface LinkQuestion extends LinkParam {
  desc: string
  is_required?: boolean | number
  /** "checkbox", "radio" or the type of a field. */
  number?: string
}
