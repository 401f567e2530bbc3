import { onBeforeUnmount, onMounted } from 'vue'
import { forgetInTab, inTab } from '@/core/base/storage'
import { usePage } from '@/core/screens/page'
import { addressOf, pages, type OpenPage } from '@/core/screens/stack'
import { DRAFTS, personOn } from '@/core/store/person'

/** A page that works on records of the one below belongs to that, whose address says what they are of. */
function placeOf(page: OpenPage): string {
  const below = pages[pages.indexOf(page) - 1]
  return below?.lent ? `${placeOf(below)} ${addressOf(page)}` : addressOf(page)
}

/**
 * Keeps a long form for its tab: phones load pages anew while another app is open, for one the camera. Whenever nobody
 * looks any more, or the page closes unasked, `read` gives what is worth keeping. `found` is what was left here earlier;
 * whoever saves the form or gives it up calls `drop`.
 */
export function useDraft<Draft extends object>(read: () => Draft | undefined) {
  const page = usePage()
  const person = personOn(page)
  const key = `${DRAFTS}${person}_${placeOf(page)}`
  let isOver = false
  function keep() {
    // Without a name on it, a draft might be anybody's.
    const draft = person && !isOver ? read() : undefined
    inTab((storage) => (draft ? storage.setItem(key, JSON.stringify(draft)) : storage.removeItem(key)))
    return draft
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
    if (keep()) return
    // Nobody will ask for what was typed on the pages that it has opened.
    forgetInTab(`${key} `)
  })
  const found = inTab((storage) => JSON.parse(storage.getItem(key)!) as Draft | null)
  return { found: found ?? undefined, drop }
}
