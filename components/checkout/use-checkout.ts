import { nextTick, reactive, ref, watch } from 'vue'
import type { CheckoutKind } from '@/core/backend/api/checkouts'
import { $request } from '@/core/backend/request'
import { $tips } from '@/core/device/dialogs'
import { $payment } from '@/core/paying/payment'
import type { CheckoutPreview, CheckoutReceipt } from '@/core/records/checkout'
import { onShow, usePage } from '@/core/screens/page'
import { useOrderSubmit } from '@/core/store/order-submit'
import { $user } from '@/core/store/sign-in'
import { useUser } from '@/core/store/user'
import { useAction } from '@/core/use/action'
import { useLoad, type Load } from '@/core/use/load'
import { refreshCartCount } from './cart'
import { formOf, missing } from './form'
import type { ReadPurchase } from './hand-off'
import { submitToken } from './submitted'

const toast = (title: string) => $tips.showToast({ title, duration: 2500 })

/** Puts an order together: each choice is priced by the back end, and the last tap places the order and pays it. */
export function useCheckout(purchase: ReadPurchase, kind: CheckoutKind) {
  const page = usePage()
  const orderSubmit = useOrderSubmit()
  const user = useUser()

  const form = reactive(formOf(purchase, kind))
  // Another checkout may have been open above this one.
  onShow(() => (orderSubmit.formData = form))
  orderSubmit.formData = form

  /** Why this cannot be bought, at least not as it is now. */
  const refusal = ref('')
  const preview: Load<CheckoutPreview> = useLoad(async () => {
    refusal.value = ''
    // The network-error dialog would load the page anew, and what was filled in would be gone.
    const quiet = Boolean(preview.data)
    const { code, msg, data } = await $request({ url: kind.preview, method: 'post', data: { form_data: form }, quiet })
    if (code === 0) return data
    refusal.value = msg
    throw msg
  })
  /** The form keeps what the back end has made of the choices. */
  watch(() => preview.data, (data, earlier) => {
    if (!data) return
    if (!earlier) Object.assign(form, data.contact)
    form.send_type = data.send_type
    form.address_id = data.address?.id ?? 0
    for (const [at, { user_coupon_id, store, coupon_msg }] of data.mch_list.entries()) {
      Object.assign(form.list[at]!, { user_coupon_id, store_id: store?.id ?? 0 })
      if (coupon_msg) toast(coupon_msg)
    }
  })
  watch(() => user.accessToken, (token) => token && preview.run())

  const { token, progress: start, sending, settled } = submitToken(JSON.stringify(purchase))
  const progress = ref(start)
  /** Shows what is missing where it is missing. */
  const tells = ref(false)

  async function place(): Promise<CheckoutReceipt | undefined> {
    sending()
    try {
      const data = { form_data: form, token, total_price: String(preview.data!.total_price) }
      const reply = await $request({ url: kind.submit, method: 'post', data, quiet: true })
      settled()
      if (reply.code === 0) return reply.data
      toast(reply.msg)
      await preview.run()
    } catch (reason) {
      if (reason instanceof Error) throw reason
      // Who is no longer signed in has ordered nothing; everything else leaves it open.
      if (!$user.isLogin()) return void settled()
      progress.value = 'lost'
      toast('网络不稳定，订单可能已经提交，请先到订单里确认')
    }
  }

  function toOrders() {
    const wasPlaced = progress.value === 'placed'
    settled()
    if (wasPlaced) return page.replace('/pages/order/index/index', { status: 1 })
    progress.value = 'open'
    return page.open('/pages/order/index/index', { status: 1 })
  }

  async function showMissing(text: string) {
    tells.value = true
    toast(text)
    await nextTick()
    page.element?.querySelector('[data-missing]')?.scrollIntoView({ block: 'center', behavior: 'smooth' })
  }

  const submit = useAction(async () => {
    if (progress.value !== 'open') return void toOrders()
    if (!preview.data || preview.isLoading) return
    // What stands on the screen is not what the form says by now.
    if (preview.hasFailed) return preview.run()
    const open = missing(preview.data, form)
    if (open) return showMissing(open)
    const receipt = await place()
    if (!receipt) return
    progress.value = 'placed'
    void refreshCartCount().catch(() => {})
    // Whoever goes back now finds the cart empty.
    const tellWhere = () => toast('订单已保留，可以在“我的订单”里继续付款')
    if (!page.isTop.value) return tellWhere()
    await $payment.pay(receipt.pay_id).catch((reason: unknown) => {
      tellWhere()
      throw reason
    })
    page.replace('/pages/order-submit/pay-result', { payment_order_union_id: receipt.payment_order_union_id })
  })

  return { form, preview, refusal, progress, tells, submit }
}
