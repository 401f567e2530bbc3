import { useMemory } from '@/core/use/memory'

/**
 * For what must happen once. After a failed try nobody knows what has become of it, so `isStillDue` reads the record
 * before the next one, and gets what stood there `before` the failed one. With `keptAs` the tab keeps that, and it goes
 * the same way when the phone loads the page anew meanwhile. Answers whether the step was taken now: what the record no
 * longer offers may be the work of the failed try, or somebody else's, and is not to be told as a success.
 */
export function useOnce<Before>(isStillDue: (before: Before) => Promise<boolean>, keptAs?: string) {
  const memory = keptAs === undefined ? undefined : useMemory<{ before: Before }>(keptAs)
  let unanswered = memory?.found
  function note(tried?: { before: Before }) {
    unanswered = tried
    memory?.keep(tried)
  }
  return async function take(step: () => Promise<unknown>, before?: Before) {
    const isDue = !unanswered || (await isStillDue(unanswered.before))
    if (isDue) {
      note({ before: before as Before })
      await step()
    }
    note()
    return isDue
  }
}
