import { computed, reactive, ref, watch } from 'vue'
import { useGiftPack } from '@/components/buying/gift-pack'
import { findOrder } from '@/components/buying/submitted'
import { checkoutForm } from '@/components/checkout/form'
import { $api } from '@/core/backend/api'
import { checkoutKinds } from '@/core/backend/api/checkouts'
import { $request } from '@/core/backend/request'
import type { CheckoutForm } from '@/core/records/checkout'
import type { GiftPackLine, GiftWish } from '@/core/records/gift'
import { SendBy } from '@/core/records/order'
import { onLoad } from '@/core/screens/page'
import { $user } from '@/core/store/sign-in'
import { useUser } from '@/core/store/user'
import { useLoad } from '@/core/use/load'

/** The pack as the checkout's back end reads it; lines without a piece are left out. */
export function packForm(lines: GiftPackLine[], gift?: GiftWish): CheckoutForm {
  const goods_list = lines.flatMap(({ id, attr, number }) => (number ? [{ id, attrs: [], num: number, cat_id: 0, goods_attr_id: attr.id }] : []))
  return { ...checkoutForm({ mch_list: [{ mch_id: 0, goods_list, gift }] }, checkoutKinds.gift), send_type: SendBy.automatic }
}

/** The goods in the pack, with what the back end asks for them. */
export function usePack() {
  const pack = useGiftPack()
  const user = useUser()
  const refusal = ref('')

  const price = useLoad(async () => {
    refusal.value = ''
    const lines = pack.gift_list.filter(({ number }) => number)
    if (!lines.length) return { total: '0.00', costs: {} }
    const data = { form_data: packForm(lines) }
    const reply = await $request({ url: checkoutKinds.gift.preview, method: 'post', data, quiet: true }).catch(() => undefined)
    if (reply?.code !== 0) {
      refusal.value = reply?.msg ?? '价格还没有更新，请点击重试'
      throw refusal.value
    }
    const { total_price, mch_list } = reply.data
    const costs = lines.map(({ attr }, at) => [attr.id, mch_list[0]!.goods_list![at]!.total_price])
    return { total: String(total_price), costs: Object.fromEntries(costs) as Record<number, string> }
  })
  // Guests learn the price when they sign in.
  watch([() => pack.gift_list, () => user.accessToken], () => user.accessToken && price.run(), { immediate: true })

  /** Reads the variants anew, since what was chosen yesterday may be scarce today. */
  async function refresh() {
    // Only who is signed in tells what lies in the pack. One that was ordered has taken its own pieces out of the stock.
    if ($user.isLogin()) await $user.getInfo().catch(() => {})
    if (await findOrder(pack.purchase)) return
    const ids = [...new Set(pack.lines.map(({ id }) => id))]
    const replies = await Promise.all(ids.map((id) => $request({ url: $api.goods.attr, data: { id }, quiet: true }).catch(() => undefined)))
    pack.renew(replies.flatMap((reply) => (reply?.code === 0 ? reply.data.attr : [])))
  }
  onLoad(refresh)

  return reactive({
    lines: computed(() => pack.gift_list),
    purchase: computed(() => pack.purchase),
    price,
    refusal,
    refresh,
    change: (at: number, typed: number | string) => pack.change(at, typed),
    clear: () => pack.set([], {}),
  })
}
