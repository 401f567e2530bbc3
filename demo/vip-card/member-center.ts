import { $api } from '@/core/backend/api'
import { toCents, toYuan } from '@/core/base/money'
import type { MemberCoupon, MemberGoods } from '@/core/records/member'
import { keep, refuse, serve, type Session } from '../frame'
import { goodsPage, shelves } from '../goods/goods'
import { forVisitor } from '../goods/member-price'
import { createPayment } from '../account/payment'
import { offer } from '../account/coupons'
import { coupons } from '../account/data/coupons'
import { levelBadge, levelCard } from '../account/data/drawings'
import { levelNamed, memberLevels } from '../account/data/levels'
import { giveLevel, levelOf, spentBy } from '../account/levels'
import { member } from '../account/users'

/** Coupons that are recommended to members. */
const forMembers = [2, 3, 5]

const couponsFor = (session: Session): MemberCoupon[] =>
  coupons
    .filter(({ id }) => forMembers.includes(id))
    .map((coupon) => {
      const { id, type, sub_price, discount, min_price = 0, is_receive } = offer(coupon, session)
      return { id, type, sub_price, discount, min_price, user_count: String(is_receive) }
    })

const goodsFor = (session: Session): MemberGoods[] =>
  shelves(session)
    .items.filter((item) => item.level_show && !item.is_finish_sell && item.goods_num > 0)
    .slice(0, 8)
    .map((item) => forVisitor(item, session))
    .map((item) => ({
      id: item.id,
      name: item.name,
      cover_pic: item.cover_pic,
      price: item.price_member_min,
      original_price: item.price_min,
      page_url: goodsPage(item),
    }))

serve($api.member.index, (_, session) => {
  const user = member(session)
  const level = levelOf(user, session)
  const nextList = memberLevels.filter((one) => one.level > level)
  return {
    list: { consumption_money: toYuan(spentBy(user, session)), mall_member: level || undefined, member_bg_pic_url: levelCard(0, '普通会员') },
    detail: level ? levelNamed(level) : undefined,
    level,
    member_pic_url: levelBadge(level),
    nextMember: nextList[0],
    nextList,
    recharge: 1,
    balance: toYuan(user.balance),
    coupon: couponsFor(session),
    goods: goodsFor(session),
  }
})

serve($api.member.levels, (_, session) => ({ list: memberLevels, level: levelOf(member(session), session) }))

/** Payments for levels that are still open, so that a second tap leads to the same one. */
const purchases = keep(() => new Map<string, number>())

serve($api.member.buy, ({ level }, session) => {
  const user = member(session)
  const grade = memberLevels.find((one) => one.level === Number(level)) ?? refuse('没有这个会员等级')
  if (!grade.is_purchase) refuse(`${grade.name}不能直接购买`)
  const checkNeed = () => void (levelOf(user, session) >= grade.level && refuse(`您已经是${levelNamed(levelOf(user, session)).name}，无需购买`))
  checkNeed()
  const begun = purchases(session)
  const key = `${user.id} ${grade.level}`
  if (!begun.has(key)) {
    const paid = () => {
      // When the buyer has reached the level meanwhile, this refuses, and no money is taken.
      checkNeed()
      giveLevel(user, grade.level, session)
      begun.delete(key)
    }
    begun.set(key, createPayment(session, { amount: toCents(grade.price), title: grade.name, paid }))
  }
  return { pay_id: begun.get(key)! }
})
