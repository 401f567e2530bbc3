import { computed, reactive, watch } from 'vue'
import { $api } from '@/core/backend/api'
import { fetchData } from '@/core/backend/request'
import type { GiftConfig } from '@/core/records/gift'
import { onLoad } from '@/core/screens/page'
import { useLoad } from '@/core/use/load'
import '@/core/styles/gift-themes.css'

/** What an earlier page has learned; with it the next one shows at once. */
let known: (GiftConfig & { theme: string }) | undefined

/** How the mall lets people send gifts, with the theme that all gift screens wear. */
export function useGiftConfig() {
  const config = useLoad(async () => {
    const { theme, type = [], ...config } = await fetchData({ url: $api.gift.config })
    return { ...config, type, theme: theme || 'taste-red-gift' }
  })
  config.data = known
  watch(() => config.data, (data) => (known = data))
  onLoad(config.run)
  return reactive({ load: config, data: computed(() => config.data), theme: computed(() => config.data?.theme ?? '') })
}
