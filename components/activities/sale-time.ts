import { computed, reactive } from 'vue'
import { timeOf, twoDigits } from '@/core/base/time'
import { usePage } from '@/core/screens/page'
import { useCountdown, type TimeLeft } from '@/core/use/countdown'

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

/** How often the record is read once its time has come; each pause is a second longer than the one before. */
const TRIES = 4

/**
 * Follows a sale while one looks. Its end shuts it at once; whatever else comes next, such as its start, is for the back
 * end to say, so `reload` reads the record again. Phones are often some seconds ahead, hence more than one try.
 */
export function useSaleTime(state: () => SaleState | undefined, reload: () => Promise<unknown>): SaleTime {
  const page = usePage()
  const until = () => (state()?.phase === 'ended' ? 0 : timeOf(state()?.until))
  const left = useCountdown(until, () => void changed())

  async function changed() {
    const known = () => `${state()?.phase} ${state()?.until}`
    const old = known()
    for (let tries = 1; tries <= TRIES && known() === old && page.isTop.value; tries++) {
      await reload()
      await new Promise((resolve) => setTimeout(resolve, tries * 1000))
    }
  }

  const phase = computed<SalePhase>(() => {
    const { phase = 'before' } = state() ?? {}
    return phase === 'running' && until() > 0 && left.value.total === 0 ? 'ended' : phase
  })
  return reactive({ phase, left: computed(() => (until() > 0 && phase.value !== 'ended' ? left.value : undefined)) })
}

/** Such as 1天2:03:04 or 0:00:45. */
export const leftText = ({ days, hours, minutes, seconds }: TimeLeft) =>
  `${days ? `${days}天` : ''}${hours}:${twoDigits(minutes)}:${twoDigits(seconds)}`
