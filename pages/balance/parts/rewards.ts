import { isRate } from '@/components/coupons/coupon-texts'
import type { RechargeData, RechargePackage } from '@/core/records/balance'

export type Reward = 'balance' | 'integral' | 'member' | 'coupon' | 'card' | 'lottery'

/** In the order in which a package names them; each has its own bit of `send_type`. */
const bits: [bit: number, reward: Reward][] = [[1, 'balance'], [2, 'integral'], [4, 'member'], [8, 'coupon'], [16, 'card'], [32, 'lottery']]

/** What a package adds to its amount. Lottery chances count only while the mall's lottery is open. */
export const rewardsOf = ({ send_type }: Pick<RechargePackage, 'send_type'>, isLotteryOpen: boolean): Reward[] =>
  bits.flatMap(([bit, reward]) => (send_type & bit && (reward !== 'lottery' || isLotteryOpen) ? [reward] : []))

/** A piece of the line on the package; `red` is its figure. */
export interface RewardText {
  red?: string
  text: string
}

/** "10.00余额", "8.5折周末八五折", "优惠券X2"… */
export function rewardText(reward: Reward, pack: RechargePackage): RewardText {
  const { coupons = [], cards = [] } = pack
  const [coupon] = coupons
  if (reward === 'balance') return { red: String(pack.send_price), text: '余额' }
  if (reward === 'integral') return { red: String(pack.send_integral), text: '积分' }
  if (reward === 'lottery') return { red: String(pack.lottery_limit), text: '次抽奖机会' }
  if (reward === 'member') return { text: pack.member?.name ?? '' }
  if (reward === 'card') return { text: cards.length === 1 ? cards[0]!.name : `卡券X${cards.length}` }
  if (!coupon || coupons.length > 1) return { text: `优惠券X${coupons.length}` }
  return { red: isRate(coupon) ? `${coupon.discount}折` : `${coupon.sub_price}元`, text: coupon.name }
}

export const isLotteryOpen = ({ c_customPage }: Pick<RechargeData, 'c_customPage'>) => c_customPage.is_lottery_open === 1
