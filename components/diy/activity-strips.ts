import type { GoodsListItem } from '@/core/records/goods'

/** A period as activities write it. */
export interface Period {
  start_at?: string
  end_at?: string
}

/** What a strip shows of its activity. */
export interface ActivityStripData {
  /** "2" lays the goods two in a row, anything else side by side. */
  style?: string | number
  list?: GoodsListItem[]
  /** A word on the time, such as "12:00场". */
  str?: string
  /** Of a seckill: the day of the next round. */
  open_date?: string
  start_time?: string
  end_time?: string
  /** Of a flash sale: the one under way and the next one. */
  activity?: Period | null
  next_activity?: Period | null
}

interface StripKind {
  name: string
  /** Where "更多" leads. */
  url: string
  /** The heading's name among the mall's pictures. */
  picture: string
  /** Fixed words beside the heading. */
  words?: string
  hasCrossedOut: boolean
}

/** The activities that have a strip on a mall's home page, by the module's key. */
export const strips: Record<string, StripKind> = {
  flash_sale: { name: '限时抢购', url: '/plugins/flash_sale/index/index', picture: 'icon_home_flash_sales', hasCrossedOut: true },
  miaosha: { name: '整点秒杀', url: '/plugins/miaosha/advance/advance', picture: 'icon_home_miaosha', hasCrossedOut: true },
  pintuan: { name: '拼团', url: '/plugins/pt/index/index', picture: 'icon_home_pintuan', words: '限量拼团，每日必逛', hasCrossedOut: false },
  weekly_buy: { name: '周期购', url: '/plugins/weekly_buy/index/index', picture: 'icon_home_weekly', hasCrossedOut: true },
  booking: { name: '在线预约', url: '/plugins/book/index/index', picture: 'icon_home_booking', hasCrossedOut: false },
  advance: { name: '定金预售', url: '/plugins/advance/index/index', picture: 'icon_home_advance', hasCrossedOut: true },
  pick: { name: 'N元任选', url: '/plugins/pick/index/index', picture: 'icon_home_pick', hasCrossedOut: true },
  wholesale: { name: '商品批发', url: '/plugins/wholesale/index/index', picture: 'icon_home_wholesale', hasCrossedOut: true },
}

/** What a strip counts down to; nothing while no round is planned. */
export function stripPeriod(key: string, { open_date, start_time, end_time, activity, next_activity }: ActivityStripData) {
  if (key === 'miaosha') return open_date ? { start: start_time, end: end_time } : undefined
  if (key !== 'flash_sale') return undefined
  const sale = activity ?? next_activity
  return sale ? { start: sale.start_at, end: sale.end_at } : undefined
}
