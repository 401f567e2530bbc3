import { shallowReactive } from 'vue'
import { $tips } from '@/core/base/dialogs'
import { readId } from '@/core/base/id'
import type { CheckoutReceipt } from '@/core/records/checkout'
import { fetchCode, Gone, offerFreshPage } from '@/core/screens/arrival'
import { topPage, type OpenPage } from '@/core/screens/stack'
import type { Paying } from './paying'

/** The payments whose sheet is open, each on the page that asked for it. */
export const payments = shallowReactive(new Map<OpenPage, Paying>())

export const CANCELLED = '订单已取消，没有产生扣款'

const calls = new Map<OpenPage, { id: number; outcome: Promise<void> }>()

/**
 * Lets the shopper pay what has this payment id. Resolves once it is certain that it was paid and rejects once it is
 * certain that it was not, so that a caller may cancel the order then; while neither is known, it waits.
 */
function pay(id: number | string): Promise<void> {
  const page = topPage.value
  const current = page && calls.get(page)
  if (current?.id === readId(id)) return current.outcome
  if (!page || current) return Promise.reject('请先完成当前支付')
  const outcome = start(readId(id), page).finally(() => calls.delete(page))
  calls.set(page, { id: readId(id), outcome })
  return outcome
}

async function start(id: number, page: OpenPage) {
  $tips.showLoading({ mask: true })
  const { startPaying } = await fetchCode(() => import('./paying')).catch(async (error: unknown) => {
    $tips.hideLoading()
    if (error instanceof Gone) await offerFreshPage()
    else $tips.showToast('支付没有打开，请检查网络后重试')
    throw '支付没有打开'
  })
  return startPaying(id, page)
}

/** What a receipt asks for; without one there is nothing to pay. */
export function readReceipt(receipt: Partial<CheckoutReceipt> | null | undefined): CheckoutReceipt {
  const { payment_order_union_id = 0, pay_id = payment_order_union_id } = receipt ?? {}
  return { pay_id, payment_order_union_id }
}

export const $payment = { pay }
