import { Cancelling, PayBy, SendBy, type Order, type WeeklyBuy } from '@/core/records/order'

export const isClosed = ({ new_status = 0 }: Partial<Pick<Order, 'new_status'>>) => new_status > 1
/** Whether an order has come to nothing. Some back ends tell that of a cancelled one by `cancel_status` alone. */
export const isCalledOff = (order: Partial<Pick<Order, 'new_status'>> & Pick<Order, 'cancel_status'>) =>
  isClosed(order) || order.cancel_status === Cancelling.done

/** Cash on delivery counts as paid. */
export const isPaid = ({ is_pay, pay_type }: Partial<Pick<Order, 'is_pay' | 'pay_type'>>) => is_pay === 1 || Number(pay_type) === PayBy.onDelivery

/** Things to take in hand, made to measure or not. */
export const isGoods = ({ goods_type }: Partial<Pick<Order, 'goods_type'>>) => goods_type === 'goods' || goods_type === 'form-goods'

/** Goods that the buyer fetches from a store. */
export const isPickUp = (order: Pick<Order, 'send_type' | 'goods_type'>) => order.send_type === SendBy.pickup && isGoods(order)

/** Goods that are fetched, or brought by riders, go back to the store without a parcel. */
export const needsParcel = ({ send_type }: Partial<Pick<Order, 'send_type'>>) => send_type !== SendBy.pickup && send_type !== SendBy.city

interface MaybeWeekly<Weekly> {
  sign: string
  plugin_data: { extra?: { weekly_buy?: Weekly } }
}

/** What a periodic purchase tells besides; nothing for other orders. */
export const weeklyOf = <Weekly extends WeeklyBuy>({ sign, plugin_data }: MaybeWeekly<Weekly>) =>
  sign === 'weekly_buy' ? plugin_data.extra?.weekly_buy : undefined
/** Its deliveries, one after the other. */
export const issuesOf = (order: MaybeWeekly<WeeklyBuy>) => weeklyOf(order)?.express_list ?? []
