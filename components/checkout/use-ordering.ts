import { computed, reactive, ref } from 'vue'
import { refreshCartCount } from '@/components/buying/cart'
import { noteOrder, stateOfPayment, type Bought } from '@/components/buying/submitted'
import { PAY_RESULT } from '@/components/orders/pay-order'
import type { Route } from '@/core/backend/api'
import { $request, isTooBusy } from '@/core/backend/request'
import { $tips, dialogs, type ModalOptions } from '@/core/base/dialogs'
import { pause } from '@/core/base/pause'
import { $payment, CANCELLED, readReceipt } from '@/core/paying/payment'
import type { CheckoutReceipt } from '@/core/records/checkout'
import { prepareScreen } from '@/core/screens/files'
import { onShow, onWake, usePage } from '@/core/screens/page'
import { pagesSettled } from '@/core/screens/stack'
import { wasTurnedAway } from '@/core/store/sign-in'
import { useAction } from '@/core/use/action'
import { whenSeen } from '@/core/use/memory'
import { useKeptOrder } from './kept-order'
import { newsOf, nextStep, progressOf, type Known, type OwnOrder, type Progress } from './order-steps'

/** What an order that was sent before says of itself, and the way to it. */
const progressWords = {
  lost: { note: '订单可能已经提交', way: '查看订单是否已提交' },
  placed: { note: '订单已提交，等待付款', way: '查看待付款订单' },
}
export type ProgressWords = (typeof progressWords)['lost']

interface Plan<Sent> {
  /** Names what is bought, at the latest by a tap: the same purchase of the same person is not submitted twice. */
  purchase: string | (() => string)
  /** What else is to be known of it, where it isn't just goods. */
  bought?: Bought
  url: Route<Sent, Partial<CheckoutReceipt>, 'post'>
  /** What is sent; with the same token the back end places an order once. */
  data: (token: string) => NoInfer<Sent>
  /** The order was refused or cancelled, and the shopper was told. */
  refused?: () => unknown
  /**
   * An order that was placed is done with; the same can be ordered anew. Answers false where that is not what stood there
   * before, and has to be looked at first.
   */
  reopened?: () => unknown
  /** The page that lists such orders, when it is not the mall's own order list. */
  orders?: string
  /** Asking again finds the same order: another tap has it paid, and nobody need look for it elsewhere. */
  isRepeatable?: boolean
  /** Tells of another page's order that waits to be paid, where what stands on this one was not ordered yet. */
  other?: string
  /** Asks whether somebody who has just paid for the same means another one. */
  again?: string
  /** What follows a paid order, in place of the pay result. */
  done?: (receipt: CheckoutReceipt) => unknown
  /** `done` leads to a page that tells of the order, and forgets it once somebody has seen that. */
  isToldNext?: boolean
  /** What follows when it certainly was not paid, in place of keeping it for later. */
  unpaid?: (receipt: CheckoutReceipt) => unknown
}

export const showLongToast = (title: string) => $tips.showToast({ title, duration: 2500 })

/** For so long the button rests where too many order at once: thousands of impatient fingers would only make it worse. */
const BREATH = 1500

/**
 * Places an order and has it paid, whatever the line does meanwhile: one that may exist already is looked for first.
 * A receipt without a payment is done at once.
 *
 * The page goes on with its own order, also when the phone loads it anew meanwhile; what was bought on another page is found as
 * well. Call `recall` when the page has loaded, or it tells nothing before the first tap. What a tap does stands in
 * `order-steps.ts`, with all cases beside it.
 */
export function useOrdering<Sent>(plan: Plan<Sent>) {
  const { purchase, url, data, refused, reopened, isRepeatable, again = '您最近买过同样的一份，已经付款。要再买一份吗？', done, unpaid } = plan
  const page = usePage()
  const ordersPage = plan.orders ?? '/pages/order/index/index'
  const isNamedByTap = typeof purchase === 'function'
  const textNow = () => JSON.stringify(data(''))

  const kept = useKeptOrder({ name: isNamedByTap ? purchase : () => purchase, isNamedByTap, bought: plan.bought, isSeparate: Boolean(plan.other) })
  const progress = computed(() => progressOf(kept.order.value))
  /** What is to be said of an order that was sent before. */
  const words = computed<ProgressWords | undefined>(() => {
    if (progress.value === 'open') return undefined
    const words = progressWords[progress.value]
    return progress.value === 'placed' && kept.order.value!.isOther && plan.other ? { ...words, note: plan.other } : words
  })

  /** What the last refusal said. */
  let refusal: string | undefined
  const rests = ref(false)
  async function rest() {
    rests.value = true
    await pause(BREATH)
    rests.value = false
  }

  /** Makes the page ready for another order. Answers whether the same tap may place it. */
  async function reopen(): Promise<boolean> {
    kept.close()
    return (await reopened?.()) !== false
  }

  /** Tells of a paid order. Where nobody looks, the order stays known: whoever buys the same is asked about it. */
  async function finish({ receipt }: OwnOrder) {
    await whenSeen()
    if (!page.isTop.value) return
    if (done) {
      await done(receipt!)
      // Until the address names the page that it leads to, a phone that drops it comes back here.
      await pagesSettled()
      return plan.isToldNext ? kept.hold() : kept.close()
    }
    const { payment_order_union_id } = receipt!
    // Where nothing names a payment, the order itself tells how it stands.
    if (payment_order_union_id) page.replace(PAY_RESULT, { payment_order_union_id, order_page_url: plan.orders })
    else page.replace(ordersPage)
  }

  /** Tells that an order is gone, and makes the page ready for another one, as `reopen` does. */
  function tellCancelled(order: OwnOrder): Promise<boolean> {
    kept.hold(order)
    showLongToast(CANCELLED)
    return reopen()
  }

  /** The list forgets the order once it has shown it. One that was lost may be paid by then, so all states are shown. */
  const toOrders = () => (progress.value === 'placed' ? page.replace(ordersPage, { status: 1 }) : page.open(ordersPage))

  const ask = async (question: ModalOptions) => (page.isTop.value ? await $tips.showModal({ title: '提示', ...question }) : undefined)

  /** Asks whether somebody who has paid for the same means another one. Whoever doesn't sees what became of that. */
  async function meansAnother(order: OwnOrder): Promise<boolean> {
    const answer = await ask({ content: again })
    // Where the phone's "back" has closed the question, nobody has answered. The next tap finds the order and asks anew.
    kept.hold(answer?.confirm || answer?.cancel || order.isPaid ? order : undefined)
    if (answer?.cancel) await finish(order)
    if (!answer?.confirm) return false
    const isSame = await reopen()
    if (!isSame && !dialogs.modals.length) showLongToast('订单有变化，请核对后再提交')
    return isSame
  }

  /** Asks whether somebody wants a new order although nobody knows whether the last one exists. */
  async function insists(): Promise<boolean> {
    const answer = await ask({ content: '刚才那笔可能已经提交成功。要再提交一笔新的吗？', cancelText: '查看订单' })
    if (answer?.cancel) toOrders()
    if (answer?.confirm) kept.forgetTried()
    return Boolean(answer?.confirm)
  }

  /** Tells what has become of this purchase so far. Answers whether there is still something to buy. */
  async function recall(): Promise<boolean> {
    const known = await kept.learn(false)
    const news = newsOf(known)
    if (news === 'tellPaid') await finish(known.order!)
    return news === 'tellCancelled' ? tellCancelled(known.order!) : news !== 'tellPaid'
  }

  /** Somebody comes back who may have paid elsewhere meanwhile, or looked for the order. An open pay sheet looks by itself. */
  const look = useAction(async () => {
    if (progress.value !== 'open' && !action.isBusy) await recall()
  })
  onShow(look.run)
  onWake(look.run)

  /** Sends the order; what was sent before, with the same token. */
  async function place(): Promise<OwnOrder | undefined> {
    const wasSeen = kept.order.value?.isSeen
    const text = textNow()
    const { sent, fail } = kept.begin()
    try {
      const reply = await $request({ url, method: 'post', data: data(sent.token), quiet: true })
      if (reply.code === 0) {
        Object.assign(sent, { sent: text, receipt: readReceipt(reply.data) })
        noteOrder(sent)
        return sent
      }
      fail('refused')
      showLongToast(reply.msg)
      await (wasSeen ? reopened : refused)?.()
      // A mall that too many ask may also say so in its own words, the same to each tap.
      if (reply.msg === refusal) await rest()
      refusal = reply.msg
    } catch (reason) {
      if (reason instanceof Error) throw reason
      // Whoever is not signed in, or was turned away, has ordered nothing; after any other failure the order may exist.
      if (await wasTurnedAway(reason)) fail('refused')
      else if (isTooBusy(reason)) {
        fail('busy')
        showLongToast('现在下单的人太多，没有成功，请再试一次')
        await rest()
      } else {
        fail('lost')
        showLongToast(isRepeatable ? '网络不稳定，请再试一次，不会重复下单' : '网络不稳定，订单可能已经提交，请先到订单里确认')
      }
    }
  }

  /** The goods have left the cart, so whoever goes back is told where they are. */
  const tellWhere = () => showLongToast('订单已保留，可以在“我的订单”里继续付款')

  /** Tells what became of a payment that was given up. The order's time may have been up, or another phone may have paid it. */
  async function tellOutcome(order: OwnOrder) {
    const state = await stateOfPayment(order.receipt!)
    if (unpaid && state && state !== 'paid') {
      // When the line is cut here, the order still stands, and the button leads to it.
      await unpaid(order.receipt!)
      return kept.close()
    }
    if (state === 'paid') await finish(order)
    else if (state === 'cancelled') {
      if (await tellCancelled(order)) await refused?.()
    } else if (!unpaid) tellWhere()
  }

  async function pay(order: OwnOrder) {
    void refreshCartCount().catch(() => {})
    kept.hold(order)
    const { pay_id } = order.receipt!
    if (pay_id && !page.isTop.value) return tellWhere()
    try {
      if (pay_id) await $payment.pay(pay_id)
    } catch (reason) {
      await tellOutcome(order)
      throw reason
    }
    await finish(order)
  }

  /** Sends what is to be bought, and has it paid. */
  async function buy() {
    if (!done) void prepareScreen(PAY_RESULT)
    const before = kept.before()
    let order = await place()
    // What was sent before may have been paid elsewhere since, and something else be meant now.
    if (before && order?.receipt!.pay_id && (await stateOfPayment(order.receipt!)) === 'paid')
      order = (await meansAnother(order)) ? await place() : undefined
    if (order) await pay(order)
  }

  /** Does what a tap does by all that is known; `shown` is what the button had said. Once an order is done with, nothing is known. */
  async function goOn(known: Known, shown: Progress): Promise<unknown> {
    const order = known.order!
    const isSame = () => isNamedByTap || order.sent === textNow()
    switch (nextStep(known, { shown, isRepeatable, isSame, refusals: kept.refusals() })) {
      case 'tellPaid': return finish(order)
      case 'tellCancelled': return (await tellCancelled(order)) && goOn({}, shown)
      case 'askForAnother': return (await meansAnother(order)) && goOn({}, shown)
      case 'askInDoubt': return (await insists()) && goOn(known, shown)
      case 'tellOffline': return showLongToast('网络不通，请重试')
      case 'tellChange': return words.value && showLongToast(words.value.note)
      case 'toOrders': return toOrders()
      case 'pay': return pay(order)
      case 'send': return buy()
    }
  }
  const action = useAction(async () => {
    const shown = progress.value
    await goOn(await kept.learn(true), shown)
  })

  return reactive({
    progress,
    words,
    recall,
    treatAsArrived: kept.treatAsArrived,
    toOrders,
    run: action.run,
    /** The button takes no tap. */
    isBusy: computed(() => action.isBusy),
    /** Nothing may be changed, for an order is under way. */
    isOrdering: computed(() => action.isBusy && !rests.value),
  })
}
