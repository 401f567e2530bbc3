import { isGoods, weeklyOf } from '@/core/forms/order-state'
import type { Order } from '@/core/records/order'

export interface MoneyRow {
  label: string
  amount: string
}

type Sum = 'express_price' | 'member_deduction_price_count' | 'integral_deduction_price' | 'coupon_discount_price' | 'full_reduce_price'
/** What of an order makes up what it costs. */
type Sums = Pick<Order, 'sign' | 'plugin_data' | Sum> & Partial<Pick<Order, 'goods_type' | 'total_goods_original_price' | 'back_price'>>

export const isPositive = (value: unknown) => Number(value) > 0

/** An amount that lowers the price, or raises it when it is negative; none for 0. */
function signed(value: unknown): string {
  const amount = Number(value)
  if (!amount) return ''
  return amount > 0 ? `-￥${value}` : `+￥${String(value).replace('-', '')}`
}

/** The freight; of a periodic purchase where each issue is charged, that of one and for how many. */
function freightText(order: Sums): string {
  const { express_price = '0.00' } = order
  const weekly = weeklyOf(order)
  if (weekly?.freight_type !== 0 || !isPositive(express_price)) return `￥${express_price}`
  const issues = Number(weekly.origin_week_number) || 1
  const each = Math.round((Number(express_price) * 100) / issues) / 100
  return `￥${each.toFixed(2)}x${issues}期`
}

/** What an order costs, where it was exchanged with what was given for it: "1礼品券+￥0.00". */
export function totalText({ total_pay_price = '0.00', plugin_data }: Partial<Pick<Order, 'total_pay_price' | 'plugin_data'>>): string {
  const { exchange_count, price_name = '' } = plugin_data ?? {}
  return `${Number(exchange_count) ? `${exchange_count}${price_name}+` : ''}￥${total_pay_price}`
}

/** What the sum of an order is made of. Those who sell see the freight of all that is brought, and also a pre-sale's sums. */
export function moneyRows(order: Sums, isForShop = false): MoneyRow[] {
  if (order.sign === 'advance' && !isForShop) return []
  const { exchange_count, price_name = '', discount_list = [] } = order.plugin_data
  const isInUnits = exchange_count !== undefined
  const goods = order.total_goods_original_price
  const rows: (MoneyRow | false)[] = [
    !isInUnits && goods !== undefined && { label: '商品总价', amount: `￥${goods}` },
    isInUnits && exchange_count !== 0 && { label: `兑换${price_name}`, amount: String(exchange_count) },
    isInUnits && Number(exchange_count) >= 0 && goods !== undefined && { label: '兑换金额', amount: `￥${goods}` },
    (isForShop ? order.goods_type !== 'ecard' : isGoods(order)) && { label: '运费', amount: freightText(order) },
    isPositive(order.member_deduction_price_count) && { label: '会员折扣', amount: `-￥${order.member_deduction_price_count}` },
    isPositive(order.integral_deduction_price) && { label: '积分抵扣', amount: `-￥${order.integral_deduction_price}` },
    isPositive(order.coupon_discount_price) && { label: '优惠券抵扣', amount: `-￥${order.coupon_discount_price}` },
    ...discount_list.map(({ label, value }) => ({ label, amount: signed(value) })),
    isPositive(order.full_reduce_price) && { label: '满减优惠', amount: `-￥${order.full_reduce_price}` },
    Boolean(Number(order.back_price)) && { label: '订单改价', amount: signed(order.back_price) },
  ]
  return rows.filter((row) => row !== false)
}
