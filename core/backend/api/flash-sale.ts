import type { FlashSaleGoods, FlashSaleItem, FlashSalePeriod } from '@/core/records/flash-sale'
import type { ListPage } from '@/core/records/list'
import { record, route } from './route'

/** Goods that cost less for some days. */
export const flash_sale = {
  /** The period that runs and the one that comes, where there are such. */
  periods: route<unknown, { activity?: FlashSalePeriod; next_activity?: FlashSalePeriod }>('flash-sale/periods'),
  goods: route<{ activity_id: number; page: number }, ListPage<FlashSaleItem>>('flash-sale/goods'),
  detail: record<{ id: number | string }, { goods: FlashSaleGoods }>('flash-sale/detail'),
  rules: route<unknown, { rules: string }>('flash-sale/rules'),
}
