import { watch } from 'vue'
import { useGiftPack } from '@/components/gift/pack'
import { $api } from '@/core/backend/api'
import { $request } from '@/core/backend/request'
import { findLast } from '@/core/base/since-2021'
import { $storage } from '@/core/base/storage'
import type { CheckoutReceipt } from '@/core/records/checkout'
import { onShow, usePage } from '@/core/screens/page'
import { $user } from '@/core/store/sign-in'
import { useUser } from '@/core/store/user'
import { whenSeen } from '@/core/use/memory'
import type { PagedList } from '@/core/use/paged-list'

/** An order that was sent. Without a receipt nobody knows whether it has arrived. */
export interface SentOrder {
  /** Names what is bought. */
  purchase: string
  /** With the same token the back end places an order once. */
  token: string
  receipt?: CheckoutReceipt
  /** No answer will come any more. Without this, an order that has no receipt may still be on its way. */
  isLost?: boolean
  /** Somebody has looked into an order list since. One that waits to be paid counts again once it is. */
  isSeen?: boolean
  /** What is told once it is paid, where no page of its own does. */
  words?: string
}

interface Note extends SentOrder {
  person: number
  at: number
}

const KEY = 'submittedOrders'
const MOST = 20
/** Orders are remembered for a day; nobody waits longer for a payment. */
const DAY = 86400_000
/** For so long an answer may be under way. */
const MINUTE = 60_000

const notes = () => ($storage.getStorageSync<Note[]>(KEY) || []).filter(({ at }) => Date.now() - at < DAY)
const keep = (list: Note[]) => $storage.setStorageSync(KEY, list.slice(-MOST))
/** Who is signed in; undefined while the back end can't be asked. */
const whoAsks = async () => (await $user.getInfo().catch(() => undefined))?.options.user_id

/**
 * Takes note of an order on this phone until it is paid or was looked for, so that whoever buys the same on another page
 * hears of it.
 */
export function noteOrder({ purchase, token, receipt, isLost, words }: SentOrder) {
  const earlier = notes()
  // Where a sign-in has just run out, it still belongs to whoever sent it.
  const person = useUser().info?.options.user_id ?? earlier.find((one) => one.token === token)?.person ?? 0
  keep([...earlier.filter((one) => one.token !== token), { purchase, token, receipt, isLost, words, person, at: Date.now() }])
  // On a slow line somebody may buy before the phone knows who it is. The next person is not asked about that order.
  if (person || !$user.isLogin()) return
  void whoAsks().then((person = 0) => keep(notes().map((one) => (one.token === token ? { ...one, person } : one))))
}

/** Whether nobody has seen the order yet. */
export const isNoted = (token: string) => notes().some((one) => one.token === token && !one.isSeen)
export const forgetOrder = (token: string) => keep(notes().filter((one) => one.token !== token))

/** What was last sent for a purchase by whoever is signed in. */
export async function findOrder(purchase: string): Promise<SentOrder | undefined> {
  const same = notes().filter((one) => one.purchase === purchase)
  if (!same.length || !$user.isLogin()) return undefined
  const person = await whoAsks()
  // Where nobody knows who has sent the order, it counts as the visitor's own and is looked for.
  return findLast(same, (one) => !one.person || !person || one.person === person)
}

export type State = 'paid' | 'cancelled' | 'placed'

/** How an order stands by now; nothing where nobody could be asked. */
export async function stateOf({ pay_id }: CheckoutReceipt): Promise<State | undefined> {
  if (!pay_id) return 'paid'
  const reply = await $request({ url: $api.payment.status, data: { id: pay_id }, quiet: true }).catch(() => undefined)
  if (!reply) return undefined
  if (reply.code !== 0) return 'placed'
  return reply.data.is_pay ? 'paid' : reply.data.is_cancelled ? 'cancelled' : 'placed'
}

/** Forgets what was paid, once somebody has seen that it was. */
export const forgetPaid = (union_id: number | string) =>
  keep(notes().filter(({ receipt }) => String(receipt?.payment_order_union_id) !== String(union_id)))

/** Deposits, recharges and the coupons of the points mall are no orders, and stand in lists of their own. */
const isOrder = ({ purchase }: Note) => !/"deposit":|^(coupon|payment) /.test(purchase)

/**
 * Whoever looks into an order list sees what is paid and what is still to be paid. An activity's own list shows only those
 * of its `plugin`; one that isn't whole shows what waits to be paid.
 */
export async function forgetSubmitted(plugin?: string, isWhole = true) {
  if (!notes().length || !$user.isLogin()) return
  const person = await whoAsks()
  if (!person) return
  const isListed = (one: Note) => (plugin ? one.purchase.includes(`"plugin":"${plugin}"`) : isOrder(one))
  const hasArrived = ({ receipt, isLost, at }: Note) => Boolean(receipt || isLost) || Date.now() - at > MINUTE
  // Where nobody knows who has sent an order, it counts as the visitor's own, as it does when it is looked for.
  const listed = notes().filter((one) => (!one.person || one.person === person) && isListed(one) && hasArrived(one))
  const waiting = new Set<string>()
  const gone = new Set<string>()
  for (const { token, receipt } of listed) {
    const state = receipt && (await stateOf(receipt))
    if (state === 'placed') waiting.add(token)
    else if (isWhole && (state || !receipt)) gone.add(token)
  }
  const pack = useGiftPack()
  const isPacked = ({ token, receipt, purchase }: Note) => receipt && purchase === pack.purchase && (waiting.has(token) || gone.has(token))
  // The pack has become an order. Left as it was, it would be one tap from becoming another.
  if (listed.some(isPacked)) pack.set([], {})
  keep(notes().filter(({ token }) => !gone.has(token)).map((one) => (waiting.has(one.token) ? { ...one, isSeen: true } : one)))
}

/** Takes note of what somebody sees in an order list: of which plugin, and whether that is all. Nothing where it is a selection. */
export function useSeenOrders(
  orders: Pick<PagedList<unknown>, 'list' | 'isLoading' | 'isStale' | 'isEmpty'>,
  shown: () => { plugin?: string; isWhole?: boolean } | undefined,
) {
  const page = usePage()
  async function look() {
    await whenSeen()
    const what = page.isTop.value && !orders.isLoading && !orders.isStale && (orders.list.length || orders.isEmpty) ? shown() : undefined
    if (what) await forgetSubmitted(what.plugin, what.isWhole)
  }
  watch(() => orders.list, look, { flush: 'post' })
  onShow(look)
}
