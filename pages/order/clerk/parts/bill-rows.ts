import { weeklyOf } from '@/core/forms/order-state'
import type { Order } from '@/core/records/order'

/** What the order costs, as the clerk reads it. A periodic purchase tells for how many issues. */
export function billRows(order: Order): { label: string; value: string }[] {
  const isWeekly = order.sign === 'weekly_buy'
  const weekly = weeklyOf(order)
  const issues = weekly?.origin_week_number ? `x${weekly.origin_week_number}期` : ''
  const cut = (label: string, value: unknown) => (Number(value) > 0 ? [{ label, value: `-￥${value}` }] : [])
  return [
    { label: '商品总额', value: `￥${order.total_goods_price}` },
    { label: '商品总数', value: `${isWeekly ? '' : 'x'}${order.goods_num}${issues}` },
    ...cut('积分抵扣', order.integral_deduction_price),
    ...cut('优惠券优惠', order.coupon_discount_price),
    { label: '运费', value: `￥${order.express_price ?? '0.00'}${issues}` },
  ]
}
