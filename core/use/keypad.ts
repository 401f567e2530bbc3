import { watch } from 'vue'
import { noteTap } from './action'

/** Milliseconds in which nobody has seen yet that the boxes are empty. */
const BLINK = 300

/**
 * The keys of a pad for a code, `typed` so far. They count as soon as they are touched, because two thumbs that overlap give
 * no clicks. Keyboards and screen readers click without touching.
 */
export function useKeypad(typed: () => string, press: (key: string) => void) {
  let latest = ''
  let emptied = { by: '', at: -Infinity }
  watch(typed, (code) => code || (emptied = { by: latest, at: performance.now() }))

  /** A last key that was hit twice does not begin the next code: it would hide why the code was refused. */
  function take(key: string) {
    if (key === emptied.by && performance.now() - emptied.at < BLINK) return
    emptied.by = ''
    latest = key
    press(key)
  }

  const touched = new Set<string>()
  const eventsOf = (key: string) => ({
    onPointerdown(touch: PointerEvent) {
      if (touch.button) return
      touched.add(key)
      // The tap that has opened the pad may have a second one. Noted, this one does nothing more where the finger lifts after
      // the last key has led on.
      if (noteTap(touch)) take(key)
    },
    onClick({ detail }: MouseEvent) {
      if (!touched.delete(key) || !detail) take(key)
    },
  })
  return { take, eventsOf }
}
