import type { Money, PluginSign } from '@/core/records/goods'
import { keep, type Session } from '../frame'
import { dayOf } from '../periods'
import { tellOfUser } from './users'

/** What a shopper keeps, and has looked at; the latest first. */
interface Remembered {
  /** Goods with their price when they were marked. */
  favorites: { id: number; goods_id: number; price: Money }[]
  footprints: Footprint[]
  /** Followed shops. */
  shops: number[]
}

export interface Footprint {
  goods_id: number
  sign: PluginSign
  at: number
}

const DAY = 86400_000

/** What was seen so many days ago, and in which activity. */
const seen: [days: number, ids: number[], sign?: PluginSign][] = [
  [1, [504, 505, 501, 508, 506]],
  [1.01, [101], 'pintuan'],
  [3, [302, 205, 201, 306]],
  [6, [103, 104]],
  [12, [701, 707, 704, 705, 606]],
  [26, [308, 307, 305, 303]],
  [40, [802, 801, 803]],
]

/** What the demo's shopper did before the visitor came. */
const earlier = (now: number): Remembered => ({
  favorites: [
    [504, '329.00'], [303, '76.00'], [601, '329.00'], [308, '2680.00'], [205, '168.00'], [206, '0.00'], [309, '199.00'],
    [604, '16800.00'], [502, '189.00'], [104, '58.00'], [707, '299.00'], [801, '98.00'], [306, '68.00'], [507, '158.00'],
  ].map(([goods_id, price], at, { length }) => ({ id: length - at, goods_id: Number(goods_id), price: price! })),
  footprints: seen.flatMap(([days, ids, sign = '']) => ids.map((goods_id, at) => ({ goods_id, sign, at: now - days * DAY - at * 60_000 }))),
  shops: [2, 1],
})

const shelf = keep(() => new Map([[1, earlier(Date.now())]]))

export function rememberedOf(userId: number, session: Session): Remembered {
  const all = shelf(session)
  if (!all.has(userId)) all.set(userId, { favorites: [], footprints: [], shops: [] })
  return all.get(userId)!
}

/** Leaves a footprint: each item once a day, where it was seen last. */
export function lookAt(goods_id: number, remembered: Remembered, sign: PluginSign = '') {
  const today = dayOf(Date.now())
  const others = remembered.footprints.filter((one) => one.goods_id !== goods_id || one.sign !== sign || dayOf(one.at) !== today)
  remembered.footprints = [{ goods_id, sign, at: Date.now() }, ...others]
}

tellOfUser((user, session) => {
  const { favorites, footprints } = rememberedOf(user.id, session)
  return { favorite: favorites.length, footprint: footprints.length }
})
