import type { PeriodShipment } from '@/core/records/weekly-buy'

const is = (flag: unknown, value = 1) => Number(flag) === value

/** The state as the buyer reads it; that of the whole order counts first. */
export function periodText({ order, is_send, is_confirm }: PeriodShipment): string {
  if (order && is(order.is_sale)) return '已完成'
  if (order && Number(order.new_status) > 1) return '已关闭'
  if (!is(is_send)) return '待发货'
  return is(is_confirm) ? '已收货' : '待收货'
}

/** The order goes on, so that something can be done with its issues. */
const isOpen = ({ order }: PeriodShipment) => Boolean(order) && Number(order!.new_status) < 2 && !is(order!.is_confirm) && !is(order!.is_sale)
export const canConfirm = (period: PeriodShipment) => isOpen(period) && is(period.is_send) && !is(period.is_confirm)
export const isWaiting = (period: PeriodShipment) => isOpen(period) && !is(period.is_send)

/** The parcel that a carrier brings. */
export const parcelOf = ({ is_send, send_type, express }: PeriodShipment) =>
  is(is_send) && is(send_type, 0) && express && is(express.send_type) ? express : undefined

/** The delivery that a rider brings. */
export const rideOf = ({ is_send, is_delay, send_type, express }: PeriodShipment) =>
  is(is_send) && is(is_delay, 0) && is(send_type, 2) && express ? express : undefined

export interface ShopRow {
  label: string
  value: string
  /** Leads to where the parcel is. */
  isTrace?: boolean
}
const rowOf = (label: string, value = ''): ShopRow => ({ label, value })

/** How the issue has left, as the shop reads it. */
export function shopRows({ is_delay, send_type, confirm_time, express }: PeriodShipment): ShopRow[] {
  if (Number(is_delay) > 0) return []
  if (is(send_type)) {
    const fetched = rowOf('核销时间', confirm_time)
    if (!express) return [fetched]
    return [fetched, rowOf('核销员', express.clerk_name), rowOf('核销门店', express.store_name), rowOf('核销备注', express.clerk_mark)]
  }
  const times = [rowOf('发货时间', express?.created_at), rowOf('收货时间', confirm_time)]
  if (is(send_type, 2)) return [...times, rowOf('配送方式', is(express?.send_type) ? '第三方配送' : '商家配送')]
  if (!express) return times
  return [
    ...times,
    rowOf('快递公司', express.express),
    rowOf('物流单号', express.express_no),
    ...(is(express.send_type, 2) ? [rowOf('物流内容', express.express_content)] : []),
    ...(express.express_no ? [{ ...rowOf('查看物流状态'), isTrace: true }] : []),
    rowOf('商家留言', express.merchant_remark),
  ]
}
