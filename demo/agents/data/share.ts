import type { ShareSetting, ShareWords } from '@/core/records/agents'
import { picture } from '../../pictures'

export const shareSetting: ShareSetting = {
  is_show_share_level: 1,
  share_condition: 2,
  new_become_condition: ['one_consume', 'total_consume', 'buy_goods'],
  auto_share_val: '99.00',
  total_consume: '169.00',
  share_goods_status: 2,
  form_status: 1,
  form: [{ key: 'radio', label: '您打算在哪里推广', list: ['朋友圈', '社区群', '线下门店'], is_required: 1 }],
  agree: [
    '一、分销商可将商城商品分享给朋友，朋友购买自营商品并完成订单后，按等级获得佣金；礼品卡和货到付款除外。',
    '二、订单取消或退款时，对应的佣金一并取消。',
    '三、请如实介绍商品，不得夸大宣传或强制他人购买。',
    '四、佣金可在“分销佣金”中申请提现，审核通过后打款。',
  ].join('\n'),
}

const icon = (of: string) => picture({ of, view: 'icon', w: 120, h: 120 })

export const shareWords: ShareWords = {
  words: { share_name: { name: '', default: '分销商' }, parent_name: { name: '推荐人' }, cash_money: { name: '提现金额' } },
  menus: {
    money: { name: '分销佣金', icon: icon('💰') },
    order: { name: '分销订单', icon: icon('🧾') },
    cash: { name: '提现明细', icon: icon('🏦') },
    team: { name: '我的团队', icon: icon('🤝') },
    qrcode: { name: '推广二维码', icon: icon('📱') },
  },
  apply: {
    apply_head_pic: picture({ of: ['🎁', '🛍️'], bg: 'rose', w: 1500, h: 600, title: '分享好物 一起赚', subtitle: '朋友买自营商品，您得佣金' }),
    share_apply_pact: { name: '', default: '分销商申请协议' },
  },
}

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
