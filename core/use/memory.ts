import { onBeforeUnmount, onMounted } from 'vue'
import { keepInTab, readInTab } from '@/core/base/storage'
import { onShow, usePage } from '@/core/screens/page'
import { addressOfPage } from '@/core/screens/stack'
import { keptFor, personOn } from '@/core/store/person'

/** Runs whenever nobody looks any more: the phone may drop the page then, and load it anew without another word. */
export function whenPutAside(run: () => void) {
  const hidden = () => void (document.hidden && run())
  onMounted(() => {
    document.addEventListener('visibilitychange', hidden)
    addEventListener('pagehide', run)
  })
  onBeforeUnmount(() => {
    document.removeEventListener('visibilitychange', hidden)
    removeEventListener('pagehide', run)
  })
}

/**
 * Waits until somebody looks. The phone may drop the page before, and with it whatever was told: until then, nothing may forget
 * what was sent or bought.
 */
export const whenSeen = () =>
  new Promise<void>((resolve) => {
    if (!document.hidden) return resolve()
    document.addEventListener('visibilitychange', function look() {
      if (document.hidden) return
      document.removeEventListener('visibilitychange', look)
      resolve()
    })
  })

export interface Memory<T> {
  /** What the page had kept before the phone loaded it anew. */
  found: T | undefined
  /** Keeps this in place of what was kept before; nothing, where that is over. */
  keep: (value: T | undefined) => void
}

/**
 * What a page knows again when the phone loads it anew. It ends when the page is left, so that one which is opened by a tap
 * begins afresh; but where a form goes on that was half filled in, so does what the page knew of it. `read` gives what is to
 * be kept whenever nobody looks any more. Nothing is kept for guests, unless the page is there for them.
 */
export function useMemory<T>(name: string, read?: () => T | undefined, { forGuests = false } = {}): Memory<T> {
  const page = usePage()
  const keyOf = (person: string | number) => keptFor(person) + name + addressOfPage(page)
  let owner = personOn(page)
  const goesOn = page.isReopened || page.isResumed
  const found = goesOn ? readInTab<T>(keyOf(owner)) : undefined

  let isLeft = false
  /** Whoever was a guest when the page opened may have signed in since. */
  function keep(value: T | undefined) {
    // What a closed page still learns is no business of the next one at its address.
    if (isLeft) return
    const person = personOn(page)
    keepInTab(keyOf(person), person || forGuests ? value : undefined)
  }
  if (!goesOn) keep(undefined)
  onShow(() => void (owner ||= personOn(page)))
  if (read) whenPutAside(() => keep(read()))
  onBeforeUnmount(() => {
    // Somebody else may have signed in, whose page this is not.
    if (!page.isUnsent || (owner && personOn(page) !== owner)) keep(undefined)
    else if (read) keep(read())
    isLeft = true
  })
  return { found, keep }
}
