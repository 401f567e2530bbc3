import type { CommunityActivity, CommunitySetting } from '@/core/records/community'
import { picture } from '../../pictures'

const MINUTE = 60_000
const HOUR = 60 * MINUTE
const DAY = 24 * HOUR

/** An activity as the mall has planned it. Moments are milliseconds after the mall was opened, amounts cents. */
export interface Plan extends Pick<CommunityActivity, 'id' | 'title' | 'condition' | 'num'> {
  starts: number
  ends: number
  /** From this worth of goods on, so much is taken off. */
  tiers: [from: number, off: number][]
  /** What its goods cost, in per cent of the mall's prices, and what the captain gets of that. */
  price: number
  profit: number
  goods: number[]
  /** Who had bought elsewhere in town before this mall was opened. */
  earlier: { buyers: number; pieces: number }
  isOff?: boolean
}

/** What the activity makes of a price of the mall, both in cents. Nobody likes odd prices, so it is rounded to ten cents. */
export const priceIn = ({ price }: Pick<Plan, 'price'>, usual: number) => Math.round((usual * price) / 1000) * 10

/** What is taken off goods of this worth. */
export const reductionOf = ({ tiers }: Plan, worth: number) => Math.max(0, ...tiers.filter(([from]) => from <= worth).map(([, off]) => off))

const usual = { price: 85, profit: 10, tiers: [] as Plan['tiers'], earlier: { buyers: 0, pieces: 0 } }

export const plans: Plan[] = [
  {
    ...usual, id: 1, title: '周末鲜果蛋菜团', starts: -6 * HOUR, ends: 5 * HOUR, condition: 1, num: 10, earlier: { buyers: 4, pieces: 11 },
    tiers: [[59_00, 5_00], [99_00, 12_00]], goods: [101, 108, 106, 103, 109, 203, 201, 204, 205, 404, 302, 304],
  },
  {
    ...usual, id: 2, title: '下午茶点心团', starts: -HOUR, ends: 2 * DAY, condition: 2, num: 40, price: 80, earlier: { buyers: 9, pieces: 21 },
    goods: [201, 302, 204, 203, 205],
  },
  { ...usual, id: 3, title: '家务好帮手团', starts: -2 * HOUR, ends: 3 * DAY, condition: 0, num: 0, tiers: [[80_00, 8_00]], goods: [404, 301, 302, 304] },
  { ...usual, id: 4, title: '夜宵海鲜快团', starts: 3 * MINUTE, ends: 4 * HOUR, condition: 1, num: 3, tiers: [[100_00, 10_00]], goods: [109, 108, 204] },
  { ...usual, id: 5, title: '明早菜篮子', starts: DAY, ends: 2 * DAY, condition: 2, num: 30, goods: [106, 108, 101] },
  {
    ...usual, id: 6, title: '脐橙产地直发团', starts: -3 * DAY, ends: -20 * HOUR, condition: 1, num: 8, price: 75, earlier: { buyers: 6, pieces: 15 },
    tiers: [[59_00, 6_00]], goods: [101, 108, 203],
  },
  { ...usual, id: 7, title: '春日鲜花团', starts: -5 * DAY, ends: -3 * DAY, condition: 2, num: 50, earlier: { buyers: 7, pieces: 12 }, goods: [405] },
  { ...usual, id: 8, title: '手冲咖啡试饮团', starts: -2 * DAY, ends: DAY, condition: 0, num: 0, goods: [206], isOff: true },
]

export const communitySetting: CommunitySetting = {
  middleman: '团长',
  apply_money_name: '团长保证金',
  banner: picture({ of: '🧺', bg: 'mint', w: 1500, h: 560, title: '邻里一起买', subtitle: '今晚截单，送到家门口' }),
  recruit_content: `<p><img src="${picture({ of: ['🏘️', '🧺'], bg: 'mint', w: 1500, h: 640, title: '来当小区团长', subtitle: '足不出户，多一份收入' })}" style="width:100%"></p>
<p><b>团长做什么</b></p><p>把团购活动分享给邻居，收齐订单后，商品统一送到您的提货点，邻居来取。</p>
<p><b>能挣多少</b></p><p>每笔订单都有利润，订单完成后即可提现。</p><p><b>怎么加入</b></p><p>填写资料，审核通过就能开团。</p>`,
}
