import { $api } from '@/core/backend/api'
import { toCents, toYuan } from '@/core/base/money'
import type { PayResult } from '@/core/records/checkout'
import { moveBalance } from '../account/balance'
import { giveCoupon } from '../account/coupons'
import { coupons } from '../account/data/coupons'
import { movePoints } from '../account/points'
import { member, people } from '../account/users'
import { example, keep, refuse, serve, type Session } from '../frame'
import { mallConfig } from '../mall/mall'
import { grantDraws } from '../rewards/chances'
import { isPaid, orders, whenPaid, type BookedOrder } from './orders'
import { givePresents, pointsOf } from './presents'

/** What payments have brought, by their id. */
const earned = keep(() => new Map<string, Partial<PayResult>>())

const totalOf = (bought: BookedOrder[]) => bought.reduce((total, order) => total + toCents(order.total_pay_price), 0)

/** A point for every yuan of an order; larger purchases are thanked with more, which belongs to their first order. */
whenPaid((bought, session) => {
  const user = people(session).accounts.find(({ id }) => id === bought[0]!.user_id)!
  const yuan = bought.reduce((sum, order) => sum + Math.floor(totalOf([order]) / 100), 0)
  for (const order of bought) {
    const byLine = givePresents(order, session)
    order.earned = {
      integral: Math.floor(totalOf([order]) / 100) + pointsOf(byLine),
      balance: byLine.reduce((sum, { balance }) => sum + balance, 0),
      presents: byLine.flatMap(({ coupons, cards }) => [...coupons, ...cards]),
      byLine,
    }
  }
  const points = bought.reduce((sum, { earned }) => sum + earned!.integral, 0)
  const coupon = yuan >= 100 ? coupons[5]! : undefined
  const thanks = yuan >= 300 ? 188 : 0
  const gift = bought.reduce((sum, { earned }) => sum + earned!.balance, thanks)
  movePoints(user, points, '购物赠送', session)
  moveBalance(user, gift, '购物赠送', session, bought[0]!.order_no)
  Object.assign(bought[0]!.earned!, { balance: bought[0]!.earned!.balance + thanks, coupon: coupon && giveCoupon(user.id, coupon, session) })
  const presents = bought.flatMap(({ earned }) => earned!.byLine!)
  const draws = yuan >= 200 ? grantDraws(user.id, 'pond', 1, session) : []
  bought[0]!.earned!.presents!.push(...draws)
  earned(session).set(bought[0]!.payment_id, {
    send_data: { send_integral_num: points, send_balance: toYuan(gift) },
    user_coupon_list: [...(coupon ? [coupon] : []), ...presents.flatMap((one) => one.coupons.map((held) => held.coupon))],
    card_list: presents.flatMap(({ cards }) => cards.map(({ card: { name, pic_url } }) => ({ name, pic_url }))),
    pay_send_data:
      draws.length ? { give_type: 'pond', send_num: draws.length, send_bg: mallConfig(session).__wxapp_img.mall!.lottery!, send_text_color: '#7a3b00' } : null,
  })
})

function boughtWith(id: string, session: Session): BookedOrder[] {
  const user = member(session)
  const bought = orders(session).filter((order) => order.payment_id === id && order.user_id === user.id)
  return bought.length ? bought : refuse('没有找到这笔付款')
}

serve($api.order.pay_result, ({ payment_order_union_id: id }, session) => {
  const bought = boughtWith(id, session)
  if (!bought.every(isPaid)) refuse('这笔订单还没有付款')
  const { order_page_url } = bought[0]!
  return { total_pay_price: toYuan(totalOf(bought)), order_page_url, card_list: [], rubik_data: null, shareCheck: false, ...earned(session).get(id) }
})

example('/pages/order-submit/pay-result', { payment_order_union_id: 'seeded' })
