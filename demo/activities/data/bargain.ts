const MINUTE = 60_000
const DAY = 1440 * MINUTE

/** Amounts are cents, moments milliseconds after the mall was opened. */
export interface Offer {
  goods_id: number
  /** The lowest price. */
  floor: number
  /** So many people cut it down to that. */
  people: number
  starts: number
  ends: number
  /** How many strangers take part. */
  crowd: number
}

export const bargainOffers: Offer[] = [
  { goods_id: 705, floor: 9_90, people: 4, starts: -2 * DAY, ends: 5 * DAY, crowd: 1286 },
  { goods_id: 607, floor: 19_90, people: 2, starts: -DAY, ends: 3 * DAY, crowd: 402 },
  // This one ends a few minutes after the mall was opened.
  { goods_id: 302, floor: 1_00, people: 6, starts: -DAY, ends: 7 * MINUTE, crowd: 873 },
  { goods_id: 805, floor: 99_00, people: 3, starts: DAY, ends: 6 * DAY, crowd: 0 },
]

export const bargainRules = `<p><b>怎么砍价</b></p><p>选好商品和规格，发起砍价后自己先砍一刀，再把页面分享给好友。每位好友可以帮同一个砍价砍一刀。</p>
<p><b>什么时候能买</b></p><p>随时可以按当前价格购买；砍到底价后价格不再变化。24 小时内或活动结束前没有购买，砍价就失效。</p>
<p><b>次数</b></p><p>每人每周可以发起 3 次砍价，帮好友砍价不限次数。库存有限，先买先得。</p>`

interface Seed {
  goods_id: number
  user_id: number
  /** Hours since it was started. */
  ago: number
  cuts: [user_id: number, cents: number][]
}

/** The latest first. */
export const earlierBargains: Seed[] = [
  { goods_id: 705, user_id: 1, ago: 3, cuts: [[5, 38_60], [1, 52_30]] },
  { goods_id: 607, user_id: 2, ago: 1, cuts: [[2, 17_40]] },
  { goods_id: 705, user_id: 1, ago: 24 * 9, cuts: [[2, 33_00], [1, 47_10]] },
]
