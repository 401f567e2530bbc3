import { AdvanceStep, type AdvanceOrder } from '@/core/records/advance'
import { timeOf } from '@/core/base/time'
import { PayBy } from '@/core/records/order'
import { payWindow, windowText } from './pay-window'

/** The steps of a pre-sale order in words. */
export const orderStatus: Record<AdvanceStep, string> = {
  [AdvanceStep.unpaid]: '待付定金',
  [AdvanceStep.booked]: '已付定金',
  [AdvanceStep.due]: '待付尾款',
  [AdvanceStep.done]: '已完成',
  [AdvanceStep.lapsed]: '尾款已过期',
}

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
    case AdvanceStep.unpaid:
      return { hasRest: false, deadline: timeOf(order.end_prepayment_at), action: 'deposit' }
    case AdvanceStep.booked:
      return { hasRest: true, window: windowText(order) }
    case AdvanceStep.due: {
      const action = !order.order_id ? 'rest' : Number(order.pay_type) === PayBy.onDelivery ? undefined : 'order'
      return { hasRest: true, deadline: payWindow(order).until, action }
    }
    default:
      return { hasRest: true }
  }
}
