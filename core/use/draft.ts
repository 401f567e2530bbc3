import { computed, onBeforeUnmount, ref } from 'vue'
import { forgetInTab, inTab, keepInTab, readInTab } from '@/core/base/storage'
import { readAddress } from '@/core/screens/address'
import { onShow, usePage } from '@/core/screens/page'
import { addressOfPage, pages, type OpenPage } from '@/core/screens/stack'
import { keptFor, personOn } from '@/core/store/person'
import { whenPutAside } from './memory'

/** A page that works on records of the one below belongs to that, whose address says what they are of. */
function placeOf(page: OpenPage): string {
  const below = pages[pages.indexOf(page) - 1]
  return below?.lent ? `${placeOf(below)} ${addressOfPage(page)}` : addressOfPage(page)
}

/** Counts what was written and removed, since nobody can watch the storage itself. */
const changes = ref(0)

/**
 * Keeps a long form for its tab: phones load pages anew while another app is open, for one the camera. Whenever nobody
 * looks any more, or the page closes unasked, `read` gives what is worth keeping. `found` is what was left here earlier,
 * `unsaved` are the routes of the pages for this form where something else was; whoever saves the form or gives it up
 * calls `drop`, which ends all of them. A form that `isLent` is a part of the record below, and useless without that; `name`
 * tells several forms of one page apart.
 */
export function useDraft<Draft extends object>(read: () => Draft | undefined, { isLent = false, name = '' } = {}) {
  const page = usePage()
  const place = `${isLent ? placeOf(page) : addressOfPage(page)}${name && `#${name}`}`
  let person = personOn(page)
  const keyNow = () => keptFor(person) + place
  /** How the names begin under which the pages that it has opened keep theirs. */
  const above = () => `${keyNow()} `
  let isOver = false
  function keep() {
    // Whoever was a guest when the page opened may have signed in since. Without a merchant's name, a draft might be any merchant's.
    person ||= personOn(page)
    const draft = person !== '' && !isOver ? read() : undefined
    keepInTab(keyNow(), draft)
    changes.value++
    return draft !== undefined
  }
  function drop() {
    isOver = true
    forgetInTab(above())
    keep()
  }
  whenPutAside(keep)
  // Whoever signs in on the way fills it in from then on, and nobody else is to find it.
  onShow(() => void (person ||= personOn(page)))
  // A form can also be left for another tab of its page, and come back there.
  page.isUnsent = false
  onBeforeUnmount(() => {
    if (keep()) page.isUnsent = true
  })
  // A guest's draft is only for whoever comes back to the page: the next guest on this phone must not find it.
  const found = person || page.isReopened ? readInTab<Draft>(keyNow()) : undefined
  page.isResumed ||= found !== undefined
  const unsaved = computed(() => {
    void changes.value
    const names = inTab((storage) => Object.keys(storage).filter((name) => name.startsWith(above()))) ?? []
    return names.map((name) => readAddress(name.split(' ').at(-1)!).route)
  })
  return { found, unsaved, keep, drop }
}
