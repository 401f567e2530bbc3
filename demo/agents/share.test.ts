import { expect, test } from 'vitest'
import { $api } from '@/core/backend/api'
import type { OrderGoodsLine } from '@/core/records/order'
import { RefundStatus, RefundType } from '@/core/records/refund'
import { people } from '../account/users'
import type { Session } from '../frame'
import { newRequest } from '../orders/after-sale'
import { addOrder, cancelOrder, changeOrder, payInCash, type BookedOrder } from '../orders/orders'
import { phoneOf } from '../phone-of'
import { salesOf, teamOf } from './share'

/** A distributor's friend has paid 100.00 for two goods, and 8.00 for their way. */
function sale() {
  const session = { mall: { id: crypto.randomUUID() } } as Session
  const [owner, friend] = [1, 11].map((id) => people(session).accounts.find((user) => user.id === id)!)
  const lineOf = (total_price: string) => ({ id: 0, num: 1, goods_info: { name: '', total_price } }) as OrderGoodsLine
  const order = addOrder(session, {
    user_id: friend!.id, detail: [lineOf('90.00'), lineOf('30.00')], goods_num: 2, express_price: '8.00',
    total_pay_price: '108.00', total_goods_price: '120.00', total_goods_original_price: '120.00',
  })
  payInCash(order, session)
  const refund = (line: number, refund_price: string) => {
    const one = newRequest({ id: line + 1, line_id: order.detail[line]!.id, type: RefundType.money, refund_price })
    order.after_sales.push(one)
    return () => Object.assign(one, { status: RefundStatus.agreed, is_send: 1, is_confirm: 1, is_refund: 1, reality_refund_price: refund_price })
  }
  const told = () => {
    const found = salesOf(owner!, session).find(({ id }) => id === order.id)
    const { order_count, order_price } = teamOf(owner!, session).find(({ id }) => id === friend!.id)!
    return [found?.share_money, found?.stage, order_count, order_price]
  }
  return { session, order, refund, told }
}

test('a commission is a part of what was paid for the goods, and money that goes back takes its part along', () => {
  const { order, refund, told } = sale()
  expect(told()).toEqual(['10.00', 2, 1, '100.00'])
  const payBack = refund(0, '75.00')
  changeOrder(order, { is_send: 1, is_confirm: 1, is_sale: 1 })
  // Nobody can withdraw what may still go back.
  expect(told()).toEqual(['10.00', 2, 1, '100.00'])
  payBack()
  expect(told()).toEqual(['2.50', 3, 1, '25.00'])
  refund(1, '25.00')()
  expect(told()).toEqual([undefined, undefined, 0, '0.00'])
})

test.each<[string, (order: BookedOrder, session: Session) => unknown]>([
  ['a cancelled order', cancelOrder],
  ['a shop\'s order', (order) => changeOrder(order, { mch_id: 1 })],
  ['a gift card', (order) => changeOrder(order, { taken: [{ goods_id: 9101, row_id: 9101000, num: 1 }] })],
])('%s earns nothing', (_, happens) => {
  const { session, order, told } = sale()
  happens(order, session)
  expect(told()).toEqual([undefined, undefined, 0, '0.00'])
})

test('what was earned can be withdrawn once, and no more than that', () => {
  const { ask } = phoneOf({ mall: { id: 'purse' } }, 1)
  const rest = () => Number(ask($api.share.index).index!.money)
  const withdraw = (price: number) => ask($api.share.cash, { price: price.toFixed(2), type: 'balance', use_qrcode: 0 })
  expect(() => withdraw(rest() + 0.01)).toThrow('不能超过可提现金额')
  withdraw(rest())
  expect(() => withdraw(1)).toThrow('不能超过可提现金额')
  expect(rest()).toBe(0)
})

test('where the mall asks for no form, the account tells who applies', () => {
  const { ask } = phoneOf({ mall: { id: 'test' } }, 12)
  expect(() => ask($api.share.apply, { name: '', phone: '', form: [] })).toThrow('请填写真实姓名和手机号码')
  ask($api.share.apply)
  expect(ask($api.share.index)).toMatchObject({ status: 0, share: { mobile: '13800000012' } })
})
