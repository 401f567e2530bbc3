/** Resolves once the browser has painted what has changed until now. */
export const painted = () => new Promise<void>((resolve) => requestAnimationFrame(() => setTimeout(resolve)))

/** Resolves after so many milliseconds. */
export const pause = (duration: number) => new Promise<void>((resolve) => setTimeout(resolve, duration))

/** Runs what nobody waits for, once the phone has nothing else to do, or at the latest after so many milliseconds. */
export const whenIdle = (run: () => void, timeout?: number) =>
  void (globalThis.requestIdleCallback ?? ((later: () => void) => setTimeout(later, 200)))(run, { timeout })

/** Longer than this nobody pauses between two strokes. */
const REST = 500
let movedAt = -REST
globalThis.addEventListener?.('scroll', () => (movedAt = performance.now()), { capture: true, passive: true })

/** Resolves once nothing scrolls any more. New code and styles would hold up what moves under the finger. */
export async function atRest() {
  while (performance.now() - movedAt < REST) await pause(REST)
}
