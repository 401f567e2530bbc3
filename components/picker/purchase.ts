import type { Goods } from '@/core/records/goods'
import type { MallSetting } from '@/core/records/mall'
import { stockOf } from './choice'

/** What the rules of buying read of a goods item; lists know less of it than its own page. */
export type Buyable = Pick<Goods, 'type' | 'buy_goods_auth' | 'sell_time'>
  & Partial<Pick<Goods, 'goods_num' | 'goods_stock' | 'attr' | 'is_finish_sell' | 'is_negotiable'>>

/** What a tap on a purchase button wants; a tap on the specification row only wants to choose. */
export const CART = 0
export const BUY = 1
export type PurchaseMode = typeof CART | typeof BUY | undefined

/** The activity that sells an item, as far as the rules of buying ask it. */
export interface SaleGate {
  /** Its own reason not to sell now, such as "活动已结束". */
  closed?: (mode: PurchaseMode) => string | undefined
}

/** Where a tap leads: into the picker, to the sale reminder, or to a message that tells why not. */
export type Step = 'open' | 'remind' | { refusal: string }

/** Whether the mall or a merchant's shop sells an item itself. */
export const isOwnSale = (sign?: string) => sign === '' || sign === 'mch'

const isBeforeSale = ({ sell_time = 0 }: Buyable) => sell_time > 0
const isSoldOut = (goods: Buyable) => (goods.goods_stock == null ? stockOf(goods) === 0 : goods.goods_stock <= 0)
const overText = (goods: Buyable) => (goods.is_finish_sell ? '商品已下架' : isSoldOut(goods) ? '已售罄' : undefined)

/**
 * Decides what a tap leads to; every way into the picker passes here. An activity looks at the right to buy before
 * anything else, the mall itself once the item is on sale.
 */
export function purchaseStep(goods: Buyable, mode?: PurchaseMode, activity?: SaleGate): Step {
  const noRight = goods.buy_goods_auth ? undefined : '您暂无权限购买该商品'
  const refusal = (activity && noRight) || overText(goods) || activity?.closed?.(mode)
  if (refusal) return { refusal }
  if (mode === BUY && isBeforeSale(goods)) return 'remind'
  if (noRight) return { refusal: noRight }
  if (goods.type === 'ecard' && mode === CART) return { refusal: '虚拟商品不允许加入购物车' }
  return 'open'
}

/** What stands in the bottom bar beside home, service and favourite. */
export type PurchaseArea =
  | { kind: 'contact' }
  | { kind: 'over'; text: string }
  | { kind: 'noRight' }
  | { kind: 'buttons'; hasCart: boolean; hasBuy: boolean }

export function purchaseArea(goods: Buyable, { is_remind_sell_time }: Partial<MallSetting>, activity?: SaleGate): PurchaseArea {
  if (goods.is_negotiable === 1) return { kind: 'contact' }
  if (activity && !goods.buy_goods_auth) return { kind: 'noRight' }
  const text = overText(goods) ?? activity?.closed?.(undefined)
  if (text) return { kind: 'over', text }
  if (!goods.buy_goods_auth) return { kind: 'noRight' }
  const hasReminder = is_remind_sell_time !== 0
  return {
    kind: 'buttons',
    hasCart: goods.type === 'goods' && !activity?.closed?.(CART),
    hasBuy: (hasReminder || !isBeforeSale(goods)) && !activity?.closed?.(BUY),
  }
}
