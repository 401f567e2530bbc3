import { watch } from 'vue'
import { $api } from '@/core/backend/api'
import { $request } from '@/core/backend/request'
import { findLast } from '@/core/base/since-2021'
import { $storage, keepInTab, readInTab } from '@/core/base/storage'
import { payments } from '@/core/paying/payment'
import type { CheckoutReceipt } from '@/core/records/checkout'
import { usePage } from '@/core/screens/page'
import { keptFor, personHere } from '@/core/store/person'
import { $user } from '@/core/store/sign-in'
import { useUser } from '@/core/store/user'
import { whenSeen } from '@/core/use/memory'
import type { PagedList } from '@/core/use/paged-list'
import { useGiftPack } from './gift-pack'

/** What is bought, as far as it matters to whoever looks for the order. */
export interface Bought {
  /** Goods have none. Deposits, coupons and payments are no orders, and stand in lists of their own. */
  kind?: 'gift' | 'deposit' | 'coupon' | 'payment'
  /** The activity in whose own list of orders it stands. */
  plugin?: string
  /** The stored answers that belong to it. They lead to one order, however often somebody comes back to their form. */
  formId?: string
}

/** An order that was sent. Without a receipt nobody knows whether it has arrived. */
export interface SentOrder {
  /** Names what is bought. */
  purchase: string
  bought?: Bought
  /** With the same token the back end places an order once. */
  token: string
  receipt?: CheckoutReceipt
  /** No answer will come any more. Without this, an order that has no receipt may still be on its way. */
  isLost?: boolean
  /** Somebody has looked into an order list since. */
  isSeen?: boolean
  /** What is told once it is paid, where no page of its own does. */
  words?: string
}

interface Note extends SentOrder {
  bought: Bought
  person: number
  at: number
}

const KEY = 'submittedOrders'
const MOST = 20
/** Orders are remembered for a day; nobody waits longer for a payment. */
const DAY = 86400_000
/** For so long an answer may be under way. */
const MINUTE = 60_000

/** Earlier builds told all of it by the name alone, and phones keep their notes for a day. */
const boughtByName = (purchase: string): Bought => ({
  kind: purchase.includes('"deposit":') ? 'deposit' : (/^(gift|coupon|payment) /.exec(purchase)?.[1] as Bought['kind']),
  plugin: /"plugin":"(\w+)"/.exec(purchase)?.[1],
  formId: /"form_id":"?(\w+)/.exec(purchase)?.[1],
})

/** Another build may have stored something else there. What can be read keeps orders from being made twice. */
const notes = () =>
  [$storage.getStorageSync<Note[]>(KEY) || []].flat()
    .filter((one) => typeof one?.purchase === 'string' && Date.now() - one.at < DAY)
    .map((one) => ({ ...one, bought: one.bought ?? boughtByName(one.purchase) }))
const keep = (list: Note[]) => $storage.setStorageSync(KEY, list.slice(-MOST))
/** Who is signed in; undefined while the back end can't be asked. */
const whoAsks = async () => (await $user.getInfo().catch(() => undefined))?.options.user_id

const orderedWith = (form_id: number | string) => `${keptFor(personHere())}ordered with ${form_id}`
/** Whether something was ordered in this tab with the stored answers of a form. */
export const wasOrdered = (form_id: number | string) => readInTab<true>(orderedWith(form_id)) ?? false

/** Whether anything was sent with them, whatever became of it. */
export const wasSent = (form_id: number | string) => wasOrdered(form_id) || notes().some(({ bought }) => bought.formId === String(form_id))

/**
 * Takes note of an order on this phone, so that whoever buys the same on another page hears of it. The note is new until somebody
 * sees the order in a list; with `isSeen` they have. If it is over by then, it is forgotten; else it stays as seen, and counts again
 * once it is paid.
 */
export function noteOrder({ purchase, bought = boughtByName(purchase), token, receipt, isLost, words }: SentOrder, isSeen?: boolean) {
  const earlier = notes()
  // It belongs to whoever sent it. Their sign-in may have run out since, or the phone be in other hands by the time of the answer.
  const person = earlier.find((one) => one.token === token)?.person || (useUser().info?.options.user_id ?? 0)
  keep([...earlier.filter((one) => one.token !== token), { purchase, bought, token, receipt, isLost, isSeen, words, person, at: Date.now() }])
  if (receipt && bought.formId) keepInTab(orderedWith(bought.formId), true)
  // On a slow line somebody may buy before the phone knows who it is. The next person is not asked about that order.
  if (person || !$user.isLogin()) return
  void whoAsks().then((person = 0) => keep(notes().map((one) => (one.token === token ? { ...one, person } : one))))
}

/** Whether nobody has seen the order yet. */
export const isUnseen = (token: string) => notes().some((one) => one.token === token && !one.isSeen)
export const forgetOrder = (token: string) => keep(notes().filter((one) => one.token !== token))

export type State = 'paid' | 'cancelled' | 'placed'

/** How an order stands by now; nothing where nobody could be asked. */
export async function stateOfPayment({ pay_id }: CheckoutReceipt): Promise<State | undefined> {
  if (!pay_id) return 'paid'
  const reply = await $request({ url: $api.payment.status, data: { id: pay_id }, quiet: true }).catch(() => undefined)
  if (!reply) return undefined
  if (reply.code !== 0) return 'placed'
  return reply.data.is_pay ? 'paid' : reply.data.is_cancelled ? 'cancelled' : 'placed'
}

/**
 * What was last sent for a purchase by whoever is signed in, and not seen since. What was seen counts again once it is paid,
 * or for a while where it may not have arrived yet; what was ordered with a form counts until then as well.
 */
export async function findOrder(purchase: string): Promise<SentOrder | undefined> {
  const same = notes().filter((one) => one.purchase === purchase)
  if (!same.length || !$user.isLogin()) return undefined
  const person = await whoAsks()
  // Where nobody knows who has sent the order, it counts as the visitor's own and is looked for.
  const theirs = same.filter((one) => !one.person || !person || one.person === person)
  const unseen = findLast(theirs, (one) => !one.isSeen)
  if (unseen) return unseen
  for (const one of theirs) {
    const { kind, formId } = one.bought
    const state = one.receipt && (await stateOfPayment(one.receipt))
    const isOver = state === 'cancelled' || (state === 'placed' && !formId)
    if (one.receipt ? !isOver : formId || kind === 'gift' || Date.now() - one.at < MINUTE) return one
  }
}

/** Forgets what was paid, once somebody has seen that it was. */
export const forgetPaid = (union_id: number | string) =>
  keep(notes().filter(({ receipt }) => String(receipt?.payment_order_union_id) !== String(union_id)))

/** What an order list shows. */
interface Shown {
  /** An activity's own list shows only those of its plugin. */
  plugin?: string
  /** One that isn't whole shows what waits to be paid. */
  isWhole?: boolean
  /** When it was read. */
  readAt?: number
}

/** Takes note of what an order list tells: what is paid and what is still to be paid. Answers what is over once somebody sees that. */
async function judge({ plugin, isWhole = true, readAt = Date.now() }: Shown) {
  const person = await whoAsks()
  const isListed = ({ bought }: Note) => (plugin ? bought.plugin === plugin : !bought.kind || bought.kind === 'gift')
  const hasArrived = ({ receipt, isLost, at }: Note) => at <= readAt && (Boolean(receipt || isLost) || readAt - at > MINUTE)
  // Where nobody knows who has sent an order, it counts as the visitor's own, as it does when it is looked for.
  const listed = notes().filter((one) => (!one.person || one.person === person) && isListed(one) && hasArrived(one))
  const seen = new Map<string, 'over' | 'waits'>()
  for (const { token, receipt } of listed) {
    const state = receipt && (await stateOfPayment(receipt))
    if (state === 'placed' || (isWhole && !receipt)) seen.set(token, 'waits')
    else if (isWhole && state) seen.set(token, 'over')
  }
  return seen
}

/** Forgets the orders that somebody has seen in an order list. One that waits to be paid, or may not have arrived, is only marked. */
export async function forgetSubmitted(shown: Shown = {}, isSeen: () => boolean | Promise<boolean> = () => true) {
  if (!notes().length || !$user.isLogin()) return
  const seen = await judge(shown)
  if (!seen.size || !(await isSeen())) return
  const pack = useGiftPack()
  // The pack has become an order. Left as it was, it would be one tap from becoming another.
  if (notes().some(({ token, receipt, purchase }) => receipt && purchase === pack.purchase && seen.has(token))) pack.set([], {})
  keep(notes().filter(({ token }) => seen.get(token) !== 'over').map((one) => (seen.has(one.token) ? { ...one, isSeen: true } : one)))
}

/**
 * While an order is paid out of a list, what was seen there counts as not seen: should nobody hear of the outcome, whoever buys
 * the same is led to the list again. Answers what to call once somebody has heard.
 */
export function doubtSeen() {
  const seen = new Set(notes().flatMap(({ isSeen, token }) => (isSeen ? token : [])))
  const mark = (isSeen: boolean) => seen.size && keep(notes().map((one) => (seen.has(one.token) ? { ...one, isSeen } : one)))
  mark(false)
  return () => mark(true)
}

/**
 * Forgets what somebody sees in an order list, unless that is a selection and `shown` says nothing, or a pay sheet lies over it. What
 * comes in above whoever has scrolled down is not seen.
 */
export function useSeenOrders(orders: Pick<PagedList<unknown>, 'readAt'>, shown: () => Omit<Shown, 'readAt'> | undefined) {
  const page = usePage()
  // While another page lies on top, the element itself has forgotten its place.
  const isAtTop = () => page.scrollTop <= 100
  watch(() => orders.readAt, async (readAt) => {
    const what = shown()
    // Whoever looks for an order may scroll on before its state has come.
    const wasAtTop = isAtTop()
    const isSeen = () => page.isTop.value && !payments.has(page) && (wasAtTop || isAtTop())
    if (what) await forgetSubmitted({ ...what, readAt }, async () => (await whenSeen(), isSeen()))
  }, { flush: 'post' })
}
