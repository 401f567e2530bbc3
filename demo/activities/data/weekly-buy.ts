const DAY = 24 * 3600_000

/** What is sold by the period. Amounts are cents, moments milliseconds after the mall was opened. */
export interface Offer {
  goods_id: number
  /** How often, on cards; and as the picker explains it. */
  type_name: string
  type: string
  /** 1 each week, 2 every other week, 4 each month, 6 on all of the days of each month. */
  week_type: 1 | 2 | 4 | 6
  /** The days that can be chosen: weekdays, Sunday being 0, or days of the month. */
  days: number[]
  week_custom?: string
  /** So many issues, what each then costs in the cheapest variant, and what that is called. */
  groups: [number: number, price: number, title?: string][]
  ends?: number
}

const upTo = (last: number) => Array.from({ length: last }, (_, at) => at + 1)

export const periodicOffers: Offer[] = [
  {
    goods_id: 106, type_name: '每周一期', type: '每周送一次', week_type: 1, days: [1, 2, 3, 4, 5, 6, 0],
    groups: [[4, 29_00], [8, 27_00], [12, 25_80, '一季 12 期']],
  },
  { goods_id: 203, type_name: '每月一期', type: '每月送一次', week_type: 4, days: upTo(28), groups: [[3, 47_00], [6, 45_00], [12, 42_00, '全年']] },
  {
    goods_id: 405, type_name: '隔周一期', type: '隔周送一次', week_type: 2, days: [5, 6, 0], week_custom: '送花次数',
    groups: [[2, 169_00, '2 束'], [4, 159_00, '4 束']], ends: 5 * DAY,
  },
  {
    goods_id: 101, type_name: '每月六期', type: '每隔五天送一次', week_type: 6, days: [1, 6, 11, 16, 21, 26],
    groups: [[6, 35_90, '一个月'], [12, 33_90, '两个月']],
  },
]

export const periodicRules = `<p><b>怎么买</b></p><p>选好期数和配送时间，一次付款，之后按周期一期一期送到。每一期送的数量相同。</p>
<p><b>可以改期吗</b></p><p>还没有发出的一期可以顺延，会在周期的最后补送；原来的日期没过，随时可以取消顺延。</p>
<p><b>运费</b></p><p>按每一期计算，下单时一起付。到店自提没有运费，每一期凭自己的核销码取货。</p>
<p><b>退款</b></p><p>只剩最后一期时，可以在订单里申请退款；商家中断配送时，没有发出的期次都会退款。</p>`
