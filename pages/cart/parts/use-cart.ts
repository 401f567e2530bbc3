import { computed, reactive, ref, watch } from 'vue'
import { useLineNumbers } from '@/components/checkout/line-numbers'
import { $api } from '@/core/backend/api'
import { fetchData } from '@/core/backend/request'
import { confirm } from '@/core/device/dialogs'
import type { CartItem, CartShopGroup } from '@/core/records/cart'
import { usePage } from '@/core/screens/page'
import { $user } from '@/core/store/sign-in'
import { useUser } from '@/core/store/user'
import { useAction } from '@/core/use/action'
import { useLoad } from '@/core/use/load'
import { only, totalOf } from './chosen'

/** The shopper's cart: its lines, which of them are chosen, and what changes them. */
export function useCart() {
  const user = useUser()
  const { isTop } = usePage()
  const editStatus = ref(false)
  /** Lines that are not to be bought this time; new ones are. */
  const left = reactive(new Set<number>())
  /** Lines that are to be deleted. */
  const marked = reactive(new Set<number>())

  // A guest's cart is empty, and nobody need wait to learn that.
  const cart = useLoad(async () => reactive($user.isLogin() ? (await read(() => fetchData({ url: $api.cart.list }))).list : []))
  const listObj = computed<CartShopGroup[]>(() => cart.data ?? [])
  const lines = computed(() => listObj.value.flatMap(({ list }) => list))
  const pieces = computed(() => lines.value.reduce((sum, { num }) => sum + num, 0))
  watch(() => cart.data, () => void (user.cart_nums = pieces.value))
  // An order whose answer was slow takes its lines along after the shopper has come back here.
  watch(() => user.cart_nums, (nums) => void (isTop.value && cart.data && nums !== pieces.value && cart.run()))

  const canChoose = (item: CartItem) => editStatus.value || !item.invalid
  const isChosen = (item: CartItem) => (editStatus.value ? marked.has(item.id) : !item.invalid && !left.has(item.id))
  function choose(items: CartItem[], wanted: boolean) {
    for (const { id } of items.filter(canChoose)) {
      if (editStatus.value) marked[wanted ? 'add' : 'delete'](id)
      else left[wanted ? 'delete' : 'add'](id)
    }
  }
  const chosen = computed(() => only(listObj.value, isChosen))
  const priceNum = computed(() => totalOf(chosen.value.flatMap(({ list }) => list)))
  const choosable = computed(() => lines.value.filter(canChoose))
  const all = computed({
    get: () => choosable.value.length > 0 && choosable.value.every(isChosen),
    set: (wanted) => choose(choosable.value, wanted),
  })

  function editSwitch() {
    editStatus.value = !editStatus.value
    marked.clear()
  }

  const { change, read } = useLineNumbers(
    (line) => fetchData({ url: $api.cart.edit, method: 'post', data: line }),
    cart.run,
    (difference) => void (user.cart_nums += difference),
  )

  const remove = useAction(async () => {
    const ids = [...marked]
    if (!(await confirm(`确定删除选中的${ids.length}种商品吗？`, { confirmText: '删除' }))) return
    await fetchData({ url: $api.cart.delete, method: 'post', data: { ids } })
    marked.clear()
    await cart.run()
    if (!lines.value.length) editStatus.value = false
  })

  return { cart, listObj, editStatus, editSwitch, isChosen, choose, chosen, priceNum, all, change, remove }
}
