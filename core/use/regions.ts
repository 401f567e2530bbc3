import { $api } from '@/core/backend/api'
import { fetchData } from '@/core/backend/request'
import type { Region } from '@/core/records/address'

let loading: Promise<Region[]> | undefined

/** The back end's provinces with their cities and districts, asked for once. `quiet` leaves it to the caller to say that they did not come. */
export function loadRegions(quiet = false): Promise<Region[]> {
  loading ??= fetchData({ url: $api.address.region, quiet }).then(
    ({ list }) => list,
    (reason) => {
      loading = undefined
      throw reason
    },
  )
  return loading
}
