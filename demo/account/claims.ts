import type { checkoutKinds } from '@/core/backend/api/checkouts'
import type { CheckoutEntry } from '@/core/records/checkout'
import { keep, refuse, type Session } from '../frame'

export type KindName = keyof typeof checkoutKinds

/** Goods that somebody may have once: for a redeemed code, as a reward, or with a paid form. */
export interface Claim {
  kind: KindName
  /** The values of the hand-off that prove it. */
  proof: Partial<CheckoutEntry>
  goods_id: number
  row_id: number
  num: number
  isUsed: boolean
}

export const claims = keep((): Claim[] => [
  { kind: 'exchange', proof: { code: 'TEA2468', token: 'demo' }, goods_id: 205, row_id: 205000, num: 1, isUsed: false },
  { kind: 'fission', proof: { reward_log_id: 1 }, goods_id: 802, row_id: 802000, num: 1, isUsed: false },
  { kind: 'diy', proof: { form_list_id: 1, page_id: 1 }, goods_id: 803, row_id: 803000, num: 1, isUsed: false },
])

const refusals: Partial<Record<KindName, string>> = { exchange: '兑换码无效或已使用', fission: '奖励不存在或已领取', diy: '表单不存在或已支付' }

/** The claim behind a shop of the hand-off; the goods must be those that it is for. */
export function claimOf(kind: KindName, entry: CheckoutEntry, session: Session): Claim | undefined {
  const refusal = refusals[kind]
  if (!refusal) return undefined
  const [line, ...others] = entry.goods_list
  const claim = claims(session).find(
    (one) =>
      one.kind === kind &&
      !one.isUsed &&
      Object.entries(one.proof).every(([key, value]) => String(entry[key as keyof CheckoutEntry]) === String(value)),
  )
  const isForIt = claim && !others.length && Number(line?.goods_attr_id) === claim.row_id && Number(line?.num) === claim.num
  return isForIt ? claim : refuse(refusal)
}

/** Rewards and redeemed goods cost nothing more. */
export const isFree = (kind: KindName) => kind === 'exchange' || kind === 'fission'
