import { toCents, toYuan } from '@/core/base/money'
import type { PickActivity, PoolRow } from '@/core/records/pick'

type Rule = Pick<PickActivity, 'rule_num' | 'rule_price'>

export const countPieces = (rows: Pick<PoolRow, 'num'>[]) => rows.reduce((sum, { num }) => sum + num, 0)

/** How many pieces are missing until only whole sets are chosen. */
export const missingPieces = (pieces: number, { rule_num }: Rule) => (rule_num - (pieces % rule_num)) % rule_num

/** What the sets cost, the one that is not whole yet included. */
export const setsPrice = (pieces: number, { rule_num, rule_price }: Rule) => toYuan(Math.ceil(pieces / rule_num) * toCents(rule_price))

/** Why a row cannot be bought, or "". */
export function whyLapsed({ pick_activity_id, attrs }: PoolRow, activity: PickActivity | null): string {
  if (pick_activity_id !== activity?.id) return '此活动已过期，无法购买'
  return attrs.stock > 0 ? '' : '已售罄'
}
