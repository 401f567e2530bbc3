import { watch } from 'vue'
import { usePage } from '@/core/screens/page'

/** Keeps the page from scrolling while something lies over it. Locks are counted: closing one pop-up of two frees nothing. */
export function useScrollLock(isLocked: () => boolean) {
  const { locks } = usePage()
  watch(isLocked, (isShown, _, whenGone) => {
    if (!isShown) return
    locks.value++
    whenGone(() => locks.value--)
  }, { immediate: true })
}
