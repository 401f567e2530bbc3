import { $api } from '@/core/backend/api'
import { fetchData, $request } from '@/core/backend/request'
import { onLoad, onWake } from '@/core/screens/page'
import { useMemory, whenSeen } from '@/core/use/memory'
import { $payment } from './payment'

/**
 * Has something paid that stands in no order list. The phone may drop the page meanwhile: `paid` also tells whoever comes
 * back to it, with the words that the payment was given.
 */
export function useKeptPayment(paid: (words: string) => unknown) {
  const memory = useMemory<{ id: number; words: string }>('payment')
  let kept = memory.found
  let isPaying = false
  function keep(payment?: typeof kept) {
    kept = payment
    memory.keep(payment)
  }
  async function look() {
    const payment = kept
    if (!payment || isPaying) return
    const reply = await $request({ url: $api.payment.status, data: { id: payment.id }, quiet: true }).catch(() => undefined)
    // Another look may have told of it meanwhile.
    if (payment !== kept || reply?.code !== 0) return
    const { is_pay, is_cancelled } = reply.data
    if (is_pay || is_cancelled) keep()
    if (is_pay) await paid(payment.words)
  }
  onLoad(look)
  onWake(look)
  return async function pay(words: string, order: () => Promise<{ pay_id: number }>) {
    const last = kept
    if (last) {
      // An outside page may still take money for it, until it is opened anew.
      const { is_pay } = await fetchData({ url: $api.payment.open, method: 'post', data: { id: last.id } })
      keep()
      if (is_pay) return paid(last.words)
    }
    const { pay_id: id } = await order()
    keep({ id, words })
    isPaying = true
    try {
      await $payment.pay(id)
      await whenSeen()
    } finally {
      isPaying = false
      keep()
    }
    await paid(words)
  }
}
