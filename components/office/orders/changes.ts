import { onBeforeUnmount } from 'vue'
import { $event } from '@/core/base/events'
import { usePage } from '@/core/screens/page'
import { useAction } from '@/core/use/action'

const LATE = 'order-changed-late'

/**
 * Changes an order on a page of its own. Pages below read the order again when they show; "back" may be faster than the
 * answer, though, so then they are told once it has come.
 */
export function useOrderChange(act: () => Promise<unknown>) {
  const page = usePage()
  return useAction(async () => {
    try {
      await act()
    } finally {
      if (!page.isTop.value) $event.trigger(LATE)
    }
  })
}

/** Runs when an order has changed after its page was left. */
export const onLateChange = (run: () => unknown) => onBeforeUnmount($event.listen(LATE, run))
