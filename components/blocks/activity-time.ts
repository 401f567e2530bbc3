import { computed, inject, type InjectionKey } from 'vue'
import { timeOf, twoDigits } from '@/core/base/time'
import { useCountdown, type TimeLeft } from '@/core/use/countdown'

/** What is said of an activity in each phase, before the time that is left. */
export const phaseWords = { before: '距开始', during: '距结束', over: '已结束', open: '' }
export type ActivityPhase = keyof typeof phaseWords

/** What the page does when an activity on it has begun or ended, since its record may tell of the next one. */
export const activityTurned: InjectionKey<() => void> = Symbol('activity')

/**
 * Counts down to an activity's start and, from then on, to its end. Without a start it is under way already, and without an
 * end it stays so: it is open.
 */
export function useActivityTime(period: () => { start?: string; end?: string }) {
  const turned = inject(activityTurned, undefined)
  const untilStart = useCountdown(() => timeOf(period().start), turned)
  const untilEnd = useCountdown(() => timeOf(period().end), turned)
  const phase = computed<ActivityPhase>(() => {
    if (untilStart.value.total > 0) return 'before'
    if (!timeOf(period().end)) return 'open'
    return untilEnd.value.total > 0 ? 'during' : 'over'
  })
  const left = computed(() => (phase.value === 'before' ? untilStart.value : untilEnd.value))
  return { phase, left }
}

/** Days only when there are any. */
export const countdownText = ({ days, hours, minutes, seconds }: TimeLeft) =>
  `${days ? `${days}天` : ''}${[hours, minutes, seconds].map(twoDigits).join(':')}`
