import { onBeforeUnmount } from 'vue'
import { $event } from '@/core/base/events'
import { readId } from '@/core/base/id'
import { usePage, type Page } from '@/core/screens/page'
import { useAction } from './action'

const LATE = 'record-changed-late'

/**
 * Changes a record from a page of its own. Pages below read the record again when they show; "back" may be faster than
 * the answer, though, so then they are told once it has come.
 */
export async function changeFrom<Result>(page: Page, act: () => Promise<Result>): Promise<Result> {
  try {
    return await act()
  } finally {
    if (!page.isTop.value) $event.trigger(LATE, readId(page.query.id))
  }
}

export function useChange(act: () => Promise<unknown>) {
  const page = usePage()
  return useAction(() => changeFrom(page, act))
}

/** Runs when a record has changed after its page was left, whose address names it by `id`. */
export const onLateChange = (run: (id: number) => unknown) => onBeforeUnmount($event.listen(LATE, run))
