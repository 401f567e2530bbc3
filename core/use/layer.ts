import { onBeforeUnmount, watch } from 'vue'
import { usePage } from '@/core/screens/page'
import { layOver } from '@/core/screens/stack'

/** Lets the phone's "back" close what lies over the page instead of leaving the page. */
export function useLayer(isOpen: () => boolean, close: () => void) {
  const page = usePage()
  let takeAway: (() => void) | undefined
  function set(isShown: boolean) {
    takeAway?.()
    takeAway = isShown ? layOver(page, close) : undefined
  }
  watch(isOpen, set, { immediate: true })
  onBeforeUnmount(() => set(false))
}
