import { computed, reactive, ref } from 'vue'
import { PAY_RESULT } from '@/components/orders/pay-order'
import { $api, type Route } from '@/core/backend/api'
import { $request } from '@/core/backend/request'
import { $tips } from '@/core/device/dialogs'
import { $payment, CANCELLED, readReceipt } from '@/core/paying/payment'
import type { CheckoutReceipt } from '@/core/records/checkout'
import { prepareScreen } from '@/core/screens/files'
import { onShow, onWake, usePage } from '@/core/screens/page'
import { $user, wasTurnedAway } from '@/core/store/sign-in'
import { useAction } from '@/core/use/action'
import { useMemory } from '@/core/use/memory'
import { refreshCartCount } from './cart'
import { submittedOf } from './submitted'

/**
 * How far an order has got. "lost": it was sent and no answer came, so it may exist. "placed": it exists and was not
 * paid yet.
 */
export type Progress = 'open' | 'lost' | 'placed'

/** What an order that was sent before says of itself, and the way to it. */
export const progressWords = {
  lost: { note: '订单可能已经提交', way: '查看订单是否已提交' },
  placed: { note: '订单已提交，等待付款', way: '查看待付款订单' },
}

interface Plan<Sent> {
  /** Names what is bought, at the latest by a tap: the same purchase of the same person is not submitted twice. */
  purchase: string | (() => string)
  url: Route<Sent, Partial<CheckoutReceipt>, 'post'>
  /** What is sent; with the same token the back end places an order once. */
  data: (token: string) => NoInfer<Sent>
  /** The order was refused or cancelled, and the shopper was told. */
  refused?: () => unknown
  /** An order that was placed is done with; the same can be ordered anew. */
  reopened?: () => void
  /** The page that lists such orders, when it is not the mall's own order list. */
  orders?: string
  /** Asking again finds the same order: another tap has it paid, and nobody need look for it elsewhere. */
  isRepeatable?: boolean
  /** Asks whether somebody who has just paid for the same means another one. */
  again?: string
  /** What follows a paid order, in place of the pay result. */
  done?: (receipt: CheckoutReceipt) => unknown
  /** What follows when it certainly was not paid, in place of keeping it for later. */
  unpaid?: (receipt: CheckoutReceipt) => unknown
}

const toast = (title: string) => $tips.showToast({ title, duration: 2500 })

/**
 * Places an order and has it paid, whatever the line does meanwhile: one that may exist already is looked for first.
 * A receipt without a payment is done at once.
 */
export function useOrdering<Sent>(plan: Plan<Sent>) {
  const { purchase, url, data, refused, reopened, orders, isRepeatable, again = '您最近买过同样的一份，已经付款。要再买一份吗？', done, unpaid } = plan
  const page = usePage()
  const nameNow = typeof purchase === 'function' ? purchase : undefined
  let submitted = submittedOf(typeof purchase === 'function' ? '' : purchase)
  const ordersPage = orders ?? '/pages/order/index/index'
  const progress = ref<Progress>('open')
  /** The order that was placed last. */
  let placed: CheckoutReceipt | undefined
  /**
   * The order that this page is about: its token, what it was made of, and how it is paid. The phone may load the page anew
   * meanwhile, and an order list in another tab have forgotten the order.
   */
  const memory = useMemory<{ token: string; sent?: string; receipt?: CheckoutReceipt }>(`order ${nameNow ? '' : purchase}`)
  let own = memory.found
  function adopt(more?: Partial<NonNullable<typeof own>>) {
    const token = submitted.token()
    own = { ...(own?.token === token && own), ...more, token }
    memory.keep(own)
  }
  function disown() {
    own = undefined
    memory.keep(own)
  }
  const textNow = () => JSON.stringify(data(''))

  function close() {
    submitted.close()
    disown()
    progress.value = 'open'
  }
  /** Makes the page ready for another order. */
  function reopen() {
    close()
    reopened?.()
  }
  function finish(receipt: CheckoutReceipt) {
    if (done) {
      close()
      return done(receipt)
    }
    submitted.forget()
    const { payment_order_union_id } = receipt
    // Where nothing names a payment, the order itself tells how it stands.
    if (payment_order_union_id) page.replace(PAY_RESULT, { payment_order_union_id, order_page_url: orders })
    else page.replace(ordersPage)
  }

  /** How an order stands by now; nothing where nobody could be asked. */
  async function stateOf({ pay_id }: CheckoutReceipt): Promise<'paid' | 'cancelled' | 'placed' | undefined> {
    const reply = await $request({ url: $api.payment.status, data: { id: pay_id }, quiet: true }).catch(() => undefined)
    if (!reply) return undefined
    if (reply.code !== 0) return 'placed'
    return reply.data.is_pay ? 'paid' : reply.data.is_cancelled ? 'cancelled' : 'placed'
  }

  /** Learns what has become of an order that was placed; a cancelled one leaves the way open for another. */
  async function follow(receipt: CheckoutReceipt): Promise<Progress | 'paid'> {
    placed = receipt
    const state = (await stateOf(receipt)) ?? 'placed'
    if (state === 'paid') finish(receipt)
    if (state !== 'cancelled') return state
    toast(CANCELLED)
    reopen()
    return 'open'
  }

  /** Asks whether somebody who has paid for the same means another one. Whoever doesn't sees what became of that. */
  async function meansAnother(receipt: CheckoutReceipt): Promise<boolean> {
    const answer = page.isTop.value ? await $tips.showModal({ title: '提示', content: again }) : undefined
    if (answer?.confirm) reopen()
    else if (answer?.cancel) finish(receipt)
    else {
      // Nobody has answered, so the next tap asks anew. What is bought then is never the earlier one.
      submitted.remember(receipt)
      submitted.renew()
      disown()
      progress.value = 'open'
    }
    return answer?.confirm ?? false
  }

  /**
   * Finds out what has become of the same purchase. One that was paid for on an earlier page may not be what somebody means
   * now, who is asked when they buy. Answers whether there is nothing to buy for now.
   */
  async function recall(isBuying = false): Promise<boolean> {
    if (nameNow) submitted = submittedOf(nameNow())
    const remembered = !nameNow && own?.receipt && own === memory.found ? own : undefined
    const earlier = (await submitted.recall()) ?? remembered
    const state = earlier?.receipt && earlier.token !== own?.token ? await stateOf(earlier.receipt) : 'placed'
    if (state !== 'placed' && state !== 'cancelled') {
      if (!isBuying) return false
      if (!state) {
        toast('网络不通，请重试')
        return true
      }
      submitted.resume(earlier!)
      return !(await meansAnother(earlier!.receipt!))
    }
    if (earlier) {
      submitted.resume(earlier)
      adopt()
    }
    const found = earlier?.receipt ? await follow(earlier.receipt) : earlier ? 'lost' : 'open'
    if (found !== 'paid') progress.value = found
    return found === 'paid'
  }

  /** Somebody comes back who may have paid elsewhere meanwhile. An open pay sheet looks by itself. */
  const look = useAction(async () => {
    if (progress.value === 'placed' && !action.isBusy) await follow(placed!)
  })
  onShow(look.run)
  onWake(look.run)

  /** Nothing was ordered now. What was sent before is still there. */
  function takeBack() {
    if (progress.value === 'open') close()
    else submitted.remember(progress.value === 'placed' ? placed : undefined, true)
  }

  async function place(): Promise<CheckoutReceipt | undefined> {
    submitted.remember()
    adopt()
    const sent = textNow()
    try {
      const reply = await $request({ url, method: 'post', data: data(submitted.token()), quiet: true })
      if (reply.code === 0) {
        adopt({ sent })
        return readReceipt(reply.data)
      }
      takeBack()
      toast(reply.msg)
      await refused?.()
    } catch (reason) {
      if (reason instanceof Error) throw reason
      // Whoever is not signed in, or was turned away, has ordered nothing; after any other failure the order may exist.
      if (!$user.isLogin() || (await wasTurnedAway(reason))) return void takeBack()
      progress.value = 'lost'
      submitted.remember(undefined, true)
      toast(isRepeatable ? '网络不稳定，请再试一次，不会重复下单' : '网络不稳定，订单可能已经提交，请先到订单里确认')
    }
  }

  /** The list forgets the order once it has shown it. */
  function toOrders() {
    if (progress.value === 'placed') return page.replace(ordersPage, { status: 1 })
    progress.value = 'open'
    // The order may be paid by now, or have cost nothing, so the list opens with orders in every state.
    return page.open(ordersPage)
  }

  const action = useAction(async () => {
    const wasOpen = progress.value === 'open'
    if ((nameNow || wasOpen) && (await recall(true))) return
    // The button now leads to the order that was found.
    if (wasOpen && progress.value === 'lost' && !isRepeatable) return toast(progressWords.lost.note)
    // The mall may have heard of the payment only now.
    if (progress.value === 'placed' && !isRepeatable && (await follow(placed!)) !== 'placed') return
    if (progress.value !== 'open' && !isRepeatable) return void toOrders()
    if (!done) void prepareScreen(PAY_RESULT)
    // What waits as it was ordered is paid; a back end that knows no tokens would make another.
    const waits = progress.value === 'placed' && own?.sent === textNow()
    const isKnown = !waits && own?.token === submitted.token()
    let receipt = waits ? placed : await place()
    // What was sent before may have been paid elsewhere since, and something else be meant now.
    if (isKnown && receipt?.pay_id && (await stateOf(receipt)) === 'paid') receipt = (await meansAnother(receipt)) ? await place() : undefined
    if (!receipt) return
    void refreshCartCount().catch(() => {})
    if (receipt.pay_id) {
      submitted.remember(receipt)
      // By now the phone knows better who is buying.
      adopt({ receipt })
      placed = receipt
      progress.value = 'placed'
      // The goods have left the cart, so whoever goes back is told where they are.
      const tellWhere = () => toast('订单已保留，可以在“我的订单”里继续付款')
      if (!page.isTop.value) return tellWhere()
      await $payment.pay(receipt.pay_id).catch(async (reason: unknown) => {
        if (unpaid) {
          // When the line is cut here, the order still stands, and the button leads to it.
          await unpaid(receipt)
          close()
        } else {
          // The order's time may have been up, or another phone may have paid it.
          const found = await follow(receipt)
          if (found === 'placed') tellWhere()
          if (found === 'open') await refused?.()
        }
        throw reason
      })
    }
    finish(receipt)
  })

  return reactive({ progress, recall: () => recall(), toOrders, run: action.run, isBusy: computed(() => action.isBusy) })
}
