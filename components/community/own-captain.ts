import { $api } from '@/core/backend/api'
import { fetchData } from '@/core/backend/request'
import { onShow, usePage } from '@/core/screens/page'
import { useLoad } from '@/core/use/load'

/** The visitor's own record as a captain, for a captain's pages. Whoever is none sees the application in their place. */
export function useOwnCaptain() {
  const page = usePage()
  const captain = useLoad(async () => {
    const own = await fetchData({ url: $api.community.own })
    if (own.middleman.status !== 1) page.replace('/plugins/community/apply/apply')
    return own
  })
  onShow(captain.run)
  return captain
}
