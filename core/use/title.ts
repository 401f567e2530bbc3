import { toValue, watch, watchEffect, type MaybeRefOrGetter } from 'vue'
import { usePage } from '@/core/screens/page'
import { topPage } from '@/core/screens/stack'
import { pageTitle, setNavigationBarTitle } from '@/core/screens/title'
import { useMallConfig } from '@/core/store/mall-config'

/** Shows the page's title while it is on top. `app-layout` does so; pages without that frame call it themselves. */
export function useTitle() {
  const page = usePage()
  const mallConfig = useMallConfig()
  watch(
    [() => topPage.value === page, page.title, () => mallConfig.bar_title, () => mallConfig.mall.name],
    ([isTop, own, titles, mallName]) => {
      if (!isTop) return
      if (own) document.title = own
      else setNavigationBarTitle(titles, page, mallName)
    },
    { immediate: true },
  )
}

/** Names a page that has no title in the table. What the mall calls it comes first, as it does for all other pages. */
export function useOwnTitle(title: MaybeRefOrGetter<string>) {
  const page = usePage()
  const mallConfig = useMallConfig()
  watchEffect(() => page.setTitle(pageTitle(mallConfig.bar_title, page) || toValue(title)))
}
