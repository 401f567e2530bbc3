import { computed, ref } from 'vue'
import { $api } from '@/core/backend/api'
import { fetchData } from '@/core/backend/request'
import { onLoad, usePage } from '@/core/screens/page'
import { useLoad } from '@/core/use/load'

/** All levels, and which of them is in front: where the page was asked for none, the first that `leads` beside one's own. */
export function useLevels(leads: (level: number, own: number) => boolean) {
  const page = usePage()
  const levels = useLoad(
    async ({ quiet }) => {
      const { list = [], ...own } = await fetchData({ url: $api.member.levels, quiet })
      return { ...own, list }
    },
    ({ list, level }, isFirst) => {
      if (!isFirst) return
      const asked = page.query.level
      const isWanted = (one: number) => (asked === undefined ? leads(one, Number(level)) : one === Number(asked))
      index.value = Math.max(0, list.findIndex((one) => isWanted(Number(one.level))))
    },
  )
  const index = ref(0)
  const level = computed(() => Number(levels.data?.level ?? 0))
  const detail = computed(() => levels.data?.list[index.value])
  onLoad(levels.run)
  return { levels, index, level, detail }
}
