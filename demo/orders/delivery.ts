import type { UserAddress } from '@/core/records/address'
import type { SendKind } from '@/core/records/cart'
import type { CheckoutStore } from '@/core/records/checkout'
import { SendBy, type OrderSendType } from '@/core/records/order'
import { worths } from '../goods/data/gift-cards'
import { isInRange } from '../account/addresses'
import { isBooked, type Item } from '../goods/data/build'
import { liesIn } from '../goods/data/categories'
import { stores } from '../config/stores'
import { picture } from '../pictures'

/** The category of what has to arrive soon. */
const FRESH = 1

const cityOnly = [106, 405]
const pickUpOnly = [305]

/** How an item reaches its buyer when nothing else is agreed. */
export const sendKindOf = ({ id }: Item): SendKind => (cityOnly.includes(id) ? 'city' : pickUpOnly.includes(id) ? 'offline' : 'express')

/** Every way in which an item can be handed over, the usual one first. */
export function sendTypesOf(item: Item): OrderSendType[] {
  if (item.type === 'ecard' || item.id in worths) return [SendBy.automatic]
  if (isBooked(item)) return [SendBy.pickup]
  const kind = sendKindOf(item)
  if (kind === 'offline') return [SendBy.pickup]
  if (kind === 'city') return [SendBy.city]
  return item.mch_id ? [SendBy.express] : [SendBy.express, SendBy.city, SendBy.pickup]
}

const camp = stores.filter(({ id }) => id === 4)
const mallStores = stores.filter((store) => !camp.includes(store))
const studio: CheckoutStore = {
  id: 5, name: '木木手作 工作室', mobile: '400-000-0002', address: '浙江省杭州市西湖区转塘街道创意路 1 号',
  latitude: '30.1562', longitude: '120.0738', cover_url: picture({ of: '🧶', bg: 'sand', view: 'icon', w: 200, h: 200 }),
}

/** Where a shop's goods can be picked up. */
export const storesOf = (mch_id: number, items: Item[]) => (mch_id ? [studio] : items.some(({ id }) => id === 807) ? camp : mallStores)

const FREE_FROM = 59_00
const CITY_FREE_FROM = 100_00
const isAt = ({ address }: UserAddress, provinces: RegExp) => provinces.test(address)
const isFar = (address: UserAddress) => isAt(address, /^(新疆|西藏|青海|内蒙古)/)

/** What a shop asks for bringing goods of this value, in cents. */
export function freight(sendType: OrderSendType, value: number, address?: UserAddress): number {
  if (sendType === SendBy.city) return value < CITY_FREE_FROM ? 5_00 : 0
  if (sendType !== SendBy.express) return 0
  if (address && isFar(address)) return 15_00
  return value < FREE_FROM ? 8_00 : 0
}

/** Fresh food does not survive long ways, and a shop's own riders stay in their city. */
export function isOutside(item: Item, sendType: OrderSendType, address?: UserAddress): boolean {
  if (!address) return false
  if (sendType === SendBy.city) return !isInRange(address)
  if (sendType !== SendBy.express) return false
  return isAt(address, /^(香港|澳门|台湾)/) || (isFar(address) && liesIn(item, FRESH))
}
