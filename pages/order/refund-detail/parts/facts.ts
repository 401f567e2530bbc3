import { RefundType, type Refund } from '@/core/records/refund'

/** What was asked for, and what came of it. */
export function refundFacts(refund: Refund): { label: string; value: string }[] {
  const isExchange = Number(refund.type) === RefundType.exchange
  const { goods_status = '', cause = '' } = refund.refund_data ?? {}
  const rows: [label: string, value: string | null, isShown: unknown][] = [
    ['售后类型:', refund.refund_type_text, true],
    ['货物状态:', goods_status, goods_status],
    [isExchange ? '换货原因:' : '退款原因:', cause, cause],
    ['申请退款:', `￥${refund.refund_price}`, !isExchange],
    ['实际退款:', `￥${refund.reality_refund_price}`, !isExchange && refund.is_refund === 1],
    ['备注信息:', refund.remark, true],
    ['联系方式:', refund.mobile, refund.mobile],
    ['商家留言:', refund.merchant_remark, refund.merchant_remark],
  ]
  return rows.flatMap(([label, value, isShown]) => (isShown ? [{ label, value: value ?? '' }] : []))
}
