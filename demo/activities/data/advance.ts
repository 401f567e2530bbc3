import type { LadderRule } from '@/core/records/advance'

const MINUTE = 60_000
const DAY = 1440 * MINUTE

/** Amounts are cents, moments milliseconds after the mall was opened. */
export interface PreSale {
  goods_id: number
  /** Each variant costs so much less than otherwise. */
  off: number
  deposit: number
  /** What the deposit counts for. */
  swell: number
  starts: number
  ends: number
  pay_limit: number
  ladder_rules: LadderRule[]
  /** Sold before the demo. */
  sales: number
}

export const preSales: PreSale[] = [
  {
    goods_id: 503, off: 60_00, deposit: 20_00, swell: 60_00, starts: -2 * DAY, ends: 3 * DAY, pay_limit: 7, sales: 17,
    ladder_rules: [{ num: 10, discount: '9.5' }, { num: 30, discount: '9' }, { num: 60, discount: '8.5' }],
  },
  // This pre-sale ends a few minutes after the mall was opened.
  { goods_id: 603, off: 40_00, deposit: 30_00, swell: 50_00, starts: -DAY, ends: 6 * MINUTE, pay_limit: 3, sales: 42, ladder_rules: [{ num: 50, discount: '9.5' }] },
  { goods_id: 703, off: 900_00, deposit: 100_00, swell: 300_00, starts: DAY, ends: 5 * DAY, pay_limit: -1, sales: 0, ladder_rules: [] },
  // At member prices.
  { goods_id: 205, off: 20_00, deposit: 10_00, swell: 30_00, starts: -DAY, ends: 9 * DAY, pay_limit: -1, sales: 88, ladder_rules: [] },
  // These pre-sales are over; earlier orders belong to them.
  { goods_id: 507, off: 30_00, deposit: 15_00, swell: 30_00, starts: -9 * DAY, ends: -DAY, pay_limit: 7, sales: 63, ladder_rules: [{ num: 50, discount: '9' }] },
  { goods_id: 707, off: 40_00, deposit: 20_00, swell: 40_00, starts: -19 * DAY, ends: -11 * DAY, pay_limit: 5, sales: 21, ladder_rules: [] },
  { goods_id: 304, off: 10_00, deposit: 5_00, swell: 10_00, starts: -9 * DAY, ends: -4 * DAY, pay_limit: -1, sales: 35, ladder_rules: [] },
]

/** The pre-sale orders of the demo's shopper, the latest first: one in each step that needs no other order. */
export const earlierDeposits = [
  { goods_id: 603, variant: 1, num: 1, ago: 9 * MINUTE, isPaid: false },
  { goods_id: 503, variant: 2, num: 1, ago: DAY, isPaid: true },
  { goods_id: 507, variant: 0, num: 2, ago: 3 * DAY, isPaid: true },
  { goods_id: 304, variant: 0, num: 1, ago: 6 * DAY, isPaid: true },
  { goods_id: 707, variant: 0, num: 1, ago: 12 * DAY, isPaid: true },
]
