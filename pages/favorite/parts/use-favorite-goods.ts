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
const told = (list: FavoriteGoods[]) => list.map((one) => ({ ...one, id: one.id ?? one.goods_id }))

/** The marked goods: which of them show, which are chosen in manage mode, and which row stands open. */
export function useFavoriteGoods() {
  const page = usePage()
  const cats = ref<{ id: number; name: string }[]>([])
  /** The chosen category and state, 0 for all. */
  const leftSet = ref(0)
  const rightSet = ref(0)
  const goods: PagedList<FavoriteGoods> = usePagedList(
    async (number) => {
      const before = number > 1 ? goods.list.at(-1)?.id : undefined
      const reply = await fetchData({ url: $api.favorite.goods, data: { cat_id: leftSet.value, status: rightSet.value, before } })
      cats.value = reply.cats ?? []
      return { ...reply, list: told(reply.list) }
    },
    { startsAtTop: true },
  )
  watch([leftSet, rightSet], goods.restart)

  const listStyle = ref(true)
  /** Whether manage mode is on. */
  const touch = ref(false)
  const chosen = ref(new Set<number>())
  const opened = ref(0)
  const isTouched = ({ id }: FavoriteGoods) => chosen.value.has(id)
  const touched = computed(() => goods.list.filter(isTouched))
  const allTouch = computed(() => goods.list.length > 0 && touched.value.length === goods.list.length)

  function edit() {
    touch.value = !touch.value
    chosen.value.clear()
    opened.value = 0
  }
  function setTouch({ id }: FavoriteGoods) {
    if (!chosen.value.delete(id)) chosen.value.add(id)
  }
  const setTouchA = (isAll: boolean) => (chosen.value = new Set(isAll ? [] : goods.list.map(({ id }) => id)))

  async function forget(gone: FavoriteGoods[]) {
    await fetchData({ url: $api.favorite.remove, method: 'post', data: { goods_ids: gone.map(({ goods_id }) => goods_id) } })
    const ids = new Set(gone.map(({ id }) => id))
    goods.list = goods.list.filter(({ id }) => !ids.has(id))
    chosen.value.clear()
    opened.value = 0
    $tips.showToast('已取消收藏')
    void useUser().refresh()
    await nextTick()
    if (isNearEnd(page)) await goods.more()
  }
  const del = useAction((item: FavoriteGoods) => forget([item]))
  const remove = useAction(async () => {
    const gone = touched.value
    if (await confirm(`确定不再收藏选中的${gone.length}件商品吗？`)) await forget(gone)
  })

  /** The item that was left for its own page, where its mark may have been taken away. */
  let visited: FavoriteGoods | undefined
  function routeUrl(item: FavoriteGoods) {
    if (touch.value) return setTouch(item)
    visited = item
    page.open(goodsPage(item))
  }
  onShow(async () => {
    const item = visited
    visited = undefined
    if (!item) return
    const reply = await $request({ url: $api.favorite.goods, data: { goods_id: item.goods_id }, quiet: true }).catch(() => undefined)
    if (reply?.code === 0) goods.list = goods.list.flatMap((one) => (one.id === item.id ? told(reply.data.list) : one))
  })

  return reactive({
    goods, cats, leftSet, rightSet, listStyle, touch, allTouch, opened, del, remove,
    touchNumber: computed(() => touched.value.length),
    isTouched, edit, setTouch, setTouchA, routeUrl,
    setListStyle: () => void (listStyle.value = !listStyle.value),
    openAction: ({ id }: FavoriteGoods) => void (opened.value = id),
  })
}

export type FavoriteGoodsList = ReturnType<typeof useFavoriteGoods>
