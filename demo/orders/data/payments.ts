import { toCents } from '@/core/base/money'
import { timeOf, timeText } from '@/core/base/time'
import { Cancelling, PayBy } from '@/core/records/order'
import type { EarlierMovement } from '../../account/balance'
import type { Mall } from '../../frame'
import { earlierRequests } from './after-sales'
import { earlierOrders } from './orders'

const DAY = 86400_000

/** What the shopper's orders took from the balance, and what came back. */
export const earlierPayments = (userId: number, at: { mall: Mall }): EarlierMovement[] =>
  earlierOrders(at).flatMap(({ user_id, pay_type, is_pay, cancel_status, created_at, order_no, total_pay_price, id, detail }) => {
    const cents = toCents(total_pay_price)
    if (user_id !== userId || pay_type !== PayBy.balance || !is_pay || !cents) return []
    const paid = { desc: `购买 ${detail[0]!.goods_info.name}`, cents: -cents, at: created_at, order_no }
    const back = { ...paid, desc: '订单取消，退回实付款', cents, at: timeText(timeOf(created_at) + DAY) }
    const refunds = earlierRequests(id, detail).flatMap((one) =>
      one.is_refund ? { ...paid, desc: '售后退款', cents: toCents(one.reality_refund_price), at: timeText(timeOf(one.created_at) + DAY) } : [],
    )
    return cancel_status === Cancelling.done ? [back, paid] : [...refunds, paid]
  })
