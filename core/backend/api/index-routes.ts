import type { PurchaseNotice } from '@/core/records/goods'
import type { MallConfig } from '@/core/records/mall'
import type { ShopStatus } from '@/core/records/shop'
import { route } from './route'

export const index = {
  config: route<unknown, MallConfig>('index/config'),
  /** Recent purchases for the ticker. */
  buy_data: route<unknown, PurchaseNotice[]>('index/buy-data'),
  /** The mall's own state first, then that of the shops asked for (JSON text of a list of ids). */
  status: route<{ mch_id_list?: string }, ShopStatus[]>('index/status'),
}
