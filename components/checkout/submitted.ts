import { useGiftPack } from '@/components/gift/pack'
import { $api } from '@/core/backend/api'
import { $request } from '@/core/backend/request'
import { findLast } from '@/core/base/since-2021'
import { $storage } from '@/core/base/storage'
import { newToken } from '@/core/base/token'
import type { CheckoutReceipt } from '@/core/records/checkout'
import { $user } from '@/core/store/sign-in'
import { useUser } from '@/core/store/user'

/** An order that was sent. Without a receipt nobody knows whether it arrived; with one it waits to be paid. */
interface Submitted {
  purchase: string
  person: number
  token: string
  at: number
  receipt?: CheckoutReceipt
  /** The line has failed. Without it, an order that has no receipt may still be on its way. */
  isLost?: boolean
}

const KEY = 'submittedOrders'
const MOST = 20
/** Orders are remembered for a day; nobody waits longer for a payment. */
const DAY = 86400_000
/** For so long an answer may be under way. */
const MINUTE = 60_000

const kept = () => ($storage.getStorageSync<Submitted[]>(KEY) || []).filter(({ at }) => Date.now() - at < DAY)
const keep = (list: Submitted[]) => $storage.setStorageSync(KEY, list.slice(-MOST))
/** Who is signed in; undefined while the back end can't be asked. */
const whoAsks = async () => (await $user.getInfo().catch(() => undefined))?.options.user_id

/**
 * The token under which a purchase is submitted. The phone keeps it, for each purchase and person, until the order is
 * paid or was looked for, so that a page that is loaded anew finds that order and makes no second one.
 */
export function submittedOf(purchase: string) {
  let token = newToken()
  const others = () => kept().filter((one) => one.token !== token)
  return {
    token: () => token,
    remember(receipt?: CheckoutReceipt, isLost?: boolean) {
      // Where a sign-in has just run out, it still belongs to whoever sent it.
      const person = useUser().info?.options.user_id ?? kept().find((one) => one.token === token)?.person ?? 0
      const sent = { purchase, person, token, at: Date.now(), receipt, isLost }
      keep([...others(), sent])
      // On a slow line somebody may buy before the phone knows who it is. The next person is not asked about that order.
      if (sent.person || !$user.isLogin()) return
      void whoAsks().then((person = 0) => keep(kept().map((one) => (one.token === sent.token ? { ...one, person } : one))))
    },
    forget: () => keep(others()),
    /** What is sent from now on is that order once more. */
    resume: (earlier: Pick<Submitted, 'token'>) => void (token = earlier.token),
    /** Whatever is bought from now on is another order; this one stays remembered. */
    renew: () => void (token = newToken()),
    /** Forgets this order; whatever is bought from now on is another one, with a token of its own. */
    close() {
      keep(others())
      token = newToken()
    },
    async recall(): Promise<Submitted | undefined> {
      const same = kept().filter((one) => one.purchase === purchase)
      if (!same.length || !$user.isLogin()) return undefined
      const person = await whoAsks()
      // Where nobody knows who has sent the order, it counts as the visitor's own and is looked for.
      return findLast(same, (one) => !one.person || !person || one.person === person)
    },
  }
}

/** Deposits and the coupons of the points mall are no orders, and stand in lists of their own. */
const isOrder = ({ purchase }: Submitted) => !/"deposit":|^coupon /.test(purchase)

async function stillWaits({ receipt }: Submitted): Promise<boolean> {
  if (!receipt) return false
  const reply = await $request({ url: $api.payment.status, data: { id: receipt.pay_id }, quiet: true }).catch(() => undefined)
  return reply !== undefined && !(reply.code === 0 && reply.data.is_pay)
}

/**
 * Forgets the orders that an order list has shown, since whoever looks there sees what is still to be paid. An activity's
 * own list shows only those of its `plugin`; one that isn't whole shows what waits to be paid.
 */
export async function forgetSubmitted(plugin?: string, isWhole = true) {
  if (!kept().length || !$user.isLogin()) return
  const person = await whoAsks()
  if (!person) return
  const isListed = (one: Submitted) => (plugin ? one.purchase.includes(`"plugin":"${plugin}"`) : isOrder(one))
  const hasArrived = ({ receipt, isLost, at }: Submitted) => Boolean(receipt || isLost) || Date.now() - at > MINUTE
  // Where nobody knows who has sent an order, it counts as the visitor's own, as it does when it is looked for.
  const listed = kept().filter((one) => (!one.person || one.person === person) && isListed(one) && hasArrived(one))
  const seen = new Set<string>()
  for (const one of listed) if (isWhole || (await stillWaits(one))) seen.add(one.token)
  const pack = useGiftPack()
  // The pack has become an order. Left as it was, it would be one tap from becoming another.
  if (listed.some((one) => seen.has(one.token) && one.receipt && one.purchase === pack.purchase)) pack.set([], {})
  keep(kept().filter(({ token }) => !seen.has(token)))
}
