import { watch } from 'vue'
import { $api } from '@/core/backend/api'
import { fetchData } from '@/core/backend/request'
import { $tips } from '@/core/device/dialogs'
import type { MiddlemanStatus } from '@/core/records/community'
import { onShow, usePage } from '@/core/screens/page'
import { useLoad } from '@/core/use/load'

/** The visitor's own record as a captain. Some back ends write its state as text. */
export async function fetchOwnCaptain() {
  const { middleman, ...rest } = await fetchData({ url: $api.community.own })
  return { ...rest, middleman: { ...middleman, status: Number(middleman.status) as MiddlemanStatus } }
}

function useRecord() {
  const page = usePage()
  return useLoad(async () => {
    const own = await fetchOwnCaptain()
    if (own.middleman.status !== 1) page.replace('/plugins/community/apply/apply')
    return own
  })
}

/** The visitor's own record as a captain, for a captain's pages. Whoever is none sees the application in their place. */
export function useOwnCaptain() {
  const captain = useRecord()
  onShow(captain.run)
  return captain
}

/** The same for pages that do without the record, and find out when they are refused what they load. */
export function useCaptainsOnly(loaded: { refusal: string }) {
  const captain = useRecord()
  watch(() => loaded.refusal, async (refusal) => {
    if (refusal) await captain.run()
    // The refused page is gone, and with it the reason.
    if (refusal && captain.data && captain.data.middleman.status !== 1) $tips.showToast(refusal)
  })
}
