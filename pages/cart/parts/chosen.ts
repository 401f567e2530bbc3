import { toCents, toYuan } from '@/core/base/money'
import type { CartItem, CartSendSplit, CartShopGroup, SendKind } from '@/core/records/cart'
import type { CheckoutMch } from '@/core/records/checkout'

const kinds: Record<SendKind, string> = { express: '快递配送', city: '同城配送', offline: '到店自提' }

/** Lines that say nothing of it are sent by express. */
export const isSentBy = (kind: SendKind) => ({ send_kind = 'express' }: CartItem) => send_kind === kind

const linesOf = (groups: CartShopGroup[]) => groups.flatMap(({ list }) => list)

/** What the lines cost together. */
export const cartTotal = (lines: CartItem[]) => toYuan(lines.reduce((sum, { price, num }) => sum + toCents(price) * num, 0))

/** The groups with only those lines that pass; a group without any is left out. */
export const keepLines = (groups: CartShopGroup[], holds: (item: CartItem) => boolean): CartShopGroup[] =>
  groups.map((group) => ({ ...group, list: group.list.filter(holds) })).filter(({ list }) => list.length)

/**
 * Whether those of the lines that count hold fewer pieces of an item, in all its variants, than one order takes. Only
 * wholesale goods have such a least number; for others, no line goes through the whole cart.
 */
export const isTooFew = ({ goods_id, rise_num }: CartItem, lines: CartItem[], counts: (line: CartItem) => boolean = () => true) =>
  Number(rise_num) > 1
  && Number(rise_num) > lines.reduce((sum, one) => sum + (one.goods_id === goods_id && !one.invalid && counts(one) ? one.num : 0), 0)

/** The chosen lines by the way in which they are delivered. */
export function splitBySending(chosen: CartShopGroup[]): CartSendSplit {
  const part = (kind: SendKind) => {
    const groups = keepLines(chosen, isSentBy(kind))
    const lines = linesOf(groups)
    return {
      name: kinds[kind],
      number: lines.reduce((sum, { num }) => sum + num, 0),
      price: cartTotal(lines),
      list: groups.map(({ mch_id, list }) => ({ mch_id, goods_list: list })),
    }
  }
  return { express: part('express'), city: part('city'), offline: part('offline') }
}

/** The chosen lines as the checkout takes them. */
export const purchaseOfCart = (chosen: CartShopGroup[]): CheckoutMch[] =>
  chosen.map(({ mch_id, list }) => ({
    mch_id,
    goods_list: list.map((item) => ({
      id: item.goods_id,
      attrs: (item.attr_list ?? []).map(({ attr_id, attr_group_id }) => ({ attr_id, attr_group_id })),
      num: item.num,
      cat_id: 0,
      goods_attr_id: item.attr_id,
      cart_id: item.id,
    })),
  }))
