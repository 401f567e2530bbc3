import { $api } from '@/core/backend/api'
import { $request, fetchData, type Call } from '@/core/backend/request'
import { $tips, hideBarLoading, showBarLoading } from '@/core/base/dialogs'
import type { SkuRow } from '@/core/records/goods'
import { useUser } from '@/core/store/user'
import { whenSeen } from '@/core/use/memory'
import { useSendings } from '@/core/use/sending'
import { isUnasked } from '@/core/base/unasked'

const REFUSAL = 2500
/** Milliseconds after which somebody wonders whether the tap has counted. */
const LATE = 400

/** Brings the number on the cart's icons up to date; a failure leaves it as it is. */
export async function refreshCartCount() {
  const { code, data } = await $request({ url: $api.cart.nums, quiet: true })
  if (code === 0) useUser().cart_nums = data.nums
}

let reads = 0
/** How often the cart was read. Whoever has seen what lies in it and puts the same goods in again wants more of them. */
export const cartSeen = () => reads
const sendingOf = useSendings({ mask: false, seen: cartSeen })

/** Counts when something is on its way into the cart, and when it no longer is. */
let turns = 0
let underWay = 0

export async function readCart(telling: Pick<Call<never, never>, 'quiet' | 'inPassing'> = {}) {
  // News come also while somebody looks at the goods below the cart, whose answer was lost.
  const isAsked = !isUnasked
  const before = turns
  const cart = await fetchData({ url: $api.cart.list, ...telling })
  // What was put in meanwhile may not lie there yet.
  if (isAsked && turns === before && !underWay) reads++
  return cart
}

/** Takes note of what is on its way into the cart, until its answer has come or is lost. */
export function noteOnWay<Answer>(sent: Promise<Answer>): Promise<Answer> {
  turns++
  underWay++
  return sent.finally(() => {
    turns++
    underWay--
  })
}

/** Puts pieces of a variant into the cart. Trying again after a lost answer adds nothing twice. */
export const putIntoCart = (goods_id: number, attr: number, num: number) =>
  noteOnWay(sendingOf(attr)($api.cart.add, { goods_id, attr, num }))

/** Puts a variant into the cart, while the visitor goes on; the back end may tell in its own words what became of it. */
export async function addToCart(row: SkuRow, number: number): Promise<boolean> {
  showBarLoading()
  const wondering = setTimeout($tips.showToast, LATE, '正在加入购物车')
  const { code, msg } = await putIntoCart(row.goods_id, row.id, Math.max(1, number)).finally(() => {
    clearTimeout(wondering)
    hideBarLoading()
  })
  // Only the words wait until somebody looks: the next variant may follow at once.
  void whenSeen().then(() => $tips.showToast(code === 0 ? msg || '已加入购物车' : { title: msg, duration: REFUSAL }))
  if (code === 0) void refreshCartCount().catch(() => {})
  return code === 0
}
