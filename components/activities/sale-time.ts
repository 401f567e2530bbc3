import { computed, reactive, watch } from 'vue'
import { pause } from '@/core/base/pause'
import { timeOf, twoDigits } from '@/core/base/time'
import { unasked } from '@/core/base/unasked'
import { usePage } from '@/core/screens/page'
import { useAction } from '@/core/use/action'
import { useCountdown, type TimeLeft } from '@/core/use/countdown'
import { whenSeen } from '@/core/use/memory'

export type SalePhase = 'before' | 'running' | 'ended'

/** Where a sale stood when its record came. Back ends number this in several ways; pages turn it into this form on arrival. */
export interface SaleState {
  phase: SalePhase
  /** When it starts or, once it runs, ends; nothing for a sale without an end. */
  until?: string
}

/** The state of a sale that only tells its times; one without an end goes on. */
export function saleBetween(start?: string, end?: string): SaleState {
  const now = Date.now()
  if (timeOf(start) > now) return { phase: 'before', until: start }
  return { phase: timeOf(end) <= now ? 'ended' : 'running', until: end }
}

export interface SaleTime {
  phase: SalePhase
  /** Until it starts or ends; nothing where there is nothing to wait for. */
  left: TimeLeft | undefined
}

/**
 * How often the record is read once its time has come; each pause is about a second longer than the one before. For a start
 * people wait: three minutes, since phones may be ahead, and a back end that all ask at once refuses some.
 */
const TRIES = { before: 20, running: 4, ended: 0 }
/** Hardly a phone is further ahead than this; see `core/store/mall-clock.ts`. Records may go on naming a start that is long past. */
const QUARTER = 900_000

/**
 * Follows a sale while one looks. Its end shuts it at once; whatever else comes next, such as its start, is for the back
 * end to say, so `reload` reads the record again.
 */
export function useSaleTime(state: () => SaleState | undefined, reload: () => Promise<unknown>): SaleTime {
  const page = usePage()
  const until = () => (state()?.phase === 'ended' ? 0 : timeOf(state()?.until))
  const isDue = () => page.isTop.value && until() > 0 && until() <= Date.now()
  const ask = useAction(async () => {
    for (let tries = 1; isDue() && tries <= TRIES[state()!.phase]; tries++) {
      await unasked(reload)
      await whenSeen()
      // Phones that began together are not to come back together.
      await pause((tries - 0.5 + Math.random()) * 1000)
    }
  })
  const left = useCountdown(until, ask.run)
  // By the clock of a phone that is ahead, the start may have passed when somebody comes.
  watch(
    () => state()?.phase === 'before' && isDue() && Date.now() - until() < QUARTER,
    (isLate) => isLate && void pause(1000).then(ask.run),
  )

  const phase = computed<SalePhase>(() => {
    const { phase = 'before' } = state() ?? {}
    return phase === 'running' && until() > 0 && left.value.total === 0 ? 'ended' : phase
  })
  return reactive({ phase, left: computed(() => (until() > 0 && phase.value !== 'ended' ? left.value : undefined)) })
}

/** Such as 1天2:03:04 or 0:00:45. */
export const leftText = ({ days, hours, minutes, seconds }: TimeLeft) =>
  `${days ? `${days}天` : ''}${hours}:${twoDigits(minutes)}:${twoDigits(seconds)}`
