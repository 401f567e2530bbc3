import { $api } from '@/core/backend/api'
import { fetchData } from '@/core/backend/request'
import { hideBarLoading, showBarLoading } from '@/core/device/dialogs'
import type { CatDisplay, CatItem } from '@/core/records/category'

const KEPT_FOR = 10 * 60_000
let kept: { list: CatItem[]; cat_style: CatDisplay } | undefined
let keptAt = 0

/** The categories. Tabs take each other's place, so whoever comes back soon finds them at once. */
export async function loadCategories() {
  if (kept && Date.now() - keptAt < KEPT_FOR) return kept
  showBarLoading()
  try {
    kept = await fetchData({ url: $api.cat.list })
    keptAt = Date.now()
    return kept
  } finally {
    hideBarLoading()
  }
}
