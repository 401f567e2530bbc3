import { watch } from 'vue'
import { usePage } from '@/core/screens/page'
import { layOver } from '@/core/screens/stack'

/** Lets the phone's "back" close what lies over the page instead of leaving the page. */
export function useLayer(isOpen: () => boolean, close: () => void) {
  const page = usePage()
  watch(isOpen, (isShown, _, whenGone) => {
    if (isShown) whenGone(layOver(page, close))
  }, { immediate: true })
}
