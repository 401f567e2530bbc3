import { reactive, ref } from 'vue'
import type { ErrorReport } from '@/core/backend/request'
import { $tips } from '@/core/base/dialogs'
import { Gone, offerFreshPage } from '@/core/screens/arrival'
import { topPage, type OpenPage } from '@/core/screens/stack'

/** Whether the visitor already knows of a failure, so that callers only tidy up. Of errors in the program, nobody has told them. */
export const wasTold = (reason: unknown) => !(reason instanceof Error)

/** Whether a call came back without data. The request layer does not tell the visitor of that. */
export const isEmptyReply = (reason: unknown): reason is ErrorReport => (reason as ErrorReport | undefined)?.isEmpty === true

export const GONE = '数据不存在'

/** Tells of a failure that nobody has told: a tap must not end in silence. */
export function tellUntold(reason: unknown) {
  if (reason instanceof Gone) void offerFreshPage()
  else if (isEmptyReply(reason) && reason.isGone) $tips.showToast(GONE)
  else if (!wasTold(reason) || isEmptyReply(reason)) $tips.showToast('出了点问题，请重试')
}

/** A second tap on the same place that follows so closely belongs to the first, in milliseconds and pixels. */
const DOUBLE_TAP = { time: 300, distance: 24 }
const NO_TAP = { timeStamp: -Infinity, clientX: 0, clientY: 0 }
let lastTap: Pick<MouseEvent, 'timeStamp' | 'clientX' | 'clientY'> = NO_TAP
/** Whether what that tap has started was answered. What lies under the finger may mean something else by now. */
let wasAnswered = false
/** The button that it has hit. Once that is gone, something else lies there, which nobody sees while tapping on. */
let hit: Element | undefined
let latest = -Infinity

/** Takes note of a tap. False for one that belongs to the tap before, and means nothing of its own. */
export function noteTap(tap: MouseEvent): boolean {
  const isNear = Math.hypot(tap.clientX - lastTap.clientX, tap.clientY - lastTap.clientY) < DOUBLE_TAP.distance
  const isGone = hit?.isConnected === false
  const isSecond = isNear && (isGone || wasAnswered) && tap.timeStamp - (isGone ? latest : lastTap.timeStamp) < DOUBLE_TAP.time
  latest = tap.timeStamp
  if (isSecond) return false
  lastTap = tap
  wasAnswered = false
  // A key has no place on the screen, nor has what opens by itself, such as the choice of a picture.
  const target = tap.type !== 'click' || tap.detail ? (tap.target as Element) : undefined
  hit = target?.closest('a, button, label, [tabindex]') ?? target
  return true
}

/** Until then, taps on that page mean nothing. */
let rest: { page?: OpenPage; until: number } = { until: 0 }
/** Rows that move by themselves come under a finger that is on its way to another one. Tabs, bars and search fields stay where they are. */
export const restTaps = (page: OpenPage) => void (rest = { page, until: performance.now() + 500 })

function passOverSecondTap(tap: MouseEvent) {
  const isResting = rest.page === topPage.value && tap.timeStamp < rest.until
  const isAtRest = isResting && !(tap.target as Element).closest('[role=tab], nav, header:not(article header), [role=search]')
  if (!isAtRest && noteTap(tap)) return
  tap.stopImmediatePropagation()
  tap.preventDefault()
}
globalThis.addEventListener?.('click', passOverSecondTap, { capture: true })
// Keys have no place. Whoever has moved on with the Tab key means what the focus is on now.
globalThis.addEventListener?.('keydown', ({ key }) => void (key === 'Tab' && (lastTap = NO_TAP)), { capture: true })

/**
 * One call at a time, for everything that spends money, sends a code or changes an order: taps while it is
 * under way do nothing. `isBusy` is for the button.
 */
export function useAction<Args extends unknown[], Result>(act: (...args: Args) => Promise<Result>) {
  const isBusy = ref(false)
  async function run(...args: Args): Promise<Result | undefined> {
    if (isBusy.value) return undefined
    isBusy.value = true
    const tap = lastTap
    try {
      return await act(...args)
    } catch (reason) {
      tellUntold(reason)
      if (!wasTold(reason)) throw reason
      return undefined
    } finally {
      isBusy.value = false
      wasAnswered ||= tap === lastTap
    }
  }
  return reactive({ run, isBusy })
}
