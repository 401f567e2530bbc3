import { isRate } from '@/components/coupons/coupon-texts'
import type { RechargeData, RechargePackage } from '@/core/records/balance'

export type Reward = 'balance' | 'integral' | 'member' | 'coupon' | 'card' | 'lottery'

/** In the order in which a package names them; each has its own bit of `send_type`, and the field that tells what it is. */
const bits: [bit: number, reward: Reward, field: keyof RechargePackage][] = [
  [1, 'balance', 'send_price'], [2, 'integral', 'send_integral'], [4, 'member', 'member'],
  [8, 'coupon', 'coupons'], [16, 'card', 'cards'], [32, 'lottery', 'lottery_limit'],
]
const isNothing = (value: unknown) => !value || (Array.isArray(value) && !value.length)

/** What a package adds to its amount. Lottery chances count only while the mall's lottery is open. */
export const packageRewards = (pack: RechargePackage, isLotteryOpen: boolean): Reward[] =>
  bits
    .filter(([bit, reward, field]) => pack.send_type & bit && !isNothing(pack[field]) && (reward !== 'lottery' || isLotteryOpen))
    .map(([, reward]) => reward)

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

export const isLotteryOpen = ({ c_customPage }: Pick<RechargeData, 'c_customPage'>) => c_customPage?.is_lottery_open === 1
