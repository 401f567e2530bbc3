import { findOrder, forgetOrder, isUnseen, noteOrder, stateOfPayment } from '@/components/buying/submitted'
import { $api } from '@/core/backend/api'
import { $request } from '@/core/backend/request'
import { confirm } from '@/core/base/dialogs'
import { newToken } from '@/core/base/token'
import { $payment, readReceipt } from '@/core/paying/payment'
import type { CheckoutReceipt } from '@/core/records/checkout'
import { onLoad, onWake, usePage } from '@/core/screens/page'
import { whenSeen } from '@/core/use/memory'

/**
 * Has something paid that stands in no order list. It is known until somebody was told by `paid`, with the words that the
 * payment was given: on this page or the next one of its `name`, whatever the phone has dropped meanwhile.
 */
export function useKeptPayment(name: string, paid: (words: string) => unknown) {
  const page = usePage()
  const purchase = `payment ${name}`
  let isPaying = false

  async function tell(token: string, words = '') {
    await whenSeen()
    // Another look may have told of it meanwhile.
    if (!page.isTop.value || !isUnseen(token)) return
    forgetOrder(token)
    await paid(words)
  }
  async function look() {
    const last = isPaying ? undefined : await findOrder(purchase)
    if (last && (await stateOfPayment(last.receipt!)) === 'paid') await tell(last.token, last.words)
  }
  onLoad(look)
  onWake(look)

  return async function pay(words: string, order: () => Promise<Partial<CheckoutReceipt>>) {
    const last = await findOrder(purchase)
    if (last) {
      // An outside page may still take money for it, until it is opened anew.
      const { code, data } = await $request({ url: $api.payment.open, method: 'post', data: { id: last.receipt!.pay_id } })
      if (code === 0 && data.is_pay) return tell(last.token, last.words)
      // Nobody knows yet whether that one was paid. Whoever waits for that keeps what was typed.
      if (code !== 0 && !(await confirm('上一笔付款还不能确认，可能已经付款。仍要再付一笔吗？'))) throw '没有再付一笔'
      forgetOrder(last.token)
    }
    const receipt = readReceipt(await order())
    const token = newToken()
    noteOrder({ purchase, bought: { kind: 'payment' }, token, receipt, words })
    isPaying = true
    try {
      await $payment.pay(receipt.pay_id)
    } catch (reason) {
      forgetOrder(token)
      throw reason
    } finally {
      isPaying = false
    }
    await tell(token, words)
  }
}
