export const shareNotes = '佣金在订单完成（过了售后期）后可以提现。\n提现申请通常在一个工作日内审核，审核通过后打款。'

/** The levels, the lowest first; the rate is in per cent of what was paid for the goods. */
export const shareLevels = [
  { name: '普通分销商', rate: 10, team: 0, earned: 0 },
  { name: '银牌分销商', rate: 12, team: 5, earned: 300 },
  { name: '金牌分销商', rate: 15, team: 20, earned: 3000 },
]

type State = 'open' | 'paid' | 'done'

/** People whom the demo's shopper has brought, and what they bought: the item's id, its number, the days since. */
export const friends: {
  nickname: string
  face: string
  days: number
  isShare?: boolean
  bought: [id: number, num: number, days: number, state: State][]
}[] = [
  { nickname: '阿禾', face: '🐰', days: 2, bought: [[302, 1, 1, 'open']] },
  { nickname: '南山下的老陈', face: '🐻', days: 9, isShare: true, bought: [[701, 1, 3, 'paid'], [205, 2, 8, 'done']] },
  { nickname: '周末去爬山', face: '🦊', days: 33, bought: [[503, 1, 12, 'done'], [101, 3, 30, 'done']] },
  { nickname: 'Mia', face: '🐱', days: 58, isShare: true, bought: [[601, 1, 20, 'done'], [501, 2, 41, 'done'], [304, 1, 55, 'done']] },
]
