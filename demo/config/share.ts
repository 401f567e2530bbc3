/*
 * Supplies the rules, words and pictures of the sharing programme, which the mall's configuration
 * takes in as two separate parts.
 */
import { TaskGoods, type ShareSetting, type ShareWords } from '@/core/records/agents'
import { picture } from '../pictures'

/**
 * Amounts are text with two decimals, while switches are numbers. The four clauses of `agree`
 * become one text with a line break between them.
 */
export const shareSetting: ShareSetting = {
  is_show_share_level: 1,
  share_condition: 2,
  new_become_condition: ['one_consume', 'total_consume', 'buy_goods'],
  auto_share_val: '99.00',
  total_consume: '169.00',
  share_goods_status: TaskGoods.certain,
  form_status: 1,
  form: [{ key: 'radio', label: '您打算在哪里推广', list: ['朋友圈', '社区群', '线下门店'], is_required: 1 }],
  agree: [
    '一、分销商可将商城商品分享给朋友，朋友购买自营商品并完成订单后，按等级获得佣金；礼品卡和货到付款除外。',
    '二、订单取消或退款时，对应的佣金一并取消。',
    '三、请如实介绍商品，不得夸大宣传或强制他人购买。',
    '四、佣金可在“分销佣金”中申请提现，审核通过后打款。',
  ].join('\n'),
}

/**
 * Each menu picture is a square of 120, so the five match in size.
 */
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
