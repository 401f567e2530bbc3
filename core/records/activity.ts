import type { LinkRecord } from './link'

/** What an activity's home page shows above its goods. Activities may add fields of their own. */
export interface ActivityHome {
  /** By which its goods can be narrowed down; the first one is chosen at first. */
  nav_list: { id: number | string; name: string }[]
  /** 0: the categories stay hidden, and with them the search. */
  is_show_cat?: number
  banners: (LinkRecord & { pic_url: string })[]
}
