import { keepInTab, readInTab } from '@/core/base/storage'
import { usePage } from '@/core/screens/page'
import { keptFor, personOn } from '@/core/store/person'
import { whenSeen } from '@/core/use/memory'

/**
 * For what must happen once. After a failed try nobody knows what has become of it, so `isStillDue` reads the record
 * before the next one, and gets what stood there `before` the failed one. With `keptAs`, which names the record, the tab
 * keeps that until somebody has seen an answer: also where the phone drops the page, or another one is opened meanwhile.
 * A refusal is an answer only where the step resolves with false, and is told afterwards: some rejections leave everybody in
 * doubt. It doesn't settle an earlier doubt, since what the failed try has changed may be its reason.
 * Answers whether the step was taken now: what the record no longer offers may be the work of the failed try, or somebody
 * else's, and is not to be told as a success.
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
