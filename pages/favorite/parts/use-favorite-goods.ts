import { computed, nextTick, reactive, ref, watch } from 'vue'
import { goodsPage } from '@/core/activities'
import { $api } from '@/core/backend/api'
import { $request, fetchData } from '@/core/backend/request'
import { confirm, $tips } from '@/core/base/dialogs'
import type { FavoriteGoods } from '@/core/records/favorite'
import { isNearEnd, onShow, usePage } from '@/core/screens/page'
import { useUser } from '@/core/store/user'
import { useAction } from '@/core/use/action'
import { usePagedList, type PagedList } from '@/core/use/paged-list'

/** Tells marks apart by their goods where they have no number of their own. */
const withIds = (list: FavoriteGoods[]) => list.map((one) => ({ ...one, id: one.id ?? one.goods_id }))

/** The marked goods: which of them show, which are chosen in manage mode, and which row stands open. `isDrawn` is as in `usePagedList`. */
export function useFavoriteGoods(isDrawn: () => boolean) {
  const page = usePage()
  const cats = ref<{ id: number; name: string }[]>([])
  /** The chosen category and state, 0 for all. */
  const category = ref(0)
  const state = ref(0)
  const goods: PagedList<FavoriteGoods> = usePagedList(
    async (number) => {
      const before = number > 1 ? goods.list.at(-1)?.id : undefined
      const reply = await fetchData({ url: $api.favorite.goods, data: { cat_id: category.value, status: state.value, before } })
      cats.value = reply.cats ?? []
      return { ...reply, list: withIds(reply.list) }
    },
    { startsAtTop: true, isDrawn },
  )
  watch([category, state], goods.restart)
  /** Where the list's end is in sight, no scrolling asks for more: after some have left, or came while another tab showed. */
  async function fill() {
    await nextTick()
    if (isDrawn() && isNearEnd(page)) await goods.more()
  }
  watch(isDrawn, fill)

  const isRow = ref(true)
  /** Whether manage mode is on. */
  const isEditing = ref(false)
  const chosen = ref(new Set<number>())
  const opened = ref(0)
  const isChosen = ({ id }: FavoriteGoods) => chosen.value.has(id)
  const chosenGoods = computed(() => goods.list.filter(isChosen))
  const areAllChosen = computed(() => goods.list.length > 0 && chosenGoods.value.length === goods.list.length)

  function toggleEditing() {
    isEditing.value = !isEditing.value
    chosen.value.clear()
    opened.value = 0
  }
  function toggle({ id }: FavoriteGoods) {
    if (!chosen.value.delete(id)) chosen.value.add(id)
  }
  const toggleAll = (isAll: boolean) => (chosen.value = new Set(isAll ? [] : goods.list.map(({ id }) => id)))

  async function forget(gone: FavoriteGoods[]) {
    await fetchData({ url: $api.favorite.remove, method: 'post', data: { goods_ids: gone.map(({ goods_id }) => goods_id) } })
    const ids = new Set(gone.map(({ id }) => id))
    goods.list = goods.list.filter(({ id }) => !ids.has(id))
    chosen.value.clear()
    opened.value = 0
    $tips.showToast('已取消收藏')
    void useUser().refresh()
    await fill()
  }
  const removeOne = useAction((item: FavoriteGoods) => forget([item]))
  const remove = useAction(async () => {
    const gone = chosenGoods.value
    if (await confirm(`确定不再收藏选中的${gone.length}件商品吗？`)) await forget(gone)
  })

  /** The item that was left for its own page, where its mark may have been taken away. */
  let visited: FavoriteGoods | undefined
  function open(item: FavoriteGoods) {
    if (isEditing.value) return toggle(item)
    visited = item
    page.open(goodsPage(item))
  }
  onShow(async () => {
    const item = visited
    visited = undefined
    if (!item) return
    const reply = await $request({ url: $api.favorite.goods, data: { goods_id: item.goods_id }, quiet: true }).catch(() => undefined)
    if (reply?.code === 0) goods.list = goods.list.flatMap((one) => (one.id === item.id ? withIds(reply.data.list) : one))
  })

  return reactive({
    goods, cats, category, state, isRow, isEditing, areAllChosen, opened, removeOne, remove,
    chosenNumber: computed(() => chosenGoods.value.length),
    isChosen, toggleEditing, toggle, toggleAll, open,
    toggleRow: () => void (isRow.value = !isRow.value),
    openAction: ({ id }: FavoriteGoods) => void (opened.value = id),
  })
}

export type FavoriteGoodsList = ReturnType<typeof useFavoriteGoods>
