import type { AdvanceOrder, AdvanceStep } from '@/core/records/advance'
import { timeOf } from '@/core/base/time'
import { PayBy } from '@/core/records/order'
import { payWindow, windowText } from './pay-window'

/** The steps of a pre-sale order in words. */
export const orderStatus: Record<AdvanceStep, string> = { 1: '待付定金', 2: '已付定金', 3: '待付尾款', 4: '已完成', 9: '尾款已过期' }

export type AdvanceAction = 'deposit' | 'rest' | 'order'

/** What the foot of an order's card shows. */
interface Foot {
  hasRest: boolean
  /** The end of the time for the next payment; undefined where none is due, or where the time has no end. */
  deadline?: number
  /** The time in which the rest can be paid, while that is still to come. */
  window?: string
  action?: AdvanceAction
}

export function footOf(order: AdvanceOrder): Foot {
  switch (Number(order.status_num)) {
    case 1:
      return { hasRest: false, deadline: timeOf(order.end_prepayment_at), action: 'deposit' }
    case 2:
      return { hasRest: true, window: windowText(order) }
    case 3: {
      const action = !order.order_id ? 'rest' : Number(order.pay_type) === PayBy.onDelivery ? undefined : 'order'
      return { hasRest: true, deadline: payWindow(order).until, action }
    }
    default:
      return { hasRest: true }
  }
}
