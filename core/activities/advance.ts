import type { Activity } from './activity'

declare module '@/core/records/goods' {
  interface GoodsListItem {
    /** What is paid now, and for how much it counts later. */
    deposit?: Money
    swell_deposit?: Money
    /** When the deposit can be paid. */
    start_prepayment_at?: string
    end_prepayment_at?: string
  }
}

/** Pre-sale: a deposit now, the rest when the goods are there. */
export const advance: Activity = {
  name: '预售',
  page: '/plugins/advance/detail/detail',
  isLasting: true,
  card: {
    terms: ({ deposit, swell_deposit }) => `定金${Number(deposit)}抵${Number(swell_deposit)}`,
    isBoxed: true,
    row: { hasPricesInLine: true },
  },
  block: {
    isNested: true,
    terms: ({ deposit, swell_deposit }) => `定金￥${deposit}抵￥${swell_deposit}`,
    period: ({ start_prepayment_at, end_prepayment_at }) => ({ start: start_prepayment_at, end: end_prepayment_at }),
  },
  strip: { name: '定金预售', url: '/plugins/advance/index/index', picture: 'icon_home_advance', hasCrossedOut: true },
}
