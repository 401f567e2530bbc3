import type { Goods } from '@/core/records/goods'
import type { MallSetting } from '@/core/records/mall'

/** What the rules of buying read of a goods item. */
export type Buyable = Pick<Goods, 'type' | 'goods_num' | 'is_finish_sell' | 'buy_goods_auth' | 'sell_time' | 'is_negotiable'>

/** What a tap on a purchase button wants; a tap on the specification row only wants to choose. */
export const CART = 0
export const BUY = 1
export type PurchaseMode = typeof CART | typeof BUY | undefined

/** Where a tap leads: into the picker, to the sale reminder, or to a message that tells why not. */
export type Step = 'open' | 'remind' | { refusal: string }

const isOver = ({ goods_num, is_finish_sell }: Buyable) => is_finish_sell || goods_num === 0
const overText = ({ is_finish_sell }: Buyable) => (is_finish_sell ? '商品已下架' : '已售罄')

/**
 * Decides what a tap leads to; every way into the picker passes here. `closed` is an activity's own reason not to
 * sell, such as "活动已结束".
 */
export function purchaseStep(goods: Buyable, mode?: PurchaseMode, closed?: string): Step {
  if (isOver(goods)) return { refusal: overText(goods) }
  if (closed) return { refusal: closed }
  if (mode === BUY && goods.sell_time > 0) return 'remind'
  if (!goods.buy_goods_auth) return { refusal: '您暂无权限购买该商品' }
  if (goods.type === 'ecard' && mode === CART) return { refusal: '虚拟商品不允许加入购物车' }
  return 'open'
}

/** What stands in the bottom bar beside home, service and favourite. */
export type PurchaseArea =
  | { kind: 'contact' }
  | { kind: 'over'; text: string }
  | { kind: 'noRight' }
  | { kind: 'buttons'; hasCart: boolean; hasBuy: boolean }

export function purchaseArea(goods: Buyable, { is_remind_sell_time }: Partial<MallSetting>): PurchaseArea {
  if (goods.is_negotiable === 1) return { kind: 'contact' }
  if (isOver(goods)) return { kind: 'over', text: overText(goods) }
  if (!goods.buy_goods_auth) return { kind: 'noRight' }
  const hasReminder = is_remind_sell_time === undefined || Number(is_remind_sell_time) !== 0
  return { kind: 'buttons', hasCart: goods.type === 'goods', hasBuy: hasReminder || !(goods.sell_time > 0) }
}
