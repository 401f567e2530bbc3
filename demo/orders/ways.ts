import type { CheckoutSign } from '@/core/backend/api/checkouts'
import type { CheckoutEntry } from '@/core/records/checkout'
import type { Account } from '../account/users'
import { keep, refuse, type Session } from '../frame'
import type { Sale, ShopBill } from './bill'
import { sellBy } from './checkout'
import type { Use } from './orders'

const DAY = 86400_000
/** What somebody has won and must ask for waits so long. */
export const CLAIM_WITHIN = 7 * DAY
/** So long a place in a group, or a piece of a seckill round, is kept for whoever has ordered and not paid. */
export const KEPT = 10 * 60_000

/** Goods that somebody may have once: for a redeemed code, or as a reward. */
interface Claim {
  sign: CheckoutSign
  /** The values of the hand-off that prove it. */
  proof: Partial<CheckoutEntry>
  /** Whose it is; who knows a redemption code may use it. */
  user_id?: number
  row_id: number
  num: number
  /** Until when it can be used, if it does not last for ever. */
  until?: number
  isUsed: boolean
}

export const claims = keep((): Claim[] => [
  { sign: 'exchange', proof: { code: 'TEA2468', token: 'demo' }, row_id: 205000, num: 1, isUsed: false },
  { sign: 'fission', proof: { reward_log_id: 1 }, user_id: 1, row_id: 802000, num: 1, until: Date.now() + 2 * DAY, isUsed: false },
])

/** Lets somebody have an item that was won; its log proves that at the checkout. */
export const claimPrize = (sign: CheckoutSign, user_id: number, reward_log_id: number, row_id: number, at: Pick<Session, 'mall'>, until?: number) =>
  void claims(at).push({ sign, proof: { reward_log_id }, user_id, row_id, num: 1, until, isUsed: false })

export const claimOf = (sign: CheckoutSign, reward_log_id: number, at: Pick<Session, 'mall'>) =>
  claims(at).find((one) => one.sign === sign && one.proof.reward_log_id === reward_log_id)

/** Whether an item that was won is on its way already. */
export const isClaimed = (sign: CheckoutSign, reward_log_id: number, at: Pick<Session, 'mall'>) =>
  Boolean(claimOf(sign, reward_log_id, at)?.isUsed)

const isProven = ({ proof }: Claim, entry: CheckoutEntry) =>
  Object.entries(proof).every(([key, value]) => String(entry[key as keyof CheckoutEntry]) === String(value))

/** Uses up the claim behind a shop of the hand-off; its goods must be those that the claim is for. */
const claimed = (sign: CheckoutSign, refusal: string) => ({ entry, lines: [line, ...others] }: ShopBill, buyer: Account, session: Session): Use => {
  const isOpen = ({ isUsed, user_id = buyer.id, until = Infinity }: Claim) => !isUsed && user_id === buyer.id && until > Date.now()
  const claim = claims(session).find((one) => one.sign === sign && isOpen(one) && isProven(one, entry))
  if (!claim || others.length || line?.row.id !== claim.row_id || line.num !== claim.num) refuse(refusal)
  return {
    take: () => (claim.isUsed = true),
    giveBack() {
      claim.isUsed = false
      // It costs nothing, so that only the shop can have cancelled, maybe long after the last day.
      if (claim.until) claim.until = Math.max(claim.until, Date.now() + CLAIM_WITHIN)
    },
  }
}

const forNothing: Sale = { price: () => 0, freight: () => 0, isOwed: true }

sellBy('plain', {
  takesPoints: true,
  order: ({ lines }) => ({ pay_until: lines.some(({ item }) => item.offer?.sign === 'miaosha') ? Date.now() + KEPT : undefined }),
})
sellBy('exchange', {
  ...forNothing,
  uses: claimed('exchange', '兑换码无效或已使用'),
  order: ({ entry }) => ({ sign: 'exchange', goods_type: 'exchange', exchange_code: { code: entry.code! } }),
})
for (const sign of ['fission', 'pond', 'scratch', 'lottery'] as const) {
  sellBy(sign, { ...forNothing, uses: claimed(sign, '奖励不存在或已领取') })
}
