import { expect, test } from 'vitest'
import { $api, type Route } from '@/core/backend/api'
import { SendBy } from '@/core/records/order'
import { phoneOf } from '../phone-of'
import './clerks'
import { counterCode } from './issues'
import { addOrder } from './orders'

const { clerk: handOver, clerk_affirm_pay: takeCash, clerk_detail } = $api.order

/** A clerk of stores 1 and 2, to whom somebody shows the code of an order. */
function counter(store: number) {
  const { user: clerk, session, ask: call } = phoneOf({ mall: { id: 'counter' } }, 5)
  const order = addOrder(session, {
    user_id: 1, detail: [], goods_num: 1, total_pay_price: '9.90', total_goods_price: '9.90', total_goods_original_price: '9.90',
    name: '林小满', mobile: '13800000001', send_type: SendBy.pickup, store: { id: store } as never,
  })
  const code = counterCode(order, undefined, session)
  const ask = (route: Route<unknown, any>, data: object = {}) => call(route, { id: order.id, code, ...data })
  return { ask, order, clerk }
}

test('money is taken and goods are handed over once, however many phones are at the counter', () => {
  const { ask } = counter(1)
  for (const [route, refusal] of [[takeCash, '请勿重复收款'], [handOver, '请勿重复交付']] as const) {
    // The second is the first one's call again, whose answer got lost.
    expect([ask(route, { token: 'one' }), ask(route, { token: 'one' })]).toHaveLength(2)
    expect(() => ask(route, { token: 'two' })).toThrow(refusal)
  }
})

test('a clerk takes the sum that was shown, and hands over for the buyer\'s code alone, in the own stores', () => {
  const own = counter(1)
  expect(() => own.ask(takeCash, { seen: { total_pay_price: '12.90' } })).toThrow('应付金额刚刚变为￥9.90')
  own.ask(takeCash, { seen: { total_pay_price: '9.90' } })
  for (const code of [undefined, '', '000000000000']) expect(() => own.ask(handOver, { code })).toThrow('核销码')
  expect(own.ask(handOver).detail).toMatchObject({ name: '林小满', is_send: 1 })

  const elsewhere = counter(3)
  expect(elsewhere.ask(clerk_detail).detail).toMatchObject({ name: '', mobile: '', is_clerk_permission: false })
  expect(() => elsewhere.ask(takeCash)).toThrow('无该门店核销权限')
  expect(elsewhere.order.is_pay).toBe(0)
})

test('no cash is taken for what may be paid back by itself, or a clerk could have it back without ever having paid', () => {
  const { ask, order } = counter(1)
  order.waits_until = Date.now() + 60_000
  expect(() => ask(takeCash)).toThrow('还没有成团')
  order.waits_until = 0
  expect(ask(takeCash).detail.is_pay).toBe(1)
})

test('clerks take no cash for an order of their own, which nobody else would have seen', () => {
  const { ask, order, clerk } = counter(1)
  order.user_id = clerk.id
  expect(() => ask(takeCash)).toThrow('不能给自己的订单收款')
  expect(order.is_pay).toBe(0)
})
