import { $api } from '@/core/backend/api'
import { $request } from '@/core/backend/request'
import { inTab } from '@/core/base/storage'
import type { Page } from '@/core/screens/page'
import { DRAFTS, personOn } from '@/core/store/person'

/** The payment of a recharge. The tab keeps its id until the outcome is known, because the phone may drop the page meanwhile. */
export function keptPayment(page: Page) {
  const key = () => `${DRAFTS}${personOn(page)}_recharge`
  const forget = () => inTab((storage) => storage.removeItem(key()))
  return {
    keep: (id: number) => inTab((storage) => storage.setItem(key(), String(id))),
    forget,
    /** Whether it was paid since somebody was last told of it. */
    async isNews(): Promise<boolean> {
      const id = Number(inTab((storage) => storage.getItem(key())))
      const reply = id ? await $request({ url: $api.payment.status, data: { id }, quiet: true }).catch(() => undefined) : undefined
      if (reply?.code !== 0) return false
      const { is_pay, is_cancelled } = reply.data
      if (is_pay || is_cancelled) forget()
      return Boolean(is_pay)
    },
  }
}
