import type { AddressForm, Region, UserAddress } from '@/core/records/address'
import { post, record, route } from './route'

/** 1: the book of return addresses in place of the delivery addresses. */
interface Book {
  is_refund_address?: number
}

export const address = {
  list: route<Book, { list: UserAddress[] }>('address/list'),
  detail: record<Book & { id: number }, { address: UserAddress }>('address/detail'),
  /** Without `id` a new address. */
  save: post<AddressForm & Book & { id?: number; token?: string }>('address/save'),
  destroy: post<Book & { id: number }>('address/destroy'),
  set_default: post<Book & { id: number }>('address/set-default'),
  /** For a checkout: `type` 1 asks for delivery within the city, which needs a place in the delivery range. */
  pick: route<{ type: number }, { list: UserAddress[]; notInPointList: UserAddress[] }>('address/pick'),
  /** Provinces with their cities and districts. */
  region: route<unknown, { list: Region[] }>('address/region'),
}
