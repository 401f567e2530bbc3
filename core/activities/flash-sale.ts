import type { GoodsListItem } from '@/core/records/goods'
import { saleTime, type Activity } from './activity'

declare module '@/core/records/goods' {
  interface GoodsListItem {
    /** 1 a rate, 2 an amount off. */
    discount_type?: number
    min_discount?: Money
    /** The share sold, 0 to 100. */
    percentage?: number
  }
}

type Discount = Pick<GoodsListItem, 'discount_type' | 'min_discount'>

/** What a flash sale takes off, as far as it is told. */
const cardDiscount = ({ discount_type, min_discount }: Discount) =>
  min_discount ? { 1: `${Number(min_discount)}折`, 2: `减${Number(min_discount)}元` }[Number(discount_type)] : undefined

/** The same on the sale's own pages, where all that is no rate is an amount. */
export const flashSaleDiscount = ({ discount_type, min_discount }: Discount) =>
  cardDiscount({ discount_type: discount_type === 1 ? 1 : 2, min_discount })

/** Flash sale: something off for some days, while stocks last. */
export const flash_sale: Activity = {
  name: '限时抢购',
  page: '/plugins/flash_sale/goods/goods',
  index: '/plugins/flash_sale/index/index',
  discount: cardDiscount,
  card: { row: { isTall: true, hasPricesInLine: true } },
  block: { isOutlined: true, isNamedByTime: true, period: (item, isRow) => (isRow ? undefined : saleTime(item)) },
  strip: {
    picture: 'icon_home_flash_sales',
    hasCrossedOut: true,
    hasTimeFirst: true,
    period({ activity, next_activity }) {
      const sale = activity ?? next_activity
      return sale ? { start: sale.start_at, end: sale.end_at } : undefined
    },
  },
  poster: ({ min_price }) => ({ label: '抢购价', text: String(min_price), size: 40 }),
}
