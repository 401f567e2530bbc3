import { onBeforeUnmount, onMounted } from 'vue'
import { siteInfo } from '@/core/base/site'
import { usePage } from '@/core/screens/page'
import { addressOf } from '@/core/screens/stack'
import { personOn } from '@/core/store/person'

/** The tab's own storage. Where it is full or forbidden, a form is only as safe as without it. */
function withStorage<T>(use: (storage: Storage) => T): T | undefined {
  try {
    return use(sessionStorage)
  } catch {
    return undefined
  }
}

/**
 * Keeps a long form for its tab: phones load pages anew while another app is open, for one the camera. Whenever nobody
 * looks any more, or the page closes unasked, `read` gives what is worth keeping. `found` is what was left here earlier;
 * whoever saves the form or gives it up calls `drop`.
 */
export function useDraft<Draft extends object>(read: () => Draft | undefined) {
  const page = usePage()
  const person = personOn(page)
  const key = `DRAFT_${siteInfo.id}_${person}_${addressOf(page)}`
  let isOver = false
  function keep() {
    // Without a name on it, a draft might be anybody's.
    const draft = person && !isOver ? read() : undefined
    withStorage((storage) => (draft ? storage.setItem(key, JSON.stringify(draft)) : storage.removeItem(key)))
  }
  function drop() {
    isOver = true
    keep()
  }
  const keepHidden = () => void (document.hidden && keep())
  onMounted(() => {
    document.addEventListener('visibilitychange', keepHidden)
    addEventListener('pagehide', keep)
  })
  onBeforeUnmount(() => {
    document.removeEventListener('visibilitychange', keepHidden)
    removeEventListener('pagehide', keep)
    keep()
  })
  const found = withStorage((storage) => JSON.parse(storage.getItem(key)!) as Draft | null)
  return { found: found ?? undefined, drop }
}
