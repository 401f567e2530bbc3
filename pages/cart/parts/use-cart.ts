import { computed, reactive, ref, watch } from 'vue'
import { useSaleTime } from '@/components/activities/sale-time'
import { readCart } from '@/components/buying/cart'
import { useLineNumbers } from '@/components/checkout/line-numbers'
import { $api } from '@/core/backend/api'
import { $request, dataOf, fetchData } from '@/core/backend/request'
import { confirm } from '@/core/base/dialogs'
import { unasked } from '@/core/base/unasked'
import type { CartItem, CartShopGroup } from '@/core/records/cart'
import { usePage } from '@/core/screens/page'
import { $user } from '@/core/store/sign-in'
import { useUser } from '@/core/store/user'
import { useAction } from '@/core/use/action'
import { useLoad } from '@/core/use/load'
import { cartTotal, isTooFew, keepLines } from './chosen'

/** The shopper's cart: its lines, which of them are chosen, and what changes them. */
export function useCart() {
  const user = useUser()
  const { isTop } = usePage()
  const isEditing = ref(false)
  /** Lines that are not to be bought this time; new ones are. */
  const excluded = reactive(new Set<number>())
  /** Lines that are to be deleted. */
  const marked = reactive(new Set<number>())

  // A guest's cart is empty, and nobody need wait to learn that. Phones often wake up before their line does, and no
  // dialog about that need lie over a cart that shows already.
  const cart = useLoad(async ({ quiet }) =>
    reactive($user.isLogin() ? (await read(() => readCart({ quiet }))).list : []),
  )
  const shops = computed<CartShopGroup[]>(() => cart.data ?? [])
  const lines = computed(() => shops.value.flatMap(({ list }) => list))
  const pieces = computed(() => lines.value.reduce((sum, { num }) => sum + num, 0))
  watch(() => cart.data, () => void (user.cart_nums = pieces.value))
  // An order whose answer was slow takes its lines along after the shopper has come back here.
  watch(() => user.cart_nums, (nums) => void (isTop.value && cart.data && nums !== pieces.value && unasked(cart.run)))

  // What waits for its sale can be bought from that moment on.
  const start = computed(() => lines.value.flatMap(({ invalid, start_time }) => (invalid && start_time) || []).sort()[0])
  useSaleTime(() => (start.value ? { phase: 'before', until: start.value } : undefined), () => cart.run())

  /** Whether a line, with what else is chosen of its item, has fewer pieces than one order takes. */
  const isShort = (item: CartItem) => isTooFew(item, lines.value, (one) => one === item || !excluded.has(one.id))
  const canChoose = (item: CartItem) => isEditing.value || (!item.invalid && !isTooFew(item, lines.value))
  const isChosen = (item: CartItem) => (isEditing.value ? marked.has(item.id) : !item.invalid && !excluded.has(item.id) && !isShort(item))
  /** What is chosen with a line: where it would be too few by itself, all variants of the goods. */
  const together = (item: CartItem) => (isShort(item) ? lines.value.filter(({ goods_id }) => goods_id === item.goods_id) : [item])
  function choose(items: CartItem[], wanted: boolean) {
    for (const item of items.filter(canChoose)) {
      if (isEditing.value) marked[wanted ? 'add' : 'delete'](item.id)
      else if (wanted) for (const { id } of together(item)) excluded.delete(id)
      else excluded.add(item.id)
    }
  }
  const chosen = computed(() => keepLines(shops.value, isChosen))
  const total = computed(() => cartTotal(chosen.value.flatMap(({ list }) => list)))
  const choosable = computed(() => lines.value.filter(canChoose))
  const all = computed({
    get: () => choosable.value.length > 0 && choosable.value.every(isChosen),
    set: (wanted) => choose(choosable.value, wanted),
  })

  function toggleEditing() {
    isEditing.value = !isEditing.value
    marked.clear()
  }

  const { change, read } = useLineNumbers(
    async (line) => {
      const reply = await $request({ url: $api.cart.edit, method: 'post', data: line })
      // On a slow line it may have been ordered by now. Whoever pays for it would take the refusal for one of the order.
      if (reply.code !== 0 && !isTop.value) throw reply.msg
      return dataOf(reply)
    },
    cart.run,
    (difference) => void (user.cart_nums += difference),
  )

  const remove = useAction(async () => {
    // What was marked may have been deleted on another page.
    const ids = chosen.value.flatMap(({ list }) => list.map(({ id }) => id))
    if (!(await confirm(`确定删除选中的${ids.length}种商品吗？`, { confirmText: '删除' }))) return
    await fetchData({ url: $api.cart.delete, method: 'post', data: { ids } })
    marked.clear()
    await cart.run()
    if (!lines.value.length) isEditing.value = false
  })

  return { cart, shops, isEditing, toggleEditing, canChoose, isShort, isChosen, choose, chosen, total, all, change, remove }
}
