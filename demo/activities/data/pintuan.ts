const MINUTE = 60_000
const HOUR = 60 * MINUTE
const DAY = 24 * HOUR

/** What is sold to groups. Amounts are cents, moments milliseconds after the mall was opened. */
export interface Offer {
  goods_id: number
  /** How many make a group, and what each then pays for the cheapest variant. */
  tiers: [people_num: number, price: number][]
  starts: number
  /** Nothing: it goes on without an end. */
  ends?: number
  isGroupOnly?: boolean
  /** Sold to groups so far. */
  sold: number
}

export const groupOffers: Offer[] = [
  { goods_id: 101, tiers: [[2, 29_90]], starts: -2 * DAY, ends: 3 * DAY, sold: 86 },
  { goods_id: 506, tiers: [[3, 19_90], [5, 16_90]], starts: -DAY, sold: 340 },
  { goods_id: 802, tiers: [[2, 59_00]], starts: -DAY, ends: 2 * HOUR, isGroupOnly: true, sold: 57 },
  // Members get it for less alone, too, and for less still in a group.
  { goods_id: 203, tiers: [[2, 45_00], [4, 42_00]], starts: -DAY, sold: 203 },
  { goods_id: 305, tiers: [[5, 15_00]], starts: -DAY, ends: 5 * DAY, sold: 122 },
  { goods_id: 803, tiers: [[2, 39_00]], starts: DAY, ends: 5 * DAY, sold: 0 },
]

/** Groups that people have opened before, by their ids; `left` is the time that they had when the mall was opened. */
export const earlierGroups: { goods_id: number; people: number[]; left: number }[] = [
  { goods_id: 101, people: [6], left: 3 * HOUR },
  { goods_id: 506, people: [2, 5], left: 26 * HOUR },
  { goods_id: 101, people: [3, 2], left: 5 * HOUR },
  { goods_id: 506, people: [6], left: -HOUR },
]

export const groupRules = `<p><b>怎么拼团</b></p><p>选好商品开团，或参加别人开的团。付款后把拼团页面分享给好友，24 小时内、活动结束前人数凑齐就成团。</p>
<p><b>什么时候发货</b></p><p>成团后，团里每个人的订单各自发货；成团前不会发货。</p>
<p><b>没有凑齐怎么办</b></p><p>到时间人数不够，拼团失败，付过的钱会自动退回账户余额。</p>
<p><b>名额</b></p><p>提交订单后名额保留 10 分钟，没有付款就让给别人。</p>`
