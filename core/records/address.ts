/** A delivery or return address. */
export interface UserAddress {
  id: number
  name: string
  mobile: string
  /** 0: region and typed address; 1: located on a map and completed with a house number. */
  type: 0 | 1
  province_id?: number
  city_id?: number
  district_id?: number
  /** Name of the place chosen on the map. */
  location?: string
  latitude?: number
  longitude?: number
  /** The street address, or the house number of a located address. */
  detail: string
  /** The whole address in one line. */
  address: string
  /** "1" marks the default address. */
  is_default: '0' | '1'
}

/** What the address form keeps and sends. */
export type AddressForm = Omit<UserAddress, 'id' | 'address' | 'is_default'>

/** A province with its cities, a city with its districts, or a district. */
export interface Region {
  id: number
  name: string
  list?: Region[]
}

/** The region that was chosen in `app-area-picker`. */
export interface Area {
  province: Region
  city: Region
  district: Region
}
