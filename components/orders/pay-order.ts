import { doubtSeen } from '@/components/buying/submitted'
import { $api } from '@/core/backend/api'
import { fetchData } from '@/core/backend/request'
import { $payment, readReceipt } from '@/core/paying/payment'
import { prepareScreen } from '@/core/screens/files'
import type { Page } from '@/core/screens/page'

export const PAY_RESULT = '/pages/order-submit/pay-result'

/** The order that was tapped last. */
let wanted = 0

/**
 * Has an order paid that waits for its money. Answers what the result page asks for, or nothing to whoever has gone on
 * before there was anything to pay.
 */
export async function payOrder(page: Page, order: { id: number; sign?: 'community' }) {
  void prepareScreen(PAY_RESULT)
  wanted = order.id
  const receipt = await fetchData({ url: $api.order.pay_data, method: 'post', data: order })
  if (!page.isTop.value || wanted !== order.id) return undefined
  const { pay_id, payment_order_union_id } = readReceipt(receipt)
  const isHeard = doubtSeen()
  await $payment.pay(pay_id).finally(() => page.isTop.value && isHeard())
  return { payment_order_union_id }
}
