import { onBeforeUnmount, watch } from 'vue'
import { usePage } from '@/core/screens/page'

/** Keeps the page from scrolling while something lies over it. Locks are counted: closing one pop-up of two frees nothing. */
export function useScrollLock(isLocked: () => boolean) {
  const { locks } = usePage()
  let mine = false
  function set(wanted: boolean) {
    if (wanted === mine) return
    mine = wanted
    locks.value += wanted ? 1 : -1
  }
  watch(isLocked, set, { immediate: true })
  onBeforeUnmount(() => set(false))
}
