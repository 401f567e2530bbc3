import { watchEffect } from 'vue'
import { usePage } from '@/core/screens/page'

/** Runs something again and again while the page is on top, each time after so many milliseconds; with 0 it rests. */
export function useTurns(every: () => number, turn: () => void) {
  const page = usePage()
  watchEffect((whenGone) => {
    const pause = page.isTop.value ? every() : 0
    if (!pause) return
    const timer = setInterval(turn, pause)
    whenGone(() => clearInterval(timer))
  })
}
