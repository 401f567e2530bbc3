import type { HomeRecord } from '@/core/records/diy'
import type { PurchaseNotice } from '@/core/records/goods'
import type { MallConfig } from '@/core/records/mall'
import type { ShopStatus } from '@/core/records/shop'
import { record, route } from './route'

export const index = {
  config: record<unknown, MallConfig>('index/config'),
  /** Recent purchases for the ticker. */
  buy_data: route<unknown, PurchaseNotice[]>('index/buy-data'),
  /** The mall's own state first, then that of the shops asked for (JSON text of a list of ids). */
  status: route<{ mch_id_list?: string }, ShopStatus[]>('index/status'),
  /** The home page as the mall's owner has put it together; `page_id` 0 is the default one. */
  tplIndex: record<{ page_id: number }, HomeRecord>('index/tpl-index'),
  /** Tells the back end of a visit to the default home page. */
  indexWechat: route<unknown, unknown>('index/index-wechat'),
}
