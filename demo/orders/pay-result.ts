import { $api } from '@/core/backend/api'
import { toCents, toYuan } from '@/core/base/money'
import { isPaid } from '@/core/forms/order-state'
import { member } from '../account/users'
import { example, refuse, serve, type Session } from '../frame'
import { mallConfig } from '../config/mall'
import { sum } from './bill'
import { ordersOf, type BookedOrder } from './orders'

function boughtWith(id: string, session: Session): BookedOrder[] {
  const bought = ordersOf(member(session).id, session).filter((order) => order.payment_id === id)
  return bought.length ? bought : refuse('没有找到这笔付款')
}

serve($api.order.pay_result, ({ payment_order_union_id: id }, session) => {
  const bought = boughtWith(id, session)
  if (!bought.every(isPaid)) refuse('这笔订单还没有付款')
  const earned = bought.flatMap((order) => order.earned ?? [])
  const presents = earned.flatMap(({ byLine = [] }) => byLine)
  const coupons = [...earned.flatMap(({ coupon }) => coupon ?? []), ...presents.flatMap((one) => one.coupons)]
  const send_num = sum(earned, ({ draws = [] }) => draws.length)
  return {
    total_pay_price: toYuan(sum(bought, (order) => toCents(order.total_pay_price))),
    order_page_url: bought[0]!.order_page_url,
    send_data: { send_integral_num: sum(earned, ({ integral }) => integral), send_balance: toYuan(sum(earned, ({ balance }) => balance)) },
    user_coupon_list: coupons.map(({ coupon }) => coupon),
    card_list: presents.flatMap(({ cards }) => cards.map(({ card: { name, pic_url } }) => ({ name, pic_url }))),
    pay_send_data: send_num ? { give_type: 'pond', send_num, send_bg: mallConfig(session).__wxapp_img.mall!.lottery!, send_text_color: '#7a3b00' } : undefined,
    shareCheck: false,
  }
})

example('/pages/order-submit/pay-result', { payment_order_union_id: 'seeded' })
