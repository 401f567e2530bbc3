import { computed, ref, watch, type ComputedRef } from 'vue'
import { twoDigits } from '@/core/base/time'
import { usePage } from '@/core/screens/page'
import { topPage } from '@/core/screens/stack'

export interface TimeLeft {
  /** Milliseconds, never negative. */
  total: number
  days: number
  hours: number
  minutes: number
  seconds: number
}

export function splitTime(milliseconds: number): TimeLeft {
  const total = Math.max(0, milliseconds || 0)
  const left = Math.ceil(total / 1000)
  return {
    total,
    days: Math.floor(left / 86400),
    hours: Math.floor(left / 3600) % 24,
    minutes: Math.floor(left / 60) % 60,
    seconds: left % 60,
  }
}

/** Hours, minutes and seconds as a clock shows them; days count as hours. */
export const clockDigits = ({ days, hours, minutes, seconds }: TimeLeft) => [days * 24 + hours, minutes, seconds].map(twoDigits)

const now = ref(Date.now())
let tickers = 0
let timer: ReturnType<typeof setInterval> | undefined

/** All countdowns share one clock, so that they change together; it stops when nobody looks. */
function startClock() {
  now.value = Date.now()
  if (tickers++ === 0) timer = setInterval(() => (now.value = Date.now()), 1000)
}
function stopClock() {
  if (--tickers === 0) clearInterval(timer)
}

/** A back end that only tells that a moment will come, as 1, would otherwise be asked every second. */
const AGAIN = { within: 10_000, atMost: 3 }

/**
 * The time left until a moment (milliseconds since 1970; NaN or 0 for none). It follows the clock, not its ticks,
 * so it is right when the phone wakes. It rests while the page is covered, and `ended` runs once at zero.
 */
export function useCountdown(end: () => number, ended?: () => void): ComputedRef<TimeLeft> {
  const page = usePage()
  // The clock has stood still while nobody looked.
  if (!tickers) now.value = Date.now()
  const isRunning = computed(() => topPage.value === page && end() > now.value)
  watch([() => topPage.value === page, end], () => (now.value = Date.now()), { flush: 'sync' })
  // A moment that passes while the page is covered is told when the page shows again.
  let isDue = false
  let toldAt = 0
  let times = 0
  watch(isRunning, (running, _, whenGone) => {
    if (!running) return
    isDue = true
    startClock()
    whenGone(stopClock)
  }, { immediate: true })
  watch(
    () => topPage.value === page && end() > 0 && end() <= now.value,
    (isOver) => {
      if (!isOver || !isDue) return
      isDue = false
      times = Date.now() - toldAt < AGAIN.within ? times + 1 : 1
      toldAt = Date.now()
      if (times <= AGAIN.atMost) ended?.()
    },
  )
  // Another page's countdown may keep the clock going.
  return computed<TimeLeft>((before) => (before && topPage.value !== page ? before : splitTime(end() - now.value)))
}
