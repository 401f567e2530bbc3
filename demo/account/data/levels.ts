import type { GradeRight, MemberGrade } from '@/core/records/member'
import { picture } from '../../pictures'
import { levelBadge, levelCard } from './drawings'

const right = (id: number, of: string, title: string, content: string): GradeRight => ({
  id,
  title,
  content: `<p>${content}</p>`,
  pic_url: picture({ of, bg: 'butter', view: 'icon', w: 160, h: 160 }),
})

const priceRight = (id: number, discount: number) =>
  right(id, '🏷️', '会员折扣', `购买带有“会员价”标志的商品，按原价的 <b>${discount} 折</b>结算。折扣在加入购物车和下单时自动计算。`)
const service = right(11, '🎧', '优先客服', '联系客服时排在前面，工作时间内一分钟有人应答。')
const birthday = right(12, '🎂', '生日礼遇', '生日当月下单，随包裹送一份小礼物。')
const freshness = right(13, '🥬', '坏果双倍赔', '水果生鲜有损坏时，拍照联系客服，按损坏比例的两倍赔付。')
const returns = right(14, '📦', '上门取件', '七天内退换货，快递员上门取件，运费由商城承担。')
const tasting = right(15, '🎁', '新品试用', '每季寄送一份新品小样，抢先用，喜欢再买。')

const level = (grade: Omit<MemberGrade, 'id' | 'pic_url' | 'bg_pic_url' | 'auto_update' | 'is_purchase' | 'rules'> & Partial<MemberGrade>): MemberGrade => ({
  id: 100 + grade.level,
  pic_url: levelBadge(grade.level),
  bg_pic_url: levelCard(grade.level, grade.name),
  auto_update: 1,
  is_purchase: 1,
  rules: `累积消费满 ${grade.money} 元自动成为${grade.name}，也可以直接购买。会员长期有效，已付款且未退款的自营订单计入累积消费，礼品卡和货到付款除外。`,
  ...grade,
})

/** The mall's levels, the lowest first. */
export const memberLevels: MemberGrade[] = [
  level({ level: 1, name: '银卡会员', discount: '9', money: '1000.00', price: '29.90', rights: [priceRight(1, 9), service] }),
  level({ level: 2, name: '金卡会员', discount: '8.8', money: '5000.00', price: '99.00', rights: [priceRight(2, 8.8), service, birthday, freshness] }),
  level({ level: 3, name: '铂金会员', discount: '8.5', money: '12000.00', price: '199.00', rights: [priceRight(3, 8.5), service, birthday, freshness, returns] }),
  level({
    level: 4, name: '黑钻会员', discount: '8', money: '30000.00', price: '0.00', is_purchase: 0,
    rules: '黑钻会员不出售，累积消费满 30000 元自动升级。会员长期有效，已付款且未退款的自营订单计入累积消费，礼品卡和货到付款除外。',
    rights: [priceRight(4, 8), service, birthday, freshness, returns, tasting],
  }),
]

export const levelNamed = (number: number) => memberLevels.find(({ level }) => level === number)!
