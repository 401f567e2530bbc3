import { computed, ref } from 'vue'
import { $api } from '@/core/backend/api'
import { fetchData } from '@/core/backend/request'
import { onLoad, usePage } from '@/core/screens/page'
import { useLoad } from '@/core/use/load'

/** All levels, and which of them is in front. `first` names the level that shows when the page was asked for none. */
export function useLevels(first: (own: number) => number) {
  const page = usePage()
  const levels = useLoad(
    async () => {
      const { list = [], ...own } = await fetchData({ url: $api.member.levels })
      return { ...own, list }
    },
    ({ list, level }, isFirst) => {
      if (!isFirst) return
      const wanted = Number(page.query.level ?? first(Number(level)))
      index.value = Math.max(0, list.findIndex((one) => Number(one.level) === wanted))
    },
  )
  const index = ref(0)
  const level = computed(() => Number(levels.data?.level ?? 0))
  const detail = computed(() => levels.data?.list[index.value])
  onLoad(levels.run)
  return { levels, index, level, detail }
}
