import { picture } from '../../pictures'
import type { HeldCard } from '../cards'

/** A kind of card voucher. */
export interface Card {
  id: number
  name: string
  pic_url: string
  /** How often it can be used, and for how many days. */
  number: number
  days: number
  content: string
  /** The mall's stores that take it. */
  stores: number[]
  is_allow_send: 0 | 1
}

export const cards: Card[] = [
  {
    id: 1, name: '免费清洗保养卡', pic_url: picture({ of: '🧽', bg: 'sky' }), number: 1, days: 365, stores: [1, 2, 3], is_allow_send: 1,
    content: '凭本卡到店免费清洗保养一次，当天可取。\n请提前清空包内物品。',
  },
  {
    id: 2, name: '手冲咖啡十杯卡', pic_url: picture({ of: '☕', bg: 'sand' }), number: 10, days: 180, stores: [1, 2], is_allow_send: 1,
    content: '每次可兑换一杯当日手冲咖啡，冷热任选。\n可以一次用掉几杯，请朋友一起喝。\n不找零，不兑换现金。',
  },
  {
    id: 3, name: '亲子陶艺体验课', pic_url: picture({ of: '🏺', bg: 'peach' }), number: 1, days: 90, stores: [3], is_allow_send: 0,
    content: '一大一小，一个半小时，材料和烧制都包含在内。\n请提前一天电话预约，仅限本人使用。',
  },
  {
    id: 4, name: '夏日鲜果冰三次卡', pic_url: picture({ of: '🍧', bg: 'rose' }), number: 3, days: 60, stores: [1, 2, 3], is_allow_send: 1,
    content: '每次可兑换一份当季鲜果冰。',
  },
]

const DAY = 86400_000
const writtenOff = (at: number, use_number: number, store_id: number) => ({ at, use_number, store_id, clerk_id: 5 })

/** What the first shopper has and has had, and a present of the mall's owner that waits for whoever opens its link. */
export const earlierCards = (now: number): (Pick<HeldCard, 'from'> & Partial<HeldCard> & { kind: number })[] => [
  { kind: 2, from: now - 40 * DAY, uses: [writtenOff(now - 31 * DAY, 1, 1), writtenOff(now - 12 * DAY, 2, 2)] },
  { kind: 3, from: now - 3 * DAY },
  { kind: 1, from: now - 90 * DAY, uses: [writtenOff(now - 50 * DAY, 1, 1)] },
  { kind: 4, from: now - 100 * DAY, uses: [writtenOff(now - 80 * DAY, 1, 2)] },
  { kind: 1, from: now - 20 * DAY, user_id: 3, given: [{ user_id: 1, token: 'taken-card', at: now - 18 * DAY }] },
  { kind: 2, from: now - 2 * DAY, user_id: 2, token: 'demo-card' },
]
