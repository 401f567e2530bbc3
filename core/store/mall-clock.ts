import { homeCall } from '@/core/backend/first-calls'
import { $request } from '@/core/backend/request'
import { pause } from '@/core/base/pause'
import { $storage } from '@/core/base/storage'
import { clockAhead, timeOf, timeText } from '@/core/base/time'
import { HOME } from '@/core/screens/address'
import { topPage } from '@/core/screens/stack'

/** What was found out last, on which day, and in which time zone the phone was then. */
const STORED = 'MALL_CLOCK'
interface Found {
  ahead: number
  zone: number
  day: string
}

const QUARTER = 900_000
/** Records are up to ten minutes old and never young, while a phone may also be five minutes slow: the middle between both. */
const USUAL_DELAY = 150_000
const phoneZone = () => new Date().getTimezoneOffset()
const today = () => timeText().slice(0, 10)

/**
 * Takes over the mall's clock, which home pages tell in `time`: shoppers travel, phones go wrong, and many a server knows no
 * time zone. Zones differ by quarters of an hour. Less than one is the phone's own few minutes, or those for which the back
 * end has kept the record.
 */
export function setMallClock(now: string | undefined) {
  const ahead = timeOf(now) + clockAhead.value - Date.now()
  if (Number.isNaN(ahead)) return
  clockAhead.value = Math.abs(ahead) < QUARTER ? 0 : Math.round((ahead + USUAL_DELAY) / QUARTER) * QUARTER
  $storage.setStorageSync(STORED, { ahead: clockAhead.value, zone: phoneZone(), day: today() } satisfies Found)
}

/** The first page has the line to itself for so long. */
const HEAD_START = 2000

/**
 * For pages that are opened by themselves, as from a friend's link. Whoever comes for the first time on a day, or to another
 * time zone, has the home page asked: the phone may have been put right.
 */
export async function recallMallClock() {
  const found = $storage.getStorageSync<Found>(STORED) || undefined
  if (found?.zone === phoneZone()) {
    clockAhead.value = found.ahead
    if (found.day === today()) return
  }
  // Where the answer gets lost, it is asked for again: by a clock that is ahead, a sale that runs would be over.
  for (let wait = HEAD_START; wait < 60_000; wait *= 2) {
    await pause(wait)
    if (topPage.value?.route === HOME) return
    const reply = await $request({ ...homeCall({}), quiet: true }).catch((reason) => (typeof reason === 'string' ? { data: undefined } : undefined))
    if (reply) return setMallClock(reply.data?.time)
  }
}
