import type { CheckInConfig, CheckInReward } from '@/core/records/check-in'

/** How many days ago everybody who starts with points has checked in. */
export const earlierCheckIns = [1, 2, 5, 6]

/** Points for each day. */
export const DAILY = 5

const reward = (day: number, type: CheckInReward['type'], number: number): CheckInReward => ({ day, type, number, check: false })

export const checkInConfig: CheckInConfig = {
  is_remind: 1,
  continue: [reward(3, 'integral', 10), reward(7, 'integral', 30), reward(15, 'balance', 2), reward(30, 'balance', 5)],
  total: [reward(5, 'balance', 1), reward(30, 'integral', 100), reward(100, 'balance', 10)],
  rule: `<h4>每天一次</h4><p>每天可以签到一次，签到即得 ${DAILY} 积分。零点以后就是新的一天。</p>
<h4>连续签到</h4><p>一天不落地签到，够天数就能领取奖励。断签后从头计算，之后还可以再领。</p>
<h4>累积签到</h4><p>所有签到的天数加在一起，断签不影响。每档奖励领取一次。</p>
<h4>奖励在哪里</h4><p>积分可在“积分收支”里查到，余额红包直接进入账户余额。</p>`,
}
