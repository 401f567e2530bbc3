import { expect, test } from 'vitest'
import { $api } from '@/core/backend/api'
import { routeText } from '@/core/backend/api/route'
import { infoOf, people, signIn } from '../account/users'
import { answers, type Session } from '../frame'
import { addOrder, cancelOrder, receiptOf } from './orders'
import './pay-result'

test('bought goods bring the cards and coupons that their page promises, until the order is cancelled', () => {
  const session = { mall: { id: 'test' }, token: '' } as Session
  const user = people(session).accounts[0]!
  session.token = signIn(session, user)
  const ask = (url: string, data: object) => answers.get(routeText(url))!(data, session) as any
  const had = () => [infoOf(user, session).card, infoOf(user, session).coupon].map(Number)
  const [cards = 0, coupons = 0] = had()

  const detail = [{ goods_info: { name: '' } }] as never
  const taken = [{ goods_id: 607, row_id: 607000, num: 1 }]
  const order = addOrder(session, { user_id: 1, detail, taken, total_pay_price: '1.00', total_goods_original_price: 1, total_goods_price: 1, goods_num: 1 })
  const { pay_id } = receiptOf([order], session)
  ask($api.payment.pay, { id: pay_id, trade_no: ask($api.payment.open, { id: pay_id }).trade_no, pay_type: 'balance', pay_password: '123456' })
  expect(had()).toEqual([cards + 2, coupons + 1])
  expect(ask($api.order.pay_result, { payment_order_union_id: String(pay_id) }).card_list).toHaveLength(2)
  cancelOrder(order, session)
  expect(had()).toEqual([cards, coupons])
})
