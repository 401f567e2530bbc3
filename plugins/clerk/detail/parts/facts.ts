import { payText, receivingText } from '@/components/office-orders/facts'
import { isPositive, type MoneyRow } from '@/components/orders/money-rows'
import type { StoreCard, StoreOrder } from '@/core/records/clerk'
import { Cancelling } from '@/core/records/order'
import { priceUnit } from '@/core/ui/price'

/** How far a record has come at the counter, and when. Cards go by `is_use` alone. */
export function headOf(
  order: StoreOrder | undefined,
  card: Pick<StoreCard, 'is_use' | 'clerked_at'> | undefined,
): { state: string; lines: string[] } {
  if (card) return card.is_use ? { state: '已核销', lines: card.clerked_at ? [`核销时间：${card.clerked_at}`] : [] } : { state: '未核销', lines: [] }
  if (!order) return { state: '', lines: [] }
  const { clerk_id, orderClerk, cancel_status, cancel_time, total_pay_price } = order
  const verified = isPositive(clerk_id) ? [`核销时间：${orderClerk?.updated_at ?? ''}`, `核销金额：${priceUnit(total_pay_price)}`] : []
  if (cancel_status === Cancelling.done) return { state: '已退款', lines: [...verified, `退款时间：${cancel_time ?? ''}`] }
  return { state: isPositive(clerk_id) ? '已核销' : '未核销', lines: verified }
}

/** What the sum is made of, the total last. The signs of the three reductions differ. */
export function billRows(order: StoreOrder): MoneyRow[] {
  const row = (label: string, value: unknown, sign = '￥') => ({ label, amount: `${sign}${value || '0.00'}` })
  const { member_discount_price, integral_deduction_price, coupon_discount_price } = order
  return [
    row('商品总价', order.total_goods_price),
    row('运费', order.express_price),
    ...(isPositive(member_discount_price) ? [row('会员折扣', member_discount_price)] : []),
    ...(isPositive(integral_deduction_price) ? [row('积分抵扣', integral_deduction_price, '￥-')] : []),
    ...(isPositive(coupon_discount_price) ? [row('优惠券抵扣', coupon_discount_price, '-￥')] : []),
    row('订单总价', order.total_pay_price),
  ]
}

/** Whom it is for, the order itself, and who has verified it. */
export function orderFacts(order: StoreOrder): { title: string; lines: string[] }[] {
  const { name, mobile, created_at, order_no, remark, orderClerk, clerk } = order
  return [
    ...(name ? [{ title: '收货信息', lines: [`收货人：${name}`, `联系方式：${mobile}`] }] : []),
    {
      title: '订单信息',
      lines: [
        `下单时间：${created_at}`,
        `订单号：${order_no}`,
        ...(remark ? [`买家备注：${remark}`] : []),
        `支付方式：${payText(order)}`,
        `收货方式：${receivingText(order)}`,
      ],
    },
    ...(orderClerk && clerk
      ? [{ title: '核销信息', lines: [`核销员：${clerk.nickname}`, `核销时间：${orderClerk.created_at}`, `核销备注：${orderClerk.clerk_remark ?? ''}`] }]
      : []),
  ]
}
