import { $api } from '@/core/backend/api'
import { toCents, toYuan } from '@/core/base/money'
import type { MemberCoupon, MemberGoods } from '@/core/records/member'
import { keep, refuse, serve, type Mall, type Session } from '../frame'
import { goodsPage, shelves } from '../goods/goods'
import { orders } from '../orders/orders'
import { createPayment } from '../orders/payment'
import { heldCoupons } from './coupons'
import { coupons } from './data/coupons'
import { levelBadge, levelCard } from './data/drawings'
import { levelNamed, levels } from './data/levels'
import { member, tellOfUser, type Account } from './users'

/** The levels that were bought or given, by person. What was spent may have reached a higher one. */
const given = keep(() => new Map<number, number>())

/** What somebody has paid for orders that were not taken back, in cents. */
const spentBy = (user: Account, at: { mall: Mall }) =>
  orders(at).reduce((sum, { user_id, is_pay, cancel_status, total_pay_price }) =>
    user_id === user.id && is_pay && cancel_status !== 1 ? sum + toCents(total_pay_price) : sum, 0)

export function levelOf(user: Account, at: { mall: Mall }): number {
  const spent = spentBy(user, at)
  const reached = levels.filter(({ auto_update, money }) => auto_update && toCents(money) <= spent)
  return Math.max(0, given(at).get(user.id) ?? 0, ...reached.map(({ level }) => level))
}

/** Raises somebody to a level; a higher one stays. */
export const giveLevel = (user: Account, level: number, at: { mall: Mall }) =>
  void given(at).set(user.id, Math.max(level, given(at).get(user.id) ?? 0))

tellOfUser((user, session) => {
  const level = levelOf(user, session)
  const name = level ? levelNamed(level).name : '普通会员'
  return { identity: { is_admin: user.is_admin, member_name: name, level_name: name, member_pic_url: level ? levelNamed(level).pic_url : '' } }
})

/** Coupons that are recommended to members. */
const forMembers = [2, 3, 5]

function couponsFor(user: Account, session: Session): MemberCoupon[] {
  const taken = (id: number) => heldCoupons(session).filter((held) => held.user_id === user.id && held.coupon.id === id).length
  return coupons
    .filter(({ id }) => forMembers.includes(id))
    .map(({ id, type, sub_price, discount, min_price = 0 }) => ({ id, type, sub_price, discount, min_price, user_count: String(taken(id)) }))
}

const goodsFor = (session: Session): MemberGoods[] =>
  shelves(session)
    .items.filter((item) => item.level_show === 1 && !item.is_finish_sell && item.goods_num > 0)
    .slice(0, 8)
    .map((item) => ({
      id: item.id, cover_pic: item.cover_pic, name: item.name, price: item.price_member_min, original_price: item.price_min, page_url: goodsPage(item),
    }))

serve($api.member.index, (_, session) => {
  const user = member(session)
  const level = levelOf(user, session)
  const nextList = levels.filter((one) => one.level > level)
  return {
    list: { consumption_money: toYuan(spentBy(user, session)), mall_member: level || null, member_bg_pic_url: levelCard(0, '普通会员') },
    detail: level ? levelNamed(level) : null,
    level,
    member_pic_url: levelBadge(level),
    nextMember: nextList[0] ?? null,
    nextList,
    recharge: 1,
    balance: toYuan(user.balance),
    coupon: couponsFor(user, session),
    goods: goodsFor(session),
  }
})

serve($api.member.levels, (_, session) => ({ list: levels, level: levelOf(member(session), session) }))

/** Payments for levels that were begun, so that a second tap leads to the same one. */
const purchases = keep(() => new Map<string, number>())

serve($api.member.buy, ({ level }, session) => {
  const user = member(session)
  const grade = levels.find((one) => one.level === Number(level)) ?? refuse('没有这个会员等级')
  if (!grade.is_purchase) refuse(`${grade.name}不能直接购买`)
  const checkNeed = () => void (levelOf(user, session) >= grade.level && refuse(`您已经是${levelNamed(levelOf(user, session)).name}，无需购买`))
  checkNeed()
  const begun = purchases(session)
  const key = `${user.id} ${grade.level}`
  if (!begun.has(key)) {
    const paid = () => {
      // It may have been reached meanwhile; then nothing is taken.
      checkNeed()
      giveLevel(user, grade.level, session)
    }
    begun.set(key, createPayment(session, { amount: toCents(grade.price), title: grade.name, paid }))
  }
  return { pay_id: begun.get(key)! }
})
