import { homeCall } from '@/core/backend/first-calls'
import { $request } from '@/core/backend/request'
import { pause } from '@/core/base/painted'
import { $storage } from '@/core/base/storage'
import { clockAhead, timeOf } from '@/core/base/time'
import { HOME } from '@/core/screens/address'
import { topPage } from '@/core/screens/stack'

/** What was found out last, and in which time zone the phone was then. */
const STORED = 'MALL_CLOCK'
interface Found {
  ahead: number
  zone: number
}

const QUARTER = 900_000
const phoneZone = () => new Date().getTimezoneOffset()

/**
 * Takes over the mall's clock, which home pages tell in `time`: shoppers travel, phones go wrong, and many a server knows no
 * time zone. Zones differ by quarters of an hour. Less than one is the phone's own few minutes, or those for which the back
 * end has kept the record.
 */
export function setMallClock(now: string | undefined) {
  const ahead = timeOf(now) + clockAhead.value - Date.now()
  if (Number.isNaN(ahead)) return
  clockAhead.value = Math.abs(ahead) < QUARTER ? 0 : Math.round(ahead / QUARTER) * QUARTER
  $storage.setStorageSync(STORED, { ahead: clockAhead.value, zone: phoneZone() } satisfies Found)
}

/** The first page has the line to itself for so long. */
const HEAD_START = 2000

/**
 * For pages that are opened by themselves, as from a friend's link. Whoever comes for the first time, or to another time
 * zone, has the home page asked.
 */
export async function recallMallClock() {
  const found = $storage.getStorageSync<Found>(STORED)
  if (found && found.zone === phoneZone()) return void (clockAhead.value = found.ahead)
  await pause(HEAD_START)
  if (topPage.value?.route === HOME) return
  const { data } = await $request({ ...homeCall({}), quiet: true }).catch(() => ({ data: undefined }))
  setMallClock(data?.time)
}
