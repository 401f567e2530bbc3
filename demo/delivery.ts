import type { SendKind } from '@/core/records/cart'
import type { Item } from './data/build'

const cityOnly = [106, 405]
const pickUpOnly = [305]

/** How an item reaches its buyer when nothing else is agreed. */
export const sendKindOf = ({ id }: Item): SendKind => (cityOnly.includes(id) ? 'city' : pickUpOnly.includes(id) ? 'offline' : 'express')
