import { keepInTab, readInTab } from '@/core/base/storage'
import { usePage } from '@/core/screens/page'
import { keptFor, personOn } from '@/core/store/person'
import { whenSeen } from './memory'

/**
 * For a step that must be taken once. Where a try gets no answer, nobody knows whether it has worked. Before the next one,
 * `isStillDue` reads the record, and gets what stood there `before` that try.
 *
 * - With `keptAs`, which names the record, the tab remembers the try until somebody has seen an answer, also when the phone
 *   drops the page or another one is opened for the record.
 * - A step that rejects counts as unanswered. One that was refused for certain resolves with false, and its caller tells why. An
 *   earlier try without an answer stays open then, for it may be the reason of the refusal.
 * - Answers whether the step was taken now. If not, the record had changed already, by the earlier try or by a colleague: that
 *   is not to be told as a success.
 */
export function useOnce<Before>(isStillDue: (before: Before) => Promise<boolean>, keptAs?: string) {
  const page = usePage()
  const key = () => `${keptFor(personOn(page))}once ${keptAs}`
  let unanswered: { before: Before } | undefined
  function note(tried?: { before: Before }) {
    unanswered = tried
    if (keptAs !== undefined) keepInTab(key(), tried)
  }
  return async function take(step: () => Promise<unknown>, before?: Before) {
    const tried = (keptAs === undefined ? undefined : readInTab<typeof unanswered>(key())) ?? unanswered
    const isDue = !tried || (await isStillDue(tried.before))
    let isRefused = false
    if (isDue) {
      note({ before: before as Before })
      isRefused = (await step()) === false
    }
    await whenSeen()
    note(isRefused ? tried : undefined)
    return isDue
  }
}
