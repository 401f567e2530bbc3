import { isClosed } from '@/core/forms/order-state'
import { ParcelBy, SendBy } from '@/core/records/order'
import type { PeriodShipment } from '@/core/records/weekly-buy'

/** The state as the buyer reads it; that of the whole order counts first. */
export function periodText({ order, is_send, is_confirm }: PeriodShipment): string {
  if (order?.is_sale) return '已完成'
  if (order && isClosed(order)) return '已关闭'
  if (!is_send) return '待发货'
  return is_confirm ? '已收货' : '待收货'
}

/** The order goes on, so that something can be done with its issues. */
const isOpen = ({ order }: PeriodShipment) => Boolean(order && !isClosed(order) && !order.is_confirm && !order.is_sale)
export const canConfirm = (period: PeriodShipment) => isOpen(period) && period.is_send === 1 && !period.is_confirm
export const isWaiting = (period: PeriodShipment) => isOpen(period) && !period.is_send

/** The parcel that a carrier brings. */
export const issueParcel = ({ is_send, send_type, express }: PeriodShipment) =>
  is_send && send_type === SendBy.express && express?.send_type === ParcelBy.carrier ? express : undefined

/** The delivery that a rider brings. */
export const rideOf = ({ is_send, is_delay, send_type, express }: PeriodShipment) =>
  is_send && is_delay === 0 && send_type === SendBy.city && express ? express : undefined

export interface ShopRow {
  label: string
  value: string
  /** Leads to where the parcel is. */
  isTrace?: boolean
}
const rowOf = (label: string, value = ''): ShopRow => ({ label, value })

/** How the issue has left, as the shop reads it. */
export function shopRows({ is_delay, send_type, confirm_time, express }: PeriodShipment): ShopRow[] {
  if (is_delay) return []
  if (send_type === SendBy.pickup) {
    const fetched = rowOf('核销时间', confirm_time)
    if (!express) return [fetched]
    return [fetched, rowOf('核销员', express.clerk_name), rowOf('核销门店', express.store_name), rowOf('核销备注', express.clerk_mark)]
  }
  const times = [rowOf('发货时间', express?.created_at), rowOf('收货时间', confirm_time)]
  if (send_type === SendBy.city) return [...times, rowOf('配送方式', express?.send_type === ParcelBy.carrier ? '第三方配送' : '商家配送')]
  if (!express) return times
  return [
    ...times,
    rowOf('快递公司', express.express),
    rowOf('物流单号', express.express_no),
    ...(express.send_type === ParcelBy.other ? [rowOf('物流内容', express.express_content)] : []),
    ...(express.express_no ? [{ ...rowOf('查看物流状态'), isTrace: true }] : []),
    rowOf('商家留言', express.merchant_remark),
  ]
}
