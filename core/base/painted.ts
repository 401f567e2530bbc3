import { pause } from './pause'

/** Resolves once the browser has painted what has changed until now. */
export const painted = () => new Promise<void>((resolve) => requestAnimationFrame(() => setTimeout(resolve)))

/** Runs what nobody waits for, once the phone has nothing else to do, or at the latest after so many milliseconds. */
export const whenIdle = (run: () => void, timeout?: number) =>
  void (globalThis.requestIdleCallback ?? ((later: () => void) => setTimeout(later, 200)))(run, { timeout })

/** Phones whose owner saves data fetch nothing ahead. */
const savesData = () => (navigator as { connection?: { saveData?: boolean } }).connection?.saveData === true

/** Whether a picture that somebody looks at is still on its way. Nothing may be measured in a covered page; see `.page-away`. */
const lacksPictures = () =>
  [...document.images].some((picture) => {
    if (picture.complete || picture.closest('.page-away')) return false
    const { width, top, right, bottom, left } = picture.getBoundingClientRect()
    return width > 0 && bottom > 0 && right > 0 && top < innerHeight && left < innerWidth
  })

/**
 * Runs what is fetched ahead, once the pictures in sight have come: until then the first screen has the line to itself.
 * Those further down would keep a slow line busy for seconds more. Gives a way to call that off.
 */
export function afterPictures(run: () => void) {
  const LOOK = 100
  /** Nobody waits longer for a picture that hangs while nothing else comes. */
  const PATIENCE = 800
  let timer: ReturnType<typeof setTimeout>
  function look() {
    const lastReply = Math.max(0, ...performance.getEntriesByType('resource').map((entry) => entry.startTime + entry.duration))
    if (lacksPictures() && lastReply + PATIENCE > performance.now()) timer = setTimeout(look, LOOK)
    else run()
  }
  if (!savesData()) timer = setTimeout(look, LOOK)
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
