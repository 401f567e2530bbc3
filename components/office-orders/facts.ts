import { isPositive, moneyRows, totalText, type MoneyRow } from '@/components/orders/money-rows'
import { cancelAnswer, payTypeText } from '@/components/orders/order-words'
import { isGoods } from '@/core/forms/order-state'
import { sendNames } from '@/core/forms/send-names'
import type { OfficeOrder, OfficeRefund } from '@/core/records/office'
import { SendBy } from '@/core/records/order'
import { RefundType } from '@/core/records/refund'
import { issueOf } from './buttons'

export interface Fact {
  label: string
  value: string | number
}

const fact = (label: string, value: unknown): Fact => ({ label, value: String(value ?? '') })
/** Leaves out what a record does not have. */
const only = (...facts: (Fact | false | undefined | null | '')[]) => facts.filter((one) => typeof one === 'object' && one !== null)
const cancelFact = (order: OfficeOrder) => {
  const { label, reason } = cancelAnswer(order) ?? {}
  return label && fact(label, reason)
}

export const payText = (order: Pick<OfficeOrder, 'pay_type'>) => payTypeText(order) || '未支付'
/** How goods are received, as merchants and clerks read it. */
export const receivingText = ({ send_type }: Pick<OfficeOrder, 'send_type'>) => ['快递配送', '到店自提'][send_type] ?? ''

/** What a line has cost besides money, such as points. */
export function unitsOf({ plugin_data }: OfficeOrder, line: number): string {
  const { exchange_list, price_name = '' } = plugin_data ?? {}
  const units = exchange_list?.[line]
  return units ? `${units.value}${price_name}` : ''
}

/** What the buyer got back, which may be less than was asked for. */
export const refundedAmount = (refund?: OfficeRefund) => (refund?.is_refund ? refund.reality_refund_price : undefined)

/** What the sum is made of, the total last. */
export function ownersMoney(order: OfficeOrder, refund?: OfficeRefund): MoneyRow[] {
  const isReturn = Number(refund?.type) === RefundType.return
  // Buyers and shops read the member's discount under names of their own.
  const sums = moneyRows({ ...order, member_deduction_price_count: order.member_discount_price }, true)
  return [
    // A discount of nothing has no amount.
    ...sums.filter(({ amount }) => amount),
    { label: '订单总价', amount: totalText(order) },
    ...(isReturn ? [{ label: '申请退款', amount: `￥${refund!.refund_price}` }] : []),
    ...(refundedAmount(refund) ? [{ label: '实际退款', amount: `￥${refundedAmount(refund)}` }] : []),
  ]
}

export function merchantsMoney(order: OfficeOrder, refund?: OfficeRefund): MoneyRow[] {
  const row = (label: string, value: unknown, sign = '￥', unit = '元'): MoneyRow => ({ label, amount: `${sign}${value}${unit}` })
  if (refund) {
    const [line] = refund.detail
    if (!line) return []
    const asked = [row('商品总价', line.total_price), row('退货金额', refund.refund_price ?? line.unit_price)]
    return refundedAmount(refund) ? [...asked, row('实际退款', refundedAmount(refund))] : asked
  }
  const { member_discount_price, integral_deduction_price, coupon_discount_price, full_reduce_price, back_price } = order
  return [
    ...(order.total_goods_price === undefined ? [] : [row('商品总价', order.total_goods_price)]),
    row('运费', order.express_price ?? '0.00'),
    ...(isPositive(member_discount_price) ? [row('会员折扣', member_discount_price)] : []),
    ...(isPositive(integral_deduction_price) ? [row('积分抵扣', integral_deduction_price, '￥-')] : []),
    ...(isPositive(coupon_discount_price) ? [row('优惠券抵扣', coupon_discount_price, '￥-')] : []),
    ...(isPositive(full_reduce_price) ? [row('满减', full_reduce_price, '-￥', '')] : []),
    ...(Number(back_price) ? [row('订单改价', Math.abs(Number(back_price)).toFixed(2), isPositive(back_price) ? '-￥' : '+￥')] : []),
    row('订单总价', order.total_pay_price),
  ]
}

/** "配送信息" */
export function deliveryFacts(order: OfficeOrder): Fact[] {
  if (order.sign === 'vip_card') return []
  const { send_type, store, city } = order
  const issue = issueOf(order)
  const isInCity = send_type === SendBy.city
  return only(
    issue && fact('发货期次', `第${issue.week_number}期`),
    fact('发货方式', sendNames[send_type]),
    issue && fact('发货日期', issue.send_content),
    ...(send_type === SendBy.pickup || store?.name ? [fact('门店名称', store?.name), fact('联系方式', store?.mobile), fact('门店地址', store?.address)] : []),
    ...(isInCity ? [fact('发货地址', city?.address), fact('联系方式', city?.contact_way), fact('配送说明', city?.explain)] : []),
  )
}

/** "核销信息" */
export function clerkFacts({ clerk, orderClerk, sign }: OfficeOrder): Fact[] {
  if (!clerk?.nickname || sign === 'vip_card' || sign === 'weekly_buy') return []
  return [fact('核销员', clerk.nickname), fact('核销时间', orderClerk?.created_at), fact('核销备注', orderClerk?.clerk_remark)]
}

/** "订单信息" as the owner reads it. */
export function ownersFacts(order: OfficeOrder, refund?: OfficeRefund): Fact[] {
  const { remark, detailExpress, exchange_code } = order
  const words = order.words || order.seller_remark
  const [parcel] = detailExpress.length === 1 ? detailExpress : []
  const note = parcel?.merchant_remark || parcel?.express_content
  const code = order.goods_type === 'exchange' ? exchange_code : undefined
  return only(
    fact('下单时间', order.created_at),
    fact('订单号', refund?.order_no ?? order.order_no),
    words && fact('商家备注', words),
    remark && isGoods(order) && fact('买家留言', remark),
    note && fact('卖家物流留言', note),
    fact('支付方式', payText(order)),
    cancelFact(order),
    code?.library_name && fact('兑换码库', code.library_name),
    code && fact('兑换码', code.code),
  )
}

/** "订单信息" as a merchant reads it. */
export function merchantsFacts(order: OfficeOrder, refund?: OfficeRefund): Fact[] {
  const { words, remark, created_at, order_no } = refund ?? order
  return only(
    fact(refund ? '申请时间' : '下单时间', created_at),
    fact('订单号', order_no),
    words && fact('卖家备注', words),
    remark && fact('买家备注', remark),
    !refund && fact('支付方式', payText(order)),
    !refund && fact('收货方式', receivingText(order)),
    !refund && cancelFact(order),
  )
}
