import { computed, reactive, ref, shallowRef } from 'vue'
import { PAY_RESULT } from '@/components/orders/pay-order'
import type { Route } from '@/core/backend/api'
import { $request, isTooBusy } from '@/core/backend/request'
import { $tips, dialogs } from '@/core/base/dialogs'
import { pause } from '@/core/base/pause'
import { $payment, CANCELLED, readReceipt } from '@/core/paying/payment'
import type { CheckoutReceipt } from '@/core/records/checkout'
import { prepareScreen } from '@/core/screens/files'
import { onShow, onWake, usePage } from '@/core/screens/page'
import { wasTurnedAway } from '@/core/store/sign-in'
import { useAction } from '@/core/use/action'
import { newToken } from '@/core/base/token'
import { useMemory, whenSeen } from '@/core/use/memory'
import { refreshCartCount } from '@/components/buying/cart'
import { findOrder, forgetOrder, isUnseen, noteOrder, stateOfPayment, type SentOrder, type State } from '@/components/buying/submitted'

/**
 * How far an order has got. "lost": it was sent and no answer came, so it may exist. "placed": it exists and was not
 * paid yet.
 */
export type Progress = 'open' | 'lost' | 'placed'

/** What an order that was sent before says of itself, and the way to it. */
const progressWords = {
  lost: { note: '订单可能已经提交', way: '查看订单是否已提交' },
  placed: { note: '订单已提交，等待付款', way: '查看待付款订单' },
}
export type ProgressWords = (typeof progressWords)['lost']

interface Plan<Sent> {
  /** Names what is bought, at the latest by a tap: the same purchase of the same person is not submitted twice. */
  purchase: string | (() => string)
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
  /** What follows when it certainly was not paid, in place of keeping it for later. */
  unpaid?: (receipt: CheckoutReceipt) => unknown
}

export const showLongToast = (title: string) => $tips.showToast({ title, duration: 2500 })

/** For so long the button rests where too many order at once: thousands of impatient fingers would only make it worse. */
const BREATH = 1500

/** The order that a page is about. */
interface OwnOrder extends SentOrder {
  /** What it was made of. */
  sent?: string
  /** Another page has placed it. */
  isOther?: boolean
  /** It was paid there, which that page may have told already: the next tap here asks whether one more is meant. */
  isPaid?: boolean
  /** Set once it was refused after somebody had looked for it in a list; true when that has happened again. */
  isRefused?: boolean
}

/**
 * Places an order and has it paid, whatever the line does meanwhile: one that may exist already is looked for first.
 * A receipt without a payment is done at once.
 *
 * The page goes on with its own order, also when the phone loads it anew meanwhile; what was bought on another page is found as
 * well. Call `recall` when the page has loaded, or it tells nothing before the first tap. For the next tap, an order is
 *
 * - open: none is known, or it was seen in an order list. The tap sends it.
 * - lost: it was sent, and no answer came. The tap leads to the order list; whoever has looked there sends the same order once
 *   more, with its token. Where it `isRepeatable`, the tap does that at once.
 * - refused after somebody had looked for it in the list: the tap sends it once more, with its token. Refused again, the next one
 *   asks whether a new one is meant.
 * - placed: it waits to be paid. The tap leads to what is unpaid; where it `isRepeatable`, it has the order paid, or sends anew
 *   what was changed. On its own page, and for a form that was filled in, it stays so after it was seen in a list. Once it was
 *   cancelled, it is open.
 * - paid and this page's own: that is told as soon as somebody looks, and the pay result forgets it.
 * - paid on another page: the tap asks whether they want one more, which gets a token of its own.
 */
export function useOrdering<Sent>(plan: Plan<Sent>) {
  const { purchase, url, data, refused, reopened, isRepeatable, again = '您最近买过同样的一份，已经付款。要再买一份吗？', done, unpaid } = plan
  const page = usePage()
  const ordersPage = plan.orders ?? '/pages/order/index/index'
  /** The name then says all that is ordered. */
  const isNamedByTap = typeof purchase === 'function'
  const nameNow = () => (isNamedByTap ? purchase() : purchase)
  const textNow = () => JSON.stringify(data(''))

  const ownOrder = shallowRef<OwnOrder>()
  const progress = computed<Progress>(() => {
    const { receipt, isSeen, isPaid } = ownOrder.value ?? {}
    if (!ownOrder.value || isPaid) return 'open'
    return receipt ? 'placed' : isSeen ? 'open' : 'lost'
  })
  /** What is to be said of an order that was sent before. */
  const words = computed<ProgressWords | undefined>(() => {
    if (progress.value === 'open') return undefined
    const words = progressWords[progress.value]
    return progress.value === 'placed' && ownOrder.value!.isOther && plan.other ? { ...words, note: plan.other } : words
  })
  const memory = useMemory<OwnOrder>(`order ${isNamedByTap ? '' : purchase}`)
  /** The page's order from before the phone has loaded it anew. What was under way then gets no answer any more. */
  const { found: kept } = memory
  const wasRefused = kept?.isSeen && kept.isRefused !== undefined
  let earlier = kept && !wasRefused ? { ...kept, isLost: !kept.receipt } : undefined
  if (earlier && isUnseen(earlier.token)) noteOrder(earlier)
  /** An order that was turned away. The next try for the same carries its token, and finds that order, should it exist after all. */
  let turnedAway: OwnOrder | undefined = wasRefused ? kept : undefined
  /** What the last refusal said. */
  let refusal: string | undefined
  const rests = ref(false)
  async function rest() {
    rests.value = true
    await pause(BREATH)
    rests.value = false
  }

  function hold(order?: OwnOrder) {
    earlier = undefined
    ownOrder.value = order
    memory.keep(order ?? (turnedAway?.isSeen ? turnedAway : undefined))
  }
  function close() {
    if (ownOrder.value) forgetOrder(ownOrder.value.token)
    if (turnedAway?.token === ownOrder.value?.token) turnedAway = undefined
    hold()
  }
  /**
   * The back end says that the same can't be ordered any more. So an order whose answer was lost has arrived, and whoever had
   * looked into the list is led there again.
   */
  function treatAsArrived() {
    const value = ownOrder.value ?? turnedAway
    if (!value?.isSeen || value.receipt) return
    noteOrder(value)
    hold({ ...value, isSeen: false })
  }

  /** Makes the page ready for another order. Answers whether the same tap may place it. */
  async function reopen(): Promise<boolean> {
    close()
    return (await reopened?.()) !== false
  }
  /** Tells of a paid order. Where nobody looks, the order stays known: whoever buys the same is asked about it. */
  async function finish({ receipt }: OwnOrder) {
    await whenSeen()
    if (!page.isTop.value) return
    if (done) {
      await done(receipt!)
      return close()
    }
    const { payment_order_union_id } = receipt!
    // Where nothing names a payment, the order itself tells how it stands.
    if (payment_order_union_id) page.replace(PAY_RESULT, { payment_order_union_id, order_page_url: plan.orders })
    else page.replace(ordersPage)
  }

  /** Makes an order the page's own, as it stands by now. Answers whether there is still something to buy. */
  async function goOnWith(order?: OwnOrder, state?: State): Promise<boolean> {
    hold(order)
    if (state === 'paid') await finish(order!)
    if (state !== 'cancelled') return state !== 'paid'
    showLongToast(CANCELLED)
    return reopen()
  }

  /** Asks whether somebody who has paid for the same means another one. Whoever doesn't sees what became of that. */
  async function meansAnother(order: OwnOrder): Promise<boolean> {
    const answer = page.isTop.value ? await $tips.showModal({ title: '提示', content: again }) : undefined
    // Where the phone's "back" has closed the question, nobody has answered. The next tap finds the order and asks anew.
    hold(answer?.confirm || answer?.cancel || order.isPaid ? order : undefined)
    if (answer?.cancel) await finish(order)
    if (!answer?.confirm) return false
    const isSame = await reopen()
    if (!isSame && !dialogs.modals.length) showLongToast('订单有变化，请核对后再提交')
    return isSame
  }

  /** Learns what has become of this purchase so far. Answers whether there is still something to buy. */
  async function recall(isBuying = false): Promise<boolean> {
    const name = nameNow()
    // Whoever has seen an item's order in a list means another one by the next tap on that item's page.
    let mine = [ownOrder.value, earlier].find((one) => one?.purchase === name && (!isNamedByTap || isUnseen(one.token)))
    // Whoever has looked into the list for a lost order may have bought the same on another page since.
    const found = mine && (mine.receipt || isUnseen(mine.token) || (ownOrder.value && !isBuying)) ? undefined : await findOrder(name)
    if (mine && found && (found.receipt || !found.isSeen)) {
      turnedAway = { ...mine, isSeen: true }
      mine = undefined
    }
    const order: OwnOrder | undefined = mine ?? (found && { ...found, isOther: true })
    hold(mine)
    // Whoever has looked into the list for a lost order may go on. Sent as it was, it is that order still.
    if (!order?.receipt) return goOnWith(order && { ...order, isSeen: !isUnseen(order.token) })
    const state = order.isPaid ? 'paid' : await stateOfPayment(order.receipt)
    // What stands on this page was not ordered by that, and waits for a tap of its own.
    const isOthers = state === 'paid' && Boolean(order.isOther && plan.other)
    if (isOthers) hold({ ...order, isPaid: true })
    if ((mine && !isOthers) || state === 'placed' || state === 'cancelled') return goOnWith(order, state)
    // It was paid on another page, or may have been. Whoever buys is asked whether they mean that one.
    if (!isBuying) return true
    if (state) return meansAnother(ownOrder.value ?? order)
    showLongToast('网络不通，请重试')
    return false
  }

  /** Somebody comes back who may have paid elsewhere meanwhile, or looked for the order. An open pay sheet looks by itself. */
  const look = useAction(async () => {
    if (progress.value !== 'open' && !action.isBusy) await recall()
  })
  onShow(look.run)
  onWake(look.run)

  /** Sends the order; what was sent before, with the same token. */
  async function place(): Promise<OwnOrder | undefined> {
    const before = ownOrder.value
    const sent = textNow()
    const name = nameNow()
    const known = before ?? (turnedAway?.purchase === name ? turnedAway : undefined)
    const order: OwnOrder = { purchase: name, token: known?.token ?? newToken(), receipt: before?.receipt }
    turnedAway = undefined
    noteOrder(order)
    memory.keep(order)
    /** Nothing was ordered now. What was sent before is still there; whoever had looked for it in the list was told, and goes on. */
    function takeBack() {
      if (before && !before.isSeen) noteOrder(before)
      else forgetOrder(order.token)
      // A mall that is too busy may refuse before it looks at the token. Refused with it again, only the shopper can tell.
      if (known?.isSeen && !known.receipt) turnedAway = { ...known, isRefused: known.isRefused !== undefined }
      hold(before?.isSeen ? undefined : before)
    }
    try {
      const reply = await $request({ url, method: 'post', data: data(order.token), quiet: true })
      if (reply.code === 0) {
        Object.assign(order, { sent, receipt: readReceipt(reply.data) })
        noteOrder(order)
        return order
      }
      takeBack()
      showLongToast(reply.msg)
      await (before?.isSeen ? reopened : refused)?.()
      // A mall that too many ask may also say so in its own words, the same to each tap.
      if (reply.msg === refusal) await rest()
      refusal = reply.msg
    } catch (reason) {
      if (reason instanceof Error) throw reason
      // Whoever is not signed in, or was turned away, has ordered nothing; after any other failure the order may exist.
      if (await wasTurnedAway(reason)) return void takeBack()
      // Nor was anything done where too many came at once: all is as it was before the tap.
      if (isTooBusy(reason)) {
        if (before) noteOrder(before, before.isSeen)
        else {
          forgetOrder(order.token)
          turnedAway = known ?? order
        }
        hold(before)
        showLongToast('现在下单的人太多，没有成功，请再试一次')
        return void (await rest())
      }
      order.isLost = true
      noteOrder(order)
      hold(order)
      showLongToast(isRepeatable ? '网络不稳定，请再试一次，不会重复下单' : '网络不稳定，订单可能已经提交，请先到订单里确认')
    }
  }

  /** The list forgets the order once it has shown it. One that was lost may be paid by then, so all states are shown. */
  const toOrders = () => (progress.value === 'placed' ? page.replace(ordersPage, { status: 1 }) : page.open(ordersPage))

  const action = useAction(async () => {
    const shown = progress.value
    if (!(await recall(true))) return
    if (!isRepeatable && progress.value !== shown) {
      // The button now leads elsewhere than it had said.
      return void (progress.value !== 'open' && showLongToast(words.value!.note))
    }
    if (!isRepeatable && shown !== 'open') return void toOrders()
    if (!done) void prepareScreen(PAY_RESULT)
    if (turnedAway?.isRefused && turnedAway.purchase === nameNow()) {
      const question = { title: '提示', content: '刚才那笔可能已经提交成功。要再提交一笔新的吗？', cancelText: '查看订单' }
      const answer = page.isTop.value ? await $tips.showModal(question) : undefined
      if (answer?.cancel) toOrders()
      if (!answer?.confirm) return
      turnedAway = undefined
    }
    const before: OwnOrder | undefined = ownOrder.value ?? (turnedAway?.isSeen ? turnedAway : undefined)
    // What waits as it was ordered is paid; a back end that knows no tokens would make another.
    const isSame = isNamedByTap || before?.sent === textNow()
    let order = before?.receipt && isSame ? before : await place()
    // What was sent before may have been paid elsewhere since, and something else be meant now.
    if (before && order !== before && order?.receipt!.pay_id && (await stateOfPayment(order.receipt!)) === 'paid')
      order = (await meansAnother(order)) ? await place() : undefined
    if (!order) return
    void refreshCartCount().catch(() => {})
    const receipt = order.receipt!
    hold(order)
    if (receipt.pay_id) {
      // The goods have left the cart, so whoever goes back is told where they are.
      const tellWhere = () => showLongToast('订单已保留，可以在“我的订单”里继续付款')
      if (!page.isTop.value) return tellWhere()
      await $payment.pay(receipt.pay_id).catch(async (reason: unknown) => {
        // The order's time may have been up, or another phone may have paid it.
        const state = await stateOfPayment(receipt)
        if (unpaid && state && state !== 'paid') {
          // When the line is cut here, the order still stands, and the button leads to it.
          await unpaid(receipt)
          close()
        } else if (await goOnWith(order!, state)) {
          if (progress.value === 'open') await refused?.()
          else if (!unpaid) tellWhere()
        }
        throw reason
      })
    }
    await finish(order)
  })

  return reactive({
    progress,
    words,
    recall: () => recall(),
    treatAsArrived,
    toOrders,
    run: action.run,
    /** The button takes no tap. */
    isBusy: computed(() => action.isBusy),
    /** Nothing may be changed, for an order is under way. */
    isOrdering: computed(() => action.isBusy && !rests.value),
  })
}
