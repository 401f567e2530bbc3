import type { LinkRecord } from './link'
import type { Flag } from './order'

/** What an activity's home page shows above its goods. Activities may add fields of their own. */
export interface ActivityHome {
  /** The categories by which its goods can be narrowed down. The first one is chosen when the page opens. */
  nav_list: { id: number | string; name: string }[]
  /** 0: the categories stay hidden, and with them the search. */
  is_show_cat?: number
  banners?: (LinkRecord & { pic_url: string })[]
  /** One banner that leads nowhere, as the address of its picture. */
  banner?: string
  /** Group buying: up to four pictures above the goods, side by side. */
  setting?: { is_advertisement?: Flag; advertisement?: { list: (LinkRecord & { pic_url: string })[] } }
}
