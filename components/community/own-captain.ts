import { watch } from 'vue'
import { $api } from '@/core/backend/api'
import { fetchData } from '@/core/backend/request'
import { $tips } from '@/core/base/dialogs'
import { unasked } from '@/core/base/unasked'
import { MiddlemanStatus, type OwnMiddleman } from '@/core/records/community'
import { onShow, usePage } from '@/core/screens/page'
import { useLoad } from '@/core/use/load'

/** Nobody has asked to be a captain yet. */
const blank = { name: '', mobile: '', province_id: 0, city_id: 0, district_id: 0, location: '', detail: '', status: MiddlemanStatus.none }

/** The visitor's own record as a captain. Some back ends have none for those who never applied. */
export async function fetchOwnCaptain({ quiet = false } = {}) {
  const { middleman, apply_at, setting } = await fetchData({ url: $api.community.own, quiet })
  return { setting: { ...setting, middleman: setting?.middleman || '团长' }, middleman: { apply_at, ...blank, ...middleman } as OwnMiddleman }
}

function useRecord() {
  const page = usePage()
  return useLoad(async (manner) => {
    const own = await fetchOwnCaptain(manner)
    if (own.middleman.status !== MiddlemanStatus.captain) page.replace('/plugins/community/apply/apply')
    return own
  })
}

/** The visitor's own record as a captain, for a captain's pages. Visitors who are none are sent to the application. */
export function useOwnCaptain() {
  const captain = useRecord()
  onShow(captain.run)
  return captain
}

/** Sends visitors who are no captains to the application, from pages that notice it only when what they load is refused. */
export function useCaptainsOnly(loaded: { refusal: string }) {
  const captain = useRecord()
  watch(() => loaded.refusal, async (refusal) => {
    if (refusal) await unasked(captain.run)
    // The refused page has been replaced, and its message with it.
    if (refusal && captain.data && captain.data.middleman.status !== MiddlemanStatus.captain) $tips.showToast(refusal)
  })
}
