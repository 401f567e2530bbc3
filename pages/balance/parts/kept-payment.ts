import { $api } from '@/core/backend/api'
import { $request } from '@/core/backend/request'
import { useMemory } from '@/core/use/memory'

/** The payment of a recharge. The phone may drop the page meanwhile, and whoever comes back has yet to learn the outcome. */
export function useKeptPayment() {
  const memory = useMemory<number>('recharge')
  let id = memory.found
  function keep(paying?: number) {
    id = paying
    memory.keep(paying)
  }
  return {
    keep,
    forget: () => keep(),
    /** Whether it was paid since somebody was last told of it. */
    async isNews(): Promise<boolean> {
      const reply = id ? await $request({ url: $api.payment.status, data: { id }, quiet: true }).catch(() => undefined) : undefined
      if (reply?.code !== 0) return false
      const { is_pay, is_cancelled } = reply.data
      if (is_pay || is_cancelled) keep()
      return Boolean(is_pay)
    },
  }
}
