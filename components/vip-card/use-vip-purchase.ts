import { computed, reactive, ref } from 'vue'
import type { FormInput, FormValidity } from '@/components/form/answers'
import { useOrdering } from '@/components/checkout/use-ordering'
import { $api } from '@/core/backend/api'
import { fetchData } from '@/core/backend/request'
import { $tips } from '@/core/base/dialogs'
import { $storage } from '@/core/base/storage'
import { Opening } from '@/core/records/business-hours'
import type { FormAnswer } from '@/core/records/order'
import type { ShopStatus } from '@/core/records/shop'
import { onLoad, usePage } from '@/core/screens/page'
import { closeBelow } from '@/core/screens/stack'
import { useUser } from '@/core/store/user'
import { useLoad } from '@/core/use/load'
import { useMemory } from '@/core/use/memory'

/** Buys one duration of the super member card: its form, the look at the shop's opening state, the order and its payment. */
export function useVipPurchase(id: number | string) {
  const page = usePage()
  const purchase = useLoad(async () => {
    const { list, ...sold } = await fetchData({ url: $api.vip_card.detail, data: { id } })
    return { ...sold, list: { ...list, form: list.form ?? {} } }
  })
  onLoad(purchase.run)

  const formAnswers = ref<FormAnswer[]>([])
  const answers = useMemory('vip', () => formAnswers.value)
  const missing = ref<string[]>([])
  /** Whether the fields that are still missing are marked. */
  const tells = ref(false)
  /** Counts the looks at the shop's opening state; each tap takes a new one, should the last have failed. */
  const openingChecks = ref(0)
  /** Whoever had not read it yet when the phone dropped the page would buy the card again. */
  const toldBefore = useMemory<true>('success')
  const hasBought = ref(toldBefore.found ?? false)

  const ordering = useOrdering({
    purchase: `vip_card ${id}`,
    url: $api.vip_card.submit,
    data: (token) => ({ id, price: purchase.data!.card.price?.toString(), order_form: formAnswers.value, token }),
    refused: purchase.run,
    isRepeatable: true,
    done() {
      hasBought.value = true
      toldBefore.keep(true)
      // Goods have other prices from now on, also on the pages below and on the home page that the phone keeps.
      $storage.removeStorageSync('INDEX_MALL')
      closeBelow()
      void useUser().refresh()
    },
  })
  onLoad(ordering.recall)

  function pay() {
    if (!purchase.data || ordering.isBusy) return
    if (page.element?.querySelector('.vip-answers [data-uploading]')) return $tips.showToast('还有图片没有上传完成')
    tells.value = missing.value.length > 0
    if (tells.value) return $tips.showToast(`请填写${missing.value[0]}`)
    openingChecks.value++
  }
  function noteOpening({ is_open }: ShopStatus) {
    if (is_open !== Opening.closed) void ordering.run()
  }

  return reactive({
    purchase,
    tells,
    openingChecks,
    hasBought,
    isBusy: computed(() => ordering.isBusy),
    /** What has become of an order that was sent, and the way to it. */
    waits: computed(() => (ordering.isBusy ? undefined : ordering.words)),
    toOrders: ordering.toOrders,
    stored: answers.found,
    pay,
    noteOpening,
    noteAnswers: ({ form_data }: FormInput) => void (formAnswers.value = form_data),
    handleOrderFormValidate: (validity: FormValidity) => void (missing.value = validity.missing),
  })
}
