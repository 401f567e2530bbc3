import { $api } from '@/core/backend/api'
import { fetchData } from '@/core/backend/request'
import { onShow, onWake, usePage } from '@/core/screens/page'
import { useLoad } from '@/core/use/load'

/** The card voucher that a page of its holder is opened with. A clerk writes its uses off while the holder has the page open. */
export function useCard() {
  const { id = '' } = usePage().query
  // Stores have bad lines: once the code is on the screen, no dialog about a failed refresh may hide it.
  const card = useLoad(({ quiet }) => fetchData({ url: $api.card.detail, data: { id }, quiet }))
  onShow(card.run)
  onWake(card.run)
  return card
}
