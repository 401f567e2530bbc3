import { nextTick, reactive, ref, watch } from 'vue'
import type { ReadPurchase } from '@/components/buying/hand-off'
import { $api } from '@/core/backend/api'
import { checkoutKinds, type CheckoutSign } from '@/core/backend/api/checkouts'
import { fetchData, $request } from '@/core/backend/request'
import { inform } from '@/core/base/dialogs'
import { readId } from '@/core/base/id'
import { today } from '@/core/forms/days'
import type { UserAddress } from '@/core/records/address'
import type { CheckoutPreview, CheckoutReceipt, CheckoutStore, ToldBefore } from '@/core/records/checkout'
import { SendBy, type OrderSendType } from '@/core/records/order'
import { keepFresh, onLoad, onShow, useAnswer, usePage } from '@/core/screens/page'
import { useOrderSubmit } from '@/core/store/order-submit'
import { useUser } from '@/core/store/user'
import { useLoad, type Load } from '@/core/use/load'
import { useMemory } from '@/core/use/memory'
import { chooseAgain, choicesOf, checkoutForm, orderObstacle, untieFromCart, type Choices } from './form'
import { checkoutLinesOf } from './goods-lines'
import { showLongToast, useOrdering } from './use-ordering'

type Ending = (receipt: CheckoutReceipt) => unknown

const byText = (one: unknown, other: unknown) => (JSON.stringify(one) < JSON.stringify(other) ? -1 : 1)

/** The same goods are the same purchase, also when they lie in the cart anew. Where nothing else names them, their place there does. */
const nameOf = ({ mch_list, ...more }: ReadPurchase) =>
  JSON.stringify({
    ...more,
    mch_list: mch_list
      .map((shop) => ({ ...shop, goods_list: shop.goods_list.map(({ cart_id, ...line }) => (line.id ? line : { ...line, cart_id })).sort(byText) }))
      .sort(byText),
  })

/** What was filled in, won, agreed upon or given leads to one order, and one that waits is that one. */
const onlyOnce = ['form_id', 'reward_log_id', 'advance_id', 'bargain_id', 'gift_user_order_id', 'code'] as const

/**
 * Puts an order together: each choice is priced by the back end, and the last tap places the order and has it paid.
 * `done` follows in place of the pay result, `unpaid` a payment that was given up.
 */
export function useCheckout(purchase: ReadPurchase, sign: CheckoutSign, done?: Ending, unpaid?: Ending) {
  const page = usePage()
  const orderSubmit = useOrderSubmit()
  const user = useUser()
  const kind = checkoutKinds[sign]

  const form = reactive(checkoutForm(purchase, kind, page.offered<ToldBefore>('told')))
  /** The address that was chosen for each way of delivery. */
  let addresses: Partial<Record<OrderSendType, number>> = {}
  /** What the buyer had chosen, until they have read that some of it no longer holds. */
  let unread: Choices | undefined
  const { found } = useMemory('checkout', () => ({ choices: unread ?? choicesOf(form), addresses }))
  if (found) {
    chooseAgain(form, found.choices)
    addresses = found.addresses
  }
  /** Whether the same was ordered before. */
  const isAnew = useMemory<true>('anew')
  if (isAnew.found) untieFromCart(form)
  if (kind.isHandedByNumber)
    watch(() => form.mobile, (mobile) => form.list.forEach((shop) => (shop.mobile = mobile)), { immediate: true, flush: 'sync' })
  // Another checkout may have been open above this one, and have left its form in the store.
  onShow(() => (orderSubmit.formData = form))
  orderSubmit.formData = form

  /** Why this cannot be bought, at least not as it is now. */
  const refusal = ref('')
  /** The day for which the preview holds. */
  let pricedOn = ''
  const preview: Load<CheckoutPreview> = useLoad(async () => {
    refusal.value = ''
    // The network-error dialog would load the page anew, and what was filled in would be gone.
    const quiet = Boolean(preview.data)
    const { code, msg, data } = await $request({ url: kind.preview, method: 'post', data: { form_data: form }, quiet })
    if (code === 0) {
      pricedOn = today()
      return data
    }
    refusal.value = msg
    // What was filled in leads to one order only.
    if (!preview.data && purchase.mch_list.some(({ form_id }) => form_id)) ordering.treatAsArrived()
    throw msg
  })
  async function tell(before: Choices, news: string[]) {
    unread ??= before
    for (const one of news) await inform(one)
    unread = undefined
  }
  /** The form keeps what the back end has made of the choices; those that it does not speak of stand. */
  watch(() => preview.data, (data, earlier) => {
    if (!data) return
    const before = choicesOf(form)
    const news: string[] = []
    if (!earlier) {
      form.name ||= data.contact?.name ?? ''
      form.mobile ||= data.contact?.mobile ?? ''
    }
    // Some back ends say it of the goods alone.
    data.address_disabled ||= data.mch_list.flatMap(checkoutLinesOf).some((line) => line.address_disabled)
    const way = data.send_list?.find(({ send_type }) => send_type === data.send_type)
    if ((earlier ?? found) && way && way.send_type !== form.send_type) news.push(`原来选的配送方式现在不能用，已换成${way.name}。请核对。`)
    form.send_type = data.send_type ?? form.send_type
    // The chosen address may have been deleted since, and the next best one be somebody else's.
    if (form.address_id && data.address && data.address.id !== form.address_id)
      news.push(`原来选的收货地址已经不在了，现在寄给${data.address.name}，${data.address.address}。请核对。`)
    form.address_id = data.address?.id ?? 0
    for (const [at, shop] of data.mch_list.entries()) {
      const entry = form.list[at]!
      if (!shop.store?.id) shop.store = shop.store_list.find(({ id }) => id === entry.store_id) ?? shop.store_list[0]
      if (form.send_type === SendBy.pickup && entry.store_id && shop.store && shop.store.id !== entry.store_id)
        news.push(`原来选的门店现在不能自提，已换成${shop.store.name}。请核对。`)
      entry.store_id = shop.store?.id ?? 0
      if (shop.user_coupon_id !== undefined) entry.user_coupon_id = shop.user_coupon_id ?? 0
      if (shop.coupon_msg) showLongToast(shop.coupon_msg)
    }
    if (news.length) void tell(before, news)
    // Goods that can't go by express begin with a way that they can go.
    const ways = (data.send_list ?? []).map(({ send_type }) => send_type)
    if (data.send_type === undefined && ways.length && !ways.includes(form.send_type)) delivery.setMethod(ways[0]!)
  })

  /** Where the goods lay in the cart, if they come from there. */
  const places = () => form.list.flatMap(({ goods_list }) => goods_list.flatMap(({ cart_id }) => (cart_id ? readId(cart_id) : [])))
  /** Neighbours have carts of their own, whose lines may go by the same numbers. */
  async function isInCart() {
    const { activity_id, middleman_id } = form.list[0]!
    const lines =
      sign === 'community'
        ? (await fetchData({ url: $api.community.cart, data: { activity_id: activity_id!, middleman_id }, quiet: true })).list
        : (await fetchData({ url: $api.cart.list, quiet: true })).list.flatMap((shop) => shop.list)
    const held = lines.map(({ id }) => readId(id))
    return places().some((id) => held.includes(id))
  }
  /** Whether an earlier order of the same may have taken the goods out of the cart. */
  let isReopened = false
  async function price() {
    await preview.run()
    // Where they still lie there, the mall is only too busy.
    if (!isReopened || !refusal.value || !places().length || (await isInCart().catch(() => true))) return
    untieFromCart(form)
    isAnew.keep(true)
    await preview.run()
  }
  const ordering = useOrdering({
    purchase: nameOf(purchase),
    bought: { plugin: purchase.plugin, formId: purchase.mch_list.find(({ form_id }) => form_id)?.form_id?.toString() },
    url: kind.submit,
    data(token) {
      const { total_price, custom_currency } = preview.data!
      return { form_data: form, token, total_price: String(total_price), custom_currency }
    },
    refused: preview.run,
    async reopened() {
      if (!preview.data) return true
      const now = () => JSON.stringify([choicesOf(form), preview.data!.total_price, preview.data!.custom_currency])
      const before = now()
      isReopened = true
      await price()
      // The form follows the preview a moment later.
      await nextTick()
      return now() === before
    },
    orders: kind.orders,
    other: purchase.mch_list.some((shop) => onlyOnce.some((key) => shop[key])) ? undefined : '同样的商品还有一笔订单等待付款',
    done,
    unpaid,
  })
  async function start() {
    if ((await ordering.recall()) && ordering.progress === 'open') await preview.run()
  }
  onLoad(start)
  watch(() => user.accessToken, (token) => token && start())
  // Whoever has gone to look for a lost order may come back and buy, and needs the prices then.
  watch(() => ordering.progress, (progress) => progress === 'open' && !preview.data && preview.run())

  // By the next day, a first delivery may have moved on by a week.
  keepFresh(() => (preview.data && pricedOn !== today() && ordering.progress === 'open' && !ordering.isBusy ? preview.run() : undefined))

  const chooseAddress = useAnswer<UserAddress>('/pages/order-submit/address-pick', (address) => {
    // Addresses may have changed there even when none was chosen.
    if (address) form.address_id = address.id
    return preview.run()
  })
  const delivery = {
    setMethod(type: OrderSendType) {
      // Whoever comes back to a way of delivery finds the address that was chosen for it.
      addresses[form.send_type] = form.address_id
      form.send_type = type
      form.address_id = addresses[type] ?? 0
      void preview.run()
    },
    express: () => chooseAddress({ type: 0 }),
    city: () => chooseAddress({ type: 1 }),
    async delivery(index: number) {
      const { store_list, store } = preview.data!.mch_list[index]!
      if (store_list.length < 2) return
      const store_index = store_list.findIndex(({ id }) => id === store?.id)
      const chosen = await page.openForResult<CheckoutStore>('/pages/order-submit/store-pick', {}, { store_list, store_index })
      if (!chosen) return
      form.list[index]!.store_id = chosen.id
      await preview.run()
    },
  }

  /** Whether the fields that are still missing are marked. */
  const tells = ref(false)
  async function showAt(mark: string, text: string) {
    showLongToast(text)
    await nextTick()
    page.element?.querySelector(mark)?.scrollIntoView({ block: 'center', behavior: 'smooth' })
  }

  async function submit() {
    if (ordering.progress !== 'open') return ordering.run()
    if (!preview.data || preview.isLoading || ordering.isBusy) return
    // The price on the screen belongs to an earlier state of the form, or to yesterday.
    const isOld = pricedOn !== today()
    if (isOld) showLongToast('已过零点，价格和日期可能有变化，请核对后再提交')
    if (isOld || preview.hasFailed) return price()
    if (page.element?.querySelector('[data-uploading]')) return showAt('[data-uploading]', '还有图片没有上传完成')
    const open = orderObstacle(preview.data, form, kind)
    tells.value = Boolean(open)
    await (open ? showAt('[data-missing]', open) : ordering.run())
  }

  return reactive({ form, preview, refusal, ordering, tells, delivery, submit })
}
