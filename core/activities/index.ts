import { hasOwn } from '@/core/base/since-2021'
import type { Activity } from './activity'
import { advance } from './advance'
import { bargain } from './bargain'
import { booking } from './booking'
import { community } from './community'
import { composition } from './composition'
import { exchange } from './exchange'
import { flash_sale } from './flash-sale'
import { gift } from './gift'
import { integral_mall } from './integral-mall'
import { lottery } from './lottery'
import { miaosha } from './miaosha'
import { pick } from './pick'
import { pintuan } from './pintuan'
import { step } from './step'
import { weekly_buy } from './weekly-buy'
import { wholesale } from './wholesale'

/** All activities, by the sign that their goods and orders carry. A new one is its file, an import and its name here. */
const all = {
  advance,
  bargain,
  booking,
  community,
  composition,
  exchange,
  flash_sale,
  gift,
  integral_mall,
  lottery,
  miaosha,
  pick,
  pintuan,
  step,
  weekly_buy,
  wholesale,
} satisfies Record<string, Activity>

export type ActivitySign = keyof typeof all

/** The activities with the signs that their goods and orders carry. */
export const activities = Object.entries(all) as [ActivitySign, Activity][]

/** Decoration blocks write hyphens where goods and orders have underscores. */
export const blockSign = (sign: ActivitySign) => sign.replace('_', '-')

/** The activity that a sign stands for, in either spelling; nothing for the plain mall. */
export function activityOf(sign: string | null | undefined): Activity | undefined {
  const name = String(sign).replace('-', '_')
  return hasOwn(all, name) ? all[name as ActivitySign] : undefined
}

type Linked = { page_url?: string; sign?: string | null; goods_id?: number; id?: number }

/** The page of an item, also where its record does not name it. */
export const goodsPage = ({ page_url, sign, goods_id, id }: Linked) =>
  page_url || `${activityOf(sign)?.page ?? '/pages/goods/goods'}?id=${goods_id || id}`

/**
 * The goods of an activity's own list. Some back ends neither sign them nor name their page: the cards would not tell their
 * terms, and the mall's own page would sell them plainly.
 */
export const soldBy = <Item extends Linked>(sign: string, list: Item[] = []): Item[] =>
  list.map((item) => ({ ...item, sign: item.sign || sign, page_url: goodsPage({ ...item, sign }) }))
