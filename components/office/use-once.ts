/**
 * For what must happen once. After a failed try nobody knows what has become of it, so `isStillDue` reads the record
 * before the next one.
 */
export function useOnce(isStillDue: () => Promise<boolean>) {
  let isUncertain = false
  return async function take(step: () => Promise<unknown>) {
    if (!isUncertain || (await isStillDue())) {
      isUncertain = true
      await step()
    }
    isUncertain = false
  }
}
