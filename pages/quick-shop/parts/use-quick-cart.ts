import { computed, onBeforeUnmount, reactive, watch } from 'vue'
import { putIntoCart, readCart, refreshCartCount } from '@/components/buying/cart'
import { stockOf } from '@/components/picker/choice'
import { loadSpecification, type SpecifiedItem } from '@/components/picker/specification'
import { $api } from '@/core/backend/api'
import { dataOf, fetchData } from '@/core/backend/request'
import { toCents, toYuan } from '@/core/base/money'
import { unasked } from '@/core/base/unasked'
import type { GoodsListItem } from '@/core/records/goods'
import { keepFresh, onHide, onShow } from '@/core/screens/page'
import { useUser } from '@/core/store/user'
import { tellUntold, wasTold } from '@/core/use/action'
import { useLoad } from '@/core/use/load'
import { changesTo } from './cart-changes'

/** Milliseconds in which quick taps are gathered, to be sent as one change. */
const PAUSE = 400

/** What is left of an item. Where the list doesn't say, the back end stops whoever wants too many. */
export const goodsLeft = (item: GoodsListItem) => Number(stockOf(item) ?? Infinity)

/**
 * The cart as quantities by goods item. A change shows at once and is sent when the shopper pauses; what the back
 * end refuses goes back to what the cart holds. Where several variants are on sale, `choose` is for more pieces.
 */
export function useQuickCart(choose: (item: SpecifiedItem) => unknown) {
  const user = useUser()
  // No dialog that would load the page anew need lie over the goods that somebody is tapping.
  const cart = useLoad(() => readCart({ inPassing: true }))
  const lines = computed(() => (cart.data?.list ?? []).flatMap(({ list }) => list))
  const linesOf = (id: number) => lines.value.filter((line) => line.goods_id === id)
  const sum = (list: { num: number }[]) => list.reduce((total, { num }) => total + num, 0)

  /** What was tapped and the back end has not got yet. */
  const wanted = reactive(new Map<number, { item: GoodsListItem; number: number }>())
  /** What it has got since the cart was read; undefined where that is not certain. */
  const sent = reactive(new Map<number, number | undefined>())
  const numberOf = (id: number) => wanted.get(id)?.number ?? sent.get(id) ?? sum(linesOf(id))

  const specified = new Map<number, Promise<SpecifiedItem | undefined>>()
  /** An item's variants, asked for once. */
  function specify(item: GoodsListItem) {
    const known = specified.get(item.id) ?? loadSpecification(item, { inBackground: true })
    specified.set(item.id, known)
    void known.then((found) => found ?? specified.delete(item.id))
    return known
  }

  async function change({ id, attr, min_number = 1 }: SpecifiedItem, number: number) {
    const own = linesOf(id)
    if (!own.length) {
      if (number) dataOf(await putIntoCart(id, attr[0]!.id, Math.max(number, min_number)))
      return
    }
    const { edits, deletes } = changesTo(number, own, min_number)
    if (deletes.length) await fetchData({ url: $api.cart.delete, method: 'post', data: { ids: deletes } })
    for (const line of edits) await fetchData({ url: $api.cart.edit, method: 'post', data: line })
  }

  async function read() {
    const before = cart.data
    await cart.run()
    // What was sent goes on showing until the cart can be read: somebody who sees nothing of it would tap again.
    if (cart.data === before || !sent.size) return
    sent.clear()
    void refreshCartCount().catch(() => {})
  }

  async function send(item: GoodsListItem) {
    const { id } = item
    const found = await specify(item)
    // A change builds on the lines that the item has by now.
    if (sent.has(id)) await read()
    // Taps that came until now travel with it.
    const number = wanted.get(id)?.number
    if (number === undefined) return
    try {
      // Where the cart could not be read, nobody can say what to change.
      if (!found || sent.has(id)) return
      sent.set(id, undefined)
      await change(found, number)
      sent.set(id, number)
    } catch (reason) {
      if (!wasTold(reason)) throw reason
      tellUntold(reason)
    } finally {
      // A later tap has a change of its own.
      if (wanted.get(id)?.number === number) wanted.delete(id)
    }
  }
  async function sendAll() {
    for (const { item } of [...wanted.values()]) await send(item)
  }

  let pause: ReturnType<typeof setTimeout>
  /** All changes until now, and the cart that is read once after the last of them. */
  let sending = Promise.resolve()
  let reading = Promise.resolve()
  /** Resolves once the cart holds all that was tapped. */
  function whenSaved() {
    clearTimeout(pause)
    if (!wanted.size) return sending
    // One after the other, and none while the cart is read.
    const latest = (sending = reading.then(sendAll))
    reading = latest.then(() => (latest === sending && sent.size ? read() : undefined))
    return latest
  }

  async function setNumber(item: GoodsListItem, number: number) {
    wanted.set(item.id, { item, number: Math.min(Math.max(0, number), goodsLeft(item)) })
    clearTimeout(pause)
    pause = setTimeout(whenSaved, PAUSE)

    const found = await specify(item)
    const isMore = numberOf(item.id) > sum(linesOf(item.id))
    if (found && (found.attr.length === 1 || !isMore)) return
    wanted.delete(item.id)
    if (found) choose(found)
  }

  /** Reads the cart once all changes until now have been sent. */
  const reload = () => (reading = reading.then(read))
  onShow(reload)
  // Another tab may have changed the cart. What is tapped doesn't wait for that.
  keepFresh(() => (sent.size ? (reading = reading.then(() => unasked(read))) : cart.run()))
  onHide(whenSaved)
  onBeforeUnmount(whenSaved)
  // Prices and rights are those of whoever has signed in.
  watch(() => user.accessToken, () => {
    specified.clear()
    void reload()
  })

  return reactive({
    numberOf,
    setNumber,
    whenSaved,
    reload,
    pieces: computed(() => {
      const ids = new Set([...lines.value.map(({ goods_id }) => goods_id), ...wanted.keys(), ...sent.keys()])
      return [...ids].reduce((total, id) => total + numberOf(id), 0)
    }),
    /** What the cart costs; changes count once the back end has them. */
    total: computed(() => toYuan(lines.value.reduce((total, { price, num, invalid }) => total + (invalid ? 0 : toCents(price) * num), 0))),
  })
}
