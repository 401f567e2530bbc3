/**
 * For what must happen once. After a failed try nobody knows what has become of it, so `isStillDue` reads the record
 * before the next one. Answers whether the step was taken now: what the record no longer offers may be the work of the
 * failed try, or somebody else's, and is not to be told as a success.
 */
export function useOnce(isStillDue: () => Promise<boolean>) {
  let isUncertain = false
  return async function take(step: () => Promise<unknown>) {
    const isDue = !isUncertain || (await isStillDue())
    if (isDue) {
      isUncertain = true
      await step()
    }
    isUncertain = false
    return isDue
  }
}
