import { areaList } from '@vant/area-data'
import { $api } from '@/core/backend/api'
import type { Region } from '@/core/records/address'
import { serve } from '../frame'

/** Codes carry their place in the tree: two digits for the province, two for the city, two for the district. */
const level = (names: Record<string, string>, prefix: string, below?: (prefix: string) => Region[]): Region[] =>
  Object.entries(names)
    .filter(([code]) => code.startsWith(prefix))
    .map(([code, name]) => ({ id: Number(code), name, ...(below && { list: below(code.replace(/(00)+$/, '')) }) }))

export const provinces = level(areaList.province_list, '', (province) =>
  level(areaList.city_list, province, (city) => level(areaList.county_list, city)),
)

serve($api.address.region, () => ({ list: provinces }))
