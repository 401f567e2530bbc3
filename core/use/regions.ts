import { $api } from '@/core/backend/api'
import { fetchData } from '@/core/backend/request'
import type { Region } from '@/core/records/address'

let loading: Promise<Region[]> | undefined

/** The back end's provinces with their cities and districts, asked for once. */
export function loadRegions(): Promise<Region[]> {
  loading ??= fetchData({ url: $api.address.region }).then(
    ({ list }) => list,
    (reason) => {
      loading = undefined
      throw reason
    },
  )
  return loading
}
