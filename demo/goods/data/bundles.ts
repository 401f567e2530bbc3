import { toCents, toYuan } from '@/core/base/money'
import { BundleType, type Composition } from '@/core/records/goods'
import type { Item } from './build'

/** An item and what the bundle takes off its price, in cents. */
type Part = [goods_id: number, off: number]

export interface BundlePlan {
  id: number
  name: string
  /** With main goods the others can be chosen; without them all belong together. */
  hosts: Part[]
  goods: Part[]
}

export const bundlePlans: BundlePlan[] = [
  { id: 1, name: '午后喝茶三件套', hosts: [], goods: [[302, 15_00], [205, 20_00], [201, 12_00]] },
  { id: 2, name: '茶壶配一份点心', hosts: [[302, 0]], goods: [[201, 12_00], [204, 7_00]] },
  { id: 3, name: '陪孩子的雨天', hosts: [], goods: [[803, 5_00], [806, 6_00]] },
  { id: 4, name: '书桌上的声音', hosts: [[701, 30_00]], goods: [[704, 20_00], [705, 25_00], [707, 30_00]] },
  { id: 5, name: '搬进新家的第一周', hosts: [], goods: [[301, 20_00], [304, 10_00], [401, 8_00], [707, 30_00], [204, 5_00]] },
]

const lowest = (item: Item) => Math.min(...item.attr.map(({ price }) => toCents(price)))
const highest = (item: Item) => Math.max(...item.attr.map(({ price }) => toCents(price)))
const sum = (amounts: number[]) => amounts.reduce((all, one) => all + one, 0)

/** A bundle as cards show it. */
export function bundleCard({ id, name, hosts, goods }: BundlePlan, find: (id: number) => Item): Composition {
  const priced = (parts: Part[]) => parts.map(([id, off]) => Math.max(0, lowest(find(id)) - off))
  const pictured = (parts: Part[]) => parts.map(([id]) => ({ id, cover_pic: find(id).cover_pic }))
  return {
    id,
    type: hosts.length ? BundleType.matching : BundleType.fixed,
    name,
    goods_list: pictured(goods),
    host_list: pictured(hosts),
    // At least one of the others comes with the main goods.
    min_composition_price: toYuan(sum(priced(hosts)) + (hosts.length ? Math.min(...priced(goods)) : sum(priced(goods)))),
    max_discount: toYuan(sum([...hosts, ...goods].map(([id, off]) => Math.min(off, highest(find(id)))))),
  }
}
