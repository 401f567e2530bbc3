import { reactive, ref } from 'vue'
import { $api, type Changed, type Route } from '@/core/backend/api'
import { $request, fetchData } from '@/core/backend/request'
import { $tips, confirm, type ModalOptions } from '@/core/base/dialogs'
import type { Order } from '@/core/records/order'
import type { Page } from '@/core/screens/page'
import { useUser } from '@/core/store/user'
import { wasTold } from '@/core/use/action'
import { allGo, type OrderAction } from './order-words'
import { PAY_RESULT, payOrder } from './pay-order'

type Step = Route<{ id: number | string }, Changed<{ order: Order }>, 'post'>
/** Lists of an activity know their orders by the id alone. */
type Known = Pick<Order, 'id'> & Partial<Pick<Order, 'sign' | 'goods_num'>>

/**
 * The buttons of the order list. One order takes one step at a time, others stay free; `replace` gets the order as
 * the back end has it afterwards.
 */
export function useOrderActions(page: Page, replace: (order: Order) => void) {
  const busy = reactive(new Set<number>())
  /** The write-off code that is shown. */
  const code = ref<{ id: number; file_path: string; code: string } | null>(null)
  /** Whose code was asked for last: the clerk hands over what the code stands for. */
  let coded = 0

  let changes = 0

  async function take(url: Step, order: Known, question: string, done: string, buttons?: ModalOptions) {
    if (!(await confirm(question, buttons))) return
    // An answer that was lost may have changed it, too.
    const changed = await fetchData({ url, method: 'post', data: { id: order.id } }).finally(() => changes++)
    if (changed?.order) replace(changed.order)
    else await refresh(order.id)
    $tips.showToast({ title: done, icon: 'success' })
    void useUser().refresh()
  }

  async function pay({ id }: Known) {
    const paid = await payOrder(page, { id })
    if (!paid) return
    // The result page also shows what the payment has earned.
    page.replace(PAY_RESULT, paid)
    void useUser().refresh()
  }

  /** Shows an order as it is by now; the row stays as it was when that cannot be told. */
  async function refresh(id: number): Promise<void> {
    const before = changes
    const reply = await $request({ url: $api.order.detail, data: { id }, quiet: true }).catch(() => undefined)
    // An answer that a change has overtaken would bring the old state back.
    if (changes !== before) return refresh(id)
    if (reply?.code === 0) replace(reply.data.detail)
  }

  /** The goods may have been handed over while the code was shown. */
  function closeCode() {
    if (code.value) void refresh(code.value.id)
    code.value = null
  }

  const steps: Record<OrderAction, (order: Known) => unknown> = {
    pay,
    // "取消" could be read both ways here.
    cancel: (order) =>
      take($api.order.cancel, order, `${allGo(order)}确定要取消这个订单吗？`, '订单已取消', { cancelText: '保留订单', confirmText: '取消订单' }),
    confirm: (order) => take($api.order.confirm, order, '确认已经收到商品了吗？', '已确认收货'),
    invite: ({ sign }) => page.open(sign === 'community' ? '/plugins/community/order/order?is_user=1' : '/plugins/pt/order/order'),
    gifts: () => page.open('/plugins/gift/order/order'),
    async code({ id }) {
      // The one before won't show any more, so it can be tapped again.
      if (coded !== id) busy.delete(coded)
      coded = id
      const found = await fetchData({ url: $api.order.clerk_code, data: { id }, inPassing: true })
      if (coded !== id) return
      coded = 0
      code.value = { id, ...found }
    },
    review: ({ id }) => page.open('/pages/order/appraise/appraise', { id }),
  }

  async function act(action: OrderAction, order: Known) {
    if (busy.has(order.id)) return
    busy.add(order.id)
    try {
      await steps[action](order)
    } catch (reason) {
      if (!wasTold(reason)) throw reason
      // What was refused or given up may have moved on elsewhere.
      await refresh(order.id)
    } finally {
      busy.delete(order.id)
    }
  }

  return reactive({ act, refresh, busy, code, closeCode })
}
