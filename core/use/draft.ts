import { computed, onBeforeUnmount, onMounted, ref } from 'vue'
import { forgetInTab, inTab } from '@/core/base/storage'
import { readAddress } from '@/core/screens/address'
import { usePage } from '@/core/screens/page'
import { addressOf, pages, type OpenPage } from '@/core/screens/stack'
import { DRAFTS, personOn } from '@/core/store/person'

/** A page that works on records of the one below belongs to that, whose address says what they are of. */
function placeOf(page: OpenPage): string {
  const below = pages[pages.indexOf(page) - 1]
  return below?.lent ? `${placeOf(below)} ${addressOf(page)}` : addressOf(page)
}

/** Counts what was written and removed, since nobody can watch the storage itself. */
const changes = ref(0)

/**
 * Keeps a long form for its tab: phones load pages anew while another app is open, for one the camera. Whenever nobody
 * looks any more, or the page closes unasked, `read` gives what is worth keeping. `found` is what was left here earlier,
 * `unsaved` are the routes of the pages for this form where something else was; whoever saves the form or gives it up
 * calls `drop`, which ends all of them.
 */
export function useDraft<Draft extends object>(read: () => Draft | undefined) {
  const page = usePage()
  const person = personOn(page)
  const key = `${DRAFTS}${person}_${placeOf(page)}`
  /** How the names begin under which the pages that it has opened keep theirs. */
  const above = `${key} `
  let isOver = false
  function keep() {
    // Without a name on it, a draft might be anybody's.
    const draft = person && !isOver ? read() : undefined
    inTab((storage) => (draft ? storage.setItem(key, JSON.stringify(draft)) : storage.removeItem(key)))
    changes.value++
  }
  function drop() {
    isOver = true
    forgetInTab(above)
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
  const found = inTab((storage) => JSON.parse(storage.getItem(key)!) as Draft | null)
  const unsaved = computed(() => {
    void changes.value
    const names = inTab((storage) => Object.keys(storage).filter((name) => name.startsWith(above))) ?? []
    return names.map((name) => readAddress(name.split(' ').at(-1)!).route)
  })
  return { found: found ?? undefined, unsaved, drop }
}
