import type { CheckInReward } from '@/core/records/check-in'

/** What a reward's button says; nothing while there are too few days. */
export const rewardState = ({ check, day }: CheckInReward, days: number) => (check ? '已领取' : days >= day ? '领取' : undefined)

export const rewardText = ({ type, number }: CheckInReward) =>
  type === 'integral' ? `赠送${Number(number)}积分` : type === 'balance' ? `赠送${Number(number)}元余额红包` : undefined
