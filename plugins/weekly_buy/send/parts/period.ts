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

/** Brought by a rider. */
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
  const { created_at, send_type: way, express: company, express_no, express_content, merchant_remark, clerk_name, store_name, clerk_mark } = express ?? {}
  const times = [rowOf('发货时间', created_at), rowOf('收货时间', confirm_time)]
  if (is(send_type, 2)) return [...times, rowOf('配送方式', is(way) ? '第三方配送' : '商家配送')]
  if (is(send_type)) {
    const clerk = [rowOf('核销员', clerk_name), rowOf('核销门店', store_name), rowOf('核销备注', clerk_mark)]
    return [rowOf('核销时间', confirm_time), ...(express ? clerk : [])]
  }
  if (!express) return times
  return [
    ...times,
    rowOf('快递公司', company),
    rowOf('物流单号', express_no),
    ...(is(way, 2) ? [rowOf('物流内容', express_content)] : []),
    ...(express_no ? [{ ...rowOf('查看物流状态'), isTrace: true }] : []),
    rowOf('商家留言', merchant_remark),
  ]
}
