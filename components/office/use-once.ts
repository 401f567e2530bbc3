import { inTab } from '@/core/base/storage'
import { usePage } from '@/core/screens/page'
import { keptFor, personOn } from '@/core/store/person'
import { whenSeen } from '@/core/use/memory'

/**
 * For what must happen once. After a failed try nobody knows what has become of it, so `isStillDue` reads the record
 * before the next one, and gets what stood there `before` the failed one. With `keptAs`, which names the record, the tab
 * keeps that until somebody has seen an answer: also where the phone drops the page, or another one is opened meanwhile.
 * Answers whether the step was taken now: what the record no longer offers may be the work of the failed try, or somebody
 * else's, and is not to be told as a success.
 */
export function useOnce<Before>(isStillDue: (before: Before) => Promise<boolean>, keptAs?: string) {
  const page = usePage()
  const key = () => `${keptFor(personOn(page))}once ${keptAs}`
  let unanswered: { before: Before } | undefined
  const read = () => (keptAs === undefined ? unanswered : inTab((storage) => JSON.parse(storage.getItem(key())!) as typeof unanswered | null))
  function note(tried?: { before: Before }) {
    unanswered = tried
    if (keptAs !== undefined) inTab((storage) => (tried ? storage.setItem(key(), JSON.stringify(tried)) : storage.removeItem(key())))
  }
  return async function take(step: () => Promise<unknown>, before?: Before) {
    const tried = read() ?? unanswered
    const isDue = !tried || (await isStillDue(tried.before))
    if (isDue) {
      note({ before: before as Before })
      await step()
    }
    await whenSeen()
    note()
    return isDue
  }
}
