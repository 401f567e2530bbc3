import { expect, test } from 'vitest'
import { $api } from '@/core/backend/api'
import { PayBy, type OrderGoodsLine } from '@/core/records/order'
import type { RefundType } from '@/core/records/refund'
import type { HeldCoupon } from '../account/coupons'
import { findVariant, sell } from '../goods/goods'
import { phoneOf } from '../phone-of'
import { afterSaleState, divide } from './after-sale'
import { refundActs } from './after-sale-pages'
import { addOrder, changeOrder, markPaid, type BookedOrder } from './orders'

test.each([
  [100, [1, 1, 1], [33, 34, 33]],
  [31800, [26900, 7900], [24581, 7219]],
  [50, [0, 0], [0, 0]],
])('%i divided by %j is %j', (amount, weights, parts) => {
  expect(divide(amount, weights)).toEqual(parts)
})

/** An order of two goods for 70.00 and 8.00 freight, with 100 points spent on it and 78 earned, that has arrived. */
function mall(changes: Partial<BookedOrder> = {}) {
  const { user, session, ask } = phoneOf({ mall: { id: 'test' } }, 1)
  const taken = [101, 201].map((goods_id) => ({ goods_id, row_id: goods_id * 1000, num: 1 }))
  const rows = taken.map(({ goods_id, row_id }) => findVariant(goods_id, row_id, session))
  for (const { item, row } of rows) sell(item, row, 1)
  const lineOf = (total_price: string) => ({ id: 0, num: 1, goods_info: { name: '', total_price } }) as OrderGoodsLine
  const order = addOrder(session, {
    user_id: user.id, detail: [lineOf('39.90'), lineOf('48.00')], goods_num: 2, taken, points: 100, express_price: '8.00',
    total_pay_price: '78.00', total_goods_price: '87.90', total_goods_original_price: '87.90',
  })
  markPaid(order, PayBy.balance)
  const present = { until: Infinity }
  const nothing = { integral: 0, balance: 0, coupons: [], cards: [] }
  const byLine = [nothing, { ...nothing, balance: 1_88, coupons: [present as HeldCoupon] }]
  changeOrder(order, { is_send: 1, is_confirm: 1, earned: { integral: 78, balance: 1_88, byLine }, ...changes })
  /** Asks for after-sale, and answers the request's id. */
  const apply = (line: number, type: RefundType, refund_price?: string, token?: string) =>
    ask($api.refund.apply, {
      token, id: order.detail[line]!.id, type, refund_price, remark: '', mobile: '13800000001', pic_list: [],
      refund_data: { goods_status: '已收到货', cause: '不想要了' },
    })!.id!
  const move = (id: number, ...steps: (keyof typeof refundActs)[]) => {
    const one = order.after_sales.find((request) => request.id === id)!
    for (const step of steps) {
      expect(refundActs[step]!.applies(one)).toBe(true)
      refundActs[step]!.act({ order, one }, session)
      if (step === 'accept' && !one.is_send) ask($api.refund.send, { id, express: '拾光速运', express_no: 'SG26000001' })
    }
  }
  const stock = () => rows.map(({ row }) => row.stock)
  return { user, order, present, apply, move, stock }
}

test('when all goods have gone back, only the freight is gone, and what had come with them', () => {
  const { user, present, apply, move, stock } = mall()
  const before = { balance: user.balance, integral: user.integral, stock: stock() }
  move(apply(0, 1, '31.77'), 'accept', 'receive', 'payBack')
  expect([user.balance - before.balance, present.until]).toEqual([31_77, Infinity])
  move(apply(1, 1, '38.23'), 'accept', 'receive', 'payBack')
  expect([user.balance - before.balance, present.until]).toEqual([70_00 - 1_88, 0])
  // The 100 that were spent return; of the 78 that were earned, 8 stay for the freight.
  expect(user.integral - before.integral).toBe(100 - 70)
  expect(stock()).toEqual(before.stock.map((count) => count + 1))
})

test.each([['0.00', '0.00', 260], ['87.90', '39.90', 260], ['87.90', '19.95', 130]])('goods that cost points and %s bring the points back with %s', (total_pay_price, back, points) => {
  const prices = { plugin_data: { exchange_list: [{ value: 260 }, { value: 40 }] }, total_pay_price, express_price: '0.00' }
  const { user, order, apply, move } = mall({ sign: 'integral_mall', ...prices, points: 0, earned: null })
  const { integral } = user
  move(apply(0, 1, back), 'accept', 'receive', 'payBack')
  expect(user.integral - integral).toBe(points)
  const money = Number(back) ? `￥${back} 已退回您的账户余额，` : ''
  expect(afterSaleState(order.after_sales[0]!, order).hint_text).toBe(`${money}${points}积分已退回`)
})

test('money alone and exchanges leave the stock as it is', () => {
  const { user, apply, move, stock } = mall()
  const before = { balance: user.balance, stock: stock() }
  move(apply(0, 3, '5.00'), 'accept', 'payBack')
  move(apply(1, 2), 'accept', 'receive')
  expect([user.balance - before.balance, stock()]).toEqual([5_00, before.stock])
})

test('a line has one open request, for no more than was paid', () => {
  const { order, apply } = mall()
  // On its way to a buyer who pays on delivery.
  changeOrder(order, { is_pay: 0, pay_type: PayBy.onDelivery, is_confirm: 0 })
  expect(() => apply(0, 3, '31.77')).toThrow('不能申请售后')
  changeOrder(order, { is_pay: 1, is_confirm: 1 })
  expect(() => apply(0, 1, '31.78')).toThrow('最多可以退 ￥31.77')
  expect(() => apply(0, 1, '-1')).toThrow('请填写退款金额')
  const id = apply(0, 1, '31.77', 'here')
  expect(apply(0, 1, '31.77', 'here')).toBe(id)
  expect(() => apply(0, 1, '31.77', 'on another phone')).toThrow('已经在售后中')
  expect(order.after_sales).toHaveLength(1)
})
