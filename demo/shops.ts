import { $api } from '@/core/backend/api'
import type { ShopStatus } from '@/core/records/shop'
import { shops as seed } from './data/shops'
import { keep, refuse, serve } from './frame'
import { mallConfig } from './mall'

/** Merchant shops and the mall's own opening state; a test may close one. */
export const shops = keep(() => structuredClone(seed))
export const mallStatus = keep(() => ({ is_open: 1, auto_open_text: '' }))

serve($api.index.status, ({ mch_id_list }, session) => {
  const asked = (JSON.parse(mch_id_list || '[]') as (number | string)[]).map(Number).filter((id) => id > 0)
  const own: ShopStatus = { mch_id: 0, name: mallConfig(session).mall.name, ...mallStatus(session) }
  const others = asked.map((id) => {
    const shop = shops(session).find((one) => one.mch_id === id) ?? refuse('店铺不存在或已关闭')
    return { mch_id: id, name: shop.name, is_open: shop.is_open, auto_open_text: shop.auto_open_text }
  })
  return [own, ...others]
})
