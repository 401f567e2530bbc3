import { shallowRef } from 'vue'
import { findOrder, forgetOrder, isUnseen, noteOrder, stateOfPayment, type Bought } from '@/components/buying/submitted'
import { newToken } from '@/core/base/token'
import { useMemory } from '@/core/use/memory'
import { afterFailure, type Failure, type Known, type OwnOrder } from './order-steps'

interface Purchase {
  /** Names what is bought, as it is by now. */
  name: () => string
  /** The name is known only by a tap, and says all that is ordered. */
  isNamedByTap: boolean
  bought?: Bought
  /** Another page's order of the same doesn't stand for what is on this one. */
  isSeparate: boolean
}

/** What was sent for a purchase, on this page and on others, until somebody has heard what became of it. */
export function useKeptOrder({ name, isNamedByTap, bought, isSeparate }: Purchase) {
  /** The page's own order. The next try goes on with it, or else with `tried`. */
  const order = shallowRef<OwnOrder>()
  const memory = useMemory<OwnOrder>(`order ${isNamedByTap ? '' : name()}`)
  const { found: kept } = memory
  /** What was tried in vain. The next try for the same carries its token, and finds that order, should it exist after all. */
  let tried = kept?.isSeen && kept.refusals ? kept : undefined
  /** The page's order from before the phone has loaded it anew, until `learn` looks at it. No answer will come any more. */
  let earlier = kept && !tried ? { ...kept, isLost: !kept.receipt } : undefined
  if (earlier && isUnseen(earlier.token)) noteOrder(earlier)

  function hold(one?: OwnOrder) {
    earlier = undefined
    order.value = one
    memory.keep(one ?? (tried?.isSeen ? tried : undefined))
  }
  /** What the next try for the same goes on with. */
  const triedNow = () => (tried?.purchase === name() ? tried : undefined)

  /** Answers what was last sent for the purchase, on any page, and how that stands. This page keeps what it goes on with. */
  async function learn(isBuying: boolean): Promise<Known> {
    const now = name()
    // Whoever has seen an item's order in a list means another one by the next tap on that item's page.
    let mine = [order.value, earlier].find((one) => one?.purchase === now && (!isNamedByTap || isUnseen(one.token)))
    // Whoever has looked into the list for a lost order may have bought the same on another page since.
    const needsNoSearch = mine && (mine.receipt || isUnseen(mine.token) || (order.value && !isBuying))
    const found = needsNoSearch ? undefined : await findOrder(now)
    if (mine && found && (found.receipt || !found.isSeen)) {
      tried = { ...mine, isSeen: true }
      mine = undefined
    }
    hold(mine)
    const last: OwnOrder | undefined = mine ?? (found && { ...found, isOther: true })
    if (!last?.receipt) {
      // Whoever has looked into the list for a lost order may go on. Sent as it was, it is that order still.
      hold(last && { ...last, isSeen: !isUnseen(last.token) })
      return { order: order.value }
    }
    const state = last.isPaid ? 'paid' : await stateOfPayment(last.receipt)
    // What stands on this page was not ordered by that, and waits for a tap of its own.
    const isPaid = state === 'paid' && last.isOther && isSeparate
    const known = isPaid ? { ...last, isPaid } : last
    // Another page's order that is paid, or may be, doesn't become this page's: a tap asks about it. One that was cancelled is over.
    if (state === 'placed' || isPaid || (mine && state !== 'cancelled')) hold(known)
    return { order: known, state, isFound: !mine }
  }

  return {
    order,
    hold,
    learn,
    /** What was sent before, and goes on with the next tap. */
    before: () => order.value ?? (tried?.isSeen ? tried : undefined),
    refusals: () => triedNow()?.refusals ?? 0,
    /** Whoever has ordered in vain wants a new order, whatever became of that one. */
    forgetTried: () => void (tried = undefined),
    /** The order is done with. The same can be ordered anew. */
    close() {
      if (order.value) forgetOrder(order.value.token)
      if (tried?.token === order.value?.token) tried = undefined
      hold()
    },
    /**
     * The back end says that the same can't be ordered any more. So an order whose answer was lost has arrived, and whoever had
     * looked into the list is led there again.
     */
    treatAsArrived() {
      const value = order.value ?? tried
      if (!value?.isSeen || value.receipt) return
      noteOrder(value)
      hold({ ...value, isSeen: false })
    },
    /** Takes note of an order that is about to be sent; what was sent before keeps its token. */
    begin() {
      const before = { own: order.value, tried: triedNow() }
      const { token = newToken(), receipt } = before.own ?? before.tried ?? {}
      const sent: OwnOrder = { purchase: name(), bought, token, receipt }
      tried = undefined
      noteOrder(sent)
      memory.keep(sent)
      return {
        sent,
        /** It was not placed, as far as anybody knows. */
        fail(failure: Failure) {
          const after = afterFailure(failure, sent, before)
          if (after.own) noteOrder(after.own, after.own.isSeen)
          else forgetOrder(sent.token)
          tried = after.tried
          hold(after.own)
        },
      }
    },
  }
}
