import type { SalePhase } from '@/components/activities/sale-time'
import type { FlashSaleItem } from '@/core/records/flash-sale'
import type { GoodsListItem } from '@/core/records/goods'
import { handlePrice } from '@/core/ui/price'

/** What the rows of a flash sale say. */

export function flashSaleCard({ goodsWarehouse, ...item }: FlashSaleItem): GoodsListItem {
  const { cover_pic, name } = goodsWarehouse
  return { ...item, percentage: undefined, cover_pic, name, is_sales: 1 }
}

/** Large numbers are counted in ten thousands. */
export function piecesLeftText(pieces: number): number | string {
  if (!(pieces > 10_000)) return pieces
  const { priceInt, priceFloat } = handlePrice(pieces)
  return priceInt + priceFloat
}

export function rowButton({ goods_stock, buy_goods_auth }: FlashSaleItem, phase: SalePhase): { text: string; background?: string } {
  if (phase !== 'running') return { text: '查看商品' }
  return { text: '马上抢', background: goods_stock === 0 ? '#cdcdcd' : buy_goods_auth ? undefined : '#999999' }
}
