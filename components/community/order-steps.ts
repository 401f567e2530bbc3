import { PAY_RESULT, payOrder } from '@/components/orders/pay-order'
import { $api } from '@/core/backend/api'
import { fetchData } from '@/core/backend/request'
import { $tips, confirm } from '@/core/base/dialogs'
import type { CommunityOrder } from '@/core/records/community'
import { usePage } from '@/core/screens/page'
import { useAction } from '@/core/use/action'
import { useChange } from '@/core/use/late-changes'

/** What can be done with an order now: only its buyer pays it, while buyer and captain can both confirm that it was handed over. */
export const canPay = ({ is_pay, cancel_status }: CommunityOrder, isBuyer: boolean | undefined) => Boolean(isBuyer && !is_pay && !cancel_status)
export const canHandOver = ({ is_send, is_confirm, cancel_status, num }: CommunityOrder) =>
  Boolean(is_send && !is_confirm && !cancel_status && num !== 0)

/** The buttons of an order. `moved` follows once it has moved on, here or elsewhere. */
export function useOrderSteps(order: () => CommunityOrder, moved: () => unknown) {
  const page = usePage()

  const pay = useAction(async () => {
    try {
      const paid = await payOrder(page, { id: order().id, sign: 'community' })
      if (paid) page.replace(PAY_RESULT, { ...paid, order_page_url: '/plugins/community/order/order' })
    } catch (reason) {
      // What was refused may have been paid or closed elsewhere.
      void moved()
      throw reason
    }
  })

  /** The order as it stood when it was handed out. Where it still shows, its news are late or lost, and a tap asks for them. */
  let handedOut: CommunityOrder | undefined
  const tellHandedOut = () => $tips.showToast({ title: '已提货', icon: 'success' })
  const handOver = useChange(async () => {
    if (handedOut === order()) {
      // A refresh that fails may tell nothing.
      tellHandedOut()
      return void moved()
    }
    if (!(await confirm('是否确认提货', { confirmText: '确认' }))) return
    try {
      await fetchData({ url: $api.community.order_confirm, method: 'post', data: { id: order().id } })
      handedOut = order()
      tellHandedOut()
    } finally {
      void moved()
    }
  })

  return { pay, handOver }
}
