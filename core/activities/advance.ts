import type { AdvanceRow, AdvanceSetting } from '@/core/records/advance'
import type { GoodsListItem, Money } from '@/core/records/goods'
import { isGiven } from '@/core/ui/price'
import { saleTime, type Activity } from './activity'

declare module '@/core/records/goods' {
  interface GoodsListItem {
    /** What is paid now, and for how much it counts later. Some lists leave this to the two records below. */
    deposit?: Money
    swell_deposit?: Money
    advanceGoods?: Partial<AdvanceSetting> | null
    /** The variants count where `use_attr` is 1. */
    use_attr?: number
    attr?: Partial<AdvanceRow>[]
    /** When the deposit can be paid. */
    start_prepayment_at?: string
    end_prepayment_at?: string
  }
}

/** What is paid now for an item of a list and for how much that counts, such as "定金￥20抵￥60"; nothing where it does not say so. */
export function depositText(item: GoodsListItem, sign = '￥', write: (amount: Money) => Money = Number): string | undefined {
  const { deposit, swell_deposit } = isGiven(item.deposit) ? item : ((item.use_attr === 1 ? item.attr?.[0] : item.advanceGoods) ?? {})
  return isGiven(deposit) && isGiven(swell_deposit) ? `定金${sign}${write(deposit)}抵${sign}${write(swell_deposit)}` : undefined
}

/** Pre-sale: a deposit now, the rest when the goods are there. */
export const advance: Activity = {
  name: '预售',
  page: '/plugins/advance/detail/detail',
  index: '/plugins/advance/index/index',
  isLasting: true,
  card: {
    terms: (item) => depositText(item, ''),
    isBoxed: true,
    row: { hasPricesInLine: true },
  },
  block: {
    isNested: true,
    terms: (item) => depositText(item, '￥', String),
    period: (item) => saleTime({ ...item, start_time: item.start_prepayment_at, end_time: item.end_prepayment_at }),
  },
  strip: { name: '定金预售', picture: 'icon_home_advance', hasCrossedOut: true },
}
