import { $api } from '@/core/backend/api'
import { $request, fetchData } from '@/core/backend/request'
import { onShow } from '@/core/screens/page'
import { useLoad } from '@/core/use/load'
import { useTurns } from '@/core/use/turns'

const REFRESH = 15_000

/** A city delivery on its way; the position is asked for anew while somebody looks. */
export function useRide(express_id: number | string) {
  const call = { url: $api.order.city_map, data: { express_id } }
  const ride = useLoad(({ quiet }) => fetchData({ ...call, quiet }))

  /** Asks where the rider is by now; without an answer the last place stays until the next time. */
  async function follow() {
    const { code, data } = await $request({ ...call, quiet: true })
    if (code === 0) ride.data = data
  }
  onShow(ride.run)
  useTurns(() => REFRESH, () => void follow().catch(() => {}))
  return ride
}
