import { CouponType } from '@/core/records/coupon'
import type { FullReduce } from '@/core/records/goods'
import { giftCards } from './gift-cards'
import { goods, type Item } from './build'
import { food } from './food'
import { leisure } from './leisure'
import { living } from './living'
import { wear } from './wear'

/** Stands at the checkout for a form that is paid for, and is sold with one only. */
export const formTicket = goods({
  id: 9001, cats: [], name: '活动报名', subtitle: '', price: 1, unit: '份', sales: 0, stock: 9999, of: '🎟️', look: { bg: 'mint' }, story: ['凭报名时留的手机号入场。'],
  more: { form_config: { form_mode_type: '', is_alone: 1, has_kuatian: 0, place_unit: '', customization_status: 1 } },
})

export const items: Item[] = [...food, ...living, ...wear, ...leisure, formTicket, ...giftCards]

/** One goods item for each state that a goods page can be in. */
export const exampleGoods = {
  plain: 101,
  groups: 501,
  oneVariantLeft: 502,
  soldOut: 103,
  offSale: 309,
  beforeSale: 202,
  onRequest: 308,
  noRight: 605,
  limited: 108,
  minimum: 404,
  memberPrice: 203,
  joinForMemberPrice: 307,
  superMember: 401,
  ecard: 706,
  booking: 807,
  form: 808,
  bundles: 302,
  fullReduce: 602,
  flashSale: 701,
  free: 206,
  tenThousand: 702,
  video: 301,
  longDescription: 703,
  fiveHundredVariants: 508,
  merchant: 102,
  commission: 504,
  quickShare: 703,
  awards: 607,
}

const item = (id: number) => items.find((one) => one.id === id)!

export const fullReduce: FullReduce = {
  id: 1,
  name: '出游季满减',
  content: '满200元减20元，满400元减60元',
  start_at: '2025-01-01 00:00:00',
  end_at: '2035-12-31 23:59:59',
  discount_rule: [{ min_money: 200, cut: 20 }, { min_money: 400, cut: 60 }],
}
for (const id of [503, 505, 506, 507, 601, 602, 603, 604, 606, 607, 608]) item(id).goods_activity = { full_reduce: fullReduce }

item(exampleGoods.joinForMemberPrice).level_show = 2

item(exampleGoods.quickShare).extra_quick_share = {
  share_text: '朋友们，这个我用了两周，真心觉得值。\n早上出门不用再找来找去，晚上回家顺手一放就好。\n颜色耐看，分量也刚好，送人自用都合适。\n现在下单还能用券，链接放在下面了。\n有什么想问的，随时找我。',
  share_pic: item(exampleGoods.quickShare).pic_url,
}
Object.assign(item(exampleGoods.awards), {
  give_integral: '50',
  give_balance: '5',
  goods_marketing_award: {
    integral: { title: '积分', value: '50积分' },
    balance: { title: '余额', value: '5元余额' },
    coupon: [{ id: 2, name: '全场满减券', type: CouponType.amount, sub_price: 30, min_price: 199, num: 1 }],
    card: [{ id: 1, name: '免费清洗保养卡', pic_url: item(exampleGoods.awards).cover_pic, num: 2 }],
  },
} satisfies Partial<Item>)
