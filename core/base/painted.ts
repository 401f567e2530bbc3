/** Resolves once the browser has painted what has changed until now. */
export const painted = () => new Promise<void>((resolve) => requestAnimationFrame(() => setTimeout(resolve)))

/** Resolves after so many milliseconds. */
export const pause = (duration: number) => new Promise<void>((resolve) => setTimeout(resolve, duration))

/** Runs what nobody waits for, once the phone has nothing else to do, or at the latest after so many milliseconds. */
export const whenIdle = (run: () => void, timeout?: number) =>
  void (globalThis.requestIdleCallback ?? ((later: () => void) => setTimeout(later, 200)))(run, { timeout })

/** Phones whose owner saves data fetch nothing ahead. */
const savesData = () => (navigator as { connection?: { saveData?: boolean } }).connection?.saveData === true

/**
 * Runs what is fetched ahead, once nothing has come over the line for so many milliseconds: the first screen has it to
 * itself. Gives a way to call that off.
 */
export function whenLineRests(run: () => void, quiet: number) {
  let timer: ReturnType<typeof setTimeout>
  function look() {
    const lastReply = Math.max(0, ...performance.getEntriesByType('resource').map((entry) => entry.startTime + entry.duration))
    const wait = lastReply + quiet - performance.now()
    if (wait > 0) timer = setTimeout(look, wait)
    else run()
  }
  if (!savesData()) look()
  return () => clearTimeout(timer)
}

/** Between two strokes of scrolling nobody pauses for longer than this. */
const REST = 500
let movedAt = -REST
globalThis.addEventListener?.('scroll', () => (movedAt = performance.now()), { capture: true, passive: true })

/** Resolves once nothing scrolls any more. New code and styles would hold up what moves under the finger. */
export async function atRest() {
  while (performance.now() - movedAt < REST) await pause(REST)
}
