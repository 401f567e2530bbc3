import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { cartAfter, cartTurns, sawCart } from '@/components/community/adding'
import { $api } from '@/core/backend/api'
import { fetchData } from '@/core/backend/request'
import { confirm } from '@/core/base/dialogs'
import type { CheckoutMch } from '@/core/records/checkout'
import type { CommunityCart, CommunityCartLine } from '@/core/records/community'
import { usePage } from '@/core/screens/page'
import { useAction, wasTold } from '@/core/use/action'

/** How many pieces of one variant can be bought at most. */
export const MOST = 99

/** Whether a line can still be bought; the others go to no checkout. */
type Line = Required<CommunityCartLine>
const isValid = ({ is_exist }: Line) => is_exist === 1
/** Whether a line asks for more than is left, since others have bought meanwhile. */
export const isTooMany = (line: Line) => isValid(line) && line.num > line.stock
export const leftText = ({ stock }: Line) => (stock > 0 ? `仅剩${stock}件` : '已售罄')

/** The buyer's cart of one activity. New numbers show at once; what they cost is for the back end to say. */
export function useCart(of: () => { activity_id: number; middleman_id: number }) {
  const cart = shallowRef<CommunityCart>({ list: [], total: '0.00', minus: '0.00' })
  const page = usePage()
  /** What had been put in by the time this cart was read. */
  let turnsSeen = cartTurns()
  // Nobody sees it under an open picker or another page.
  watch(cart, () => {
    turnsSeen = cartTurns()
    if (!page.layers.length && page.isTop.value) sawCart()
  }, { flush: 'sync' })
  /** Numbers that the back end has not agreed to yet, by line. */
  const wanted = reactive(new Map<number, number>())
  const lines = computed(() =>
    (cart.value.list ?? [])
      .map((line): Line => ({ stock: MOST, min_number: 1, ...line, num: wanted.get(line.id) ?? line.num }))
      .filter(({ num }) => num > 0),
  )
  const validLines = computed(() => lines.value.filter(isValid))

  /** The cart after a change. An answer may lack what was put in meanwhile, so the cart is read until nothing was. */
  async function after(change: Promise<CommunityCart | null>): Promise<CommunityCart> {
    const turns = cartTurns()
    const changed = await change
    return changed && cartTurns() === turns ? changed : after(cartAfter(null, of()))
  }

  const saving = ref<Promise<boolean>>()
  async function save(): Promise<boolean> {
    try {
      for (let [next] = wanted; next; [next] = wanted) {
        const [id, num] = next
        const [sheet] = page.layers
        const changed = await after(fetchData({ url: $api.community.cart_edit, method: 'post', data: { ...of(), id, num } }))
        // A tap that came meanwhile has set another number, which travels next.
        if (wanted.get(id) === num) wanted.delete(id)
        cart.value = changed
        // The cart's own sheet lies over the page as well.
        if (page.layers[0] === sheet) sawCart()
      }
      return true
    } catch (reason) {
      wanted.clear()
      if (!wasTold(reason)) throw reason
      return false
    } finally {
      saving.value = undefined
    }
  }

  function change({ id }: Line, num: number) {
    wanted.set(id, num)
    saving.value ??= save()
  }
  /** Reads what tells of the cart. An answer that a change has overtaken would bring the old one back, so it is read once more. */
  async function read<T>(load: () => Promise<T>): Promise<T> {
    if (saving.value) await saving.value
    const [before, turns] = [cart.value, cartTurns()]
    const answer = await load()
    return cart.value === before && cartTurns() === turns && !saving.value ? answer : read(load)
  }
  const clear = useAction(async () => {
    if (!(await confirm('确定要清空购物车吗？'))) return
    await saving.value
    cart.value = await after(fetchData({ url: $api.community.cart_clear, method: 'post', data: of() }))
    // Its own sheet lies over the page.
    sawCart()
  })

  /** What is bought, as the checkout takes it. */
  const purchase = (): CheckoutMch => ({
    mch_id: 0,
    goods_list: validLines.value.map(({ id: cart_id, goods_id, attr_id, num }) =>
      ({ id: goods_id, num, cat_id: 0, cart_id, goods_attr_id: attr_id })),
    ...of(),
  })

  return reactive({
    lines,
    validLines,
    /** Pieces that can be bought. */
    count: computed(() => validLines.value.reduce((sum, { num }) => sum + num, 0)),
    goneCount: computed(() => lines.value.length - validLines.value.length),
    total: computed(() => (Number(cart.value.total) > 0 ? cart.value.total : '0.00')),
    minus: computed(() => cart.value.minus || '0.00'),
    isSaving: computed(() => saving.value !== undefined),
    replaceCart: (now: CommunityCart) => void (cart.value = now),
    /** Somebody looks at the lines. Those from before the last piece say nothing of it. */
    look: () => void (turnsSeen === cartTurns() && sawCart()),
    read,
    change,
    clear,
    purchase,
    /** Waits for what was changed last; false when that was refused. */
    whenSaved: async () => (await saving.value) ?? true,
  })
}
export type ActivityCart = ReturnType<typeof useCart>
export type ActivityCartLine = Line
