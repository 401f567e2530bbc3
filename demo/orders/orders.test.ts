import { afterEach, expect, test, vi } from 'vitest'
import { PayBy, type OrderGoodsLine } from '@/core/records/order'
import { RefundStatus, RefundType } from '@/core/records/refund'
import type { Session } from '../frame'
import { findVariant, sell } from '../goods/goods'
import { newRequest } from './after-sale'
import { addOrder, changeOrder, ordersOf } from './orders'
import { sendParcel } from './shipping'

afterEach(() => void vi.useRealTimers())

test('an order that nobody pays gives stock and coupon back after a day', () => {
  vi.useFakeTimers()
  const at = { mall: { id: 'books' } } as Session
  const { item, row } = findVariant(101, 101000, at)
  const stock = row.stock
  sell(item, row, 2)
  const coupon = { is_use: true }
  const line = { id: 1, goods_info: { name: '脐橙' } } as OrderGoodsLine
  addOrder(at, {
    user_id: 9, detail: [line], goods_num: 2, total_pay_price: '79.80', total_goods_price: '79.80', total_goods_original_price: '79.80',
    taken: [{ goods_id: 101, row_id: 101000, num: 2 }], coupon: coupon as never,
  })
  const look = () => [ordersOf(9, at)[0]!.status_text, row.stock, coupon.is_use]
  vi.advanceTimersByTime(23 * 3600_000)
  expect(look()).toEqual(['待付款', stock - 2, true])
  vi.advanceTimersByTime(2 * 3600_000)
  expect(look()).toEqual(['已取消', stock, false])
})

test('an order is settled by the calendar, and not while money may still go back', () => {
  vi.useFakeTimers()
  const at = { mall: { id: 'settling' } } as Session
  const line = { id: 1, goods_info: { name: '脐橙', total_price: '9.90' } } as OrderGoodsLine
  const order = addOrder(at, { user_id: 9, detail: [line], goods_num: 1, total_pay_price: '9.90', total_goods_price: '9.90', total_goods_original_price: '9.90' })
  const request = newRequest({ id: 1, line_id: 1, type: RefundType.return })
  changeOrder(order, { is_pay: 1, is_send: 1, is_confirm: 1, after_sales: [request] })
  vi.advanceTimersByTime(8 * 24 * 3600_000)
  expect(ordersOf(9, at)[0]!.is_sale).toBe(0)
  request.status = RefundStatus.refused
  expect(ordersOf(9, at)[0]!.is_sale).toBe(1)
})

test.each([
  ['can be asked back', { is_pay: 1, pay_type: PayBy.balance }, 1],
  ['cannot where it was to be paid on delivery', { is_pay: 0, pay_type: PayBy.onDelivery }, 0],
] as const)('the half of an order that the shop never sends %s', (_, paid, can) => {
  vi.useFakeTimers()
  const at = { mall: { id: crypto.randomUUID() } } as Session
  const detail = [1, 2].map((id) => ({ id, goods_info: { name: '脐橙', total_price: '9.90' } }) as OrderGoodsLine)
  const order = addOrder(at, { user_id: 9, detail, goods_num: 2, total_pay_price: '19.80', total_goods_price: '19.80', total_goods_original_price: '19.80' })
  changeOrder(order, paid)
  sendParcel(order, detail.slice(0, 1), {})
  const mayAsk = () => ordersOf(9, at)[0]!.detail.map((line) => line.is_show_apply_refund)
  vi.advanceTimersByTime(9 * 24 * 3600_000)
  expect(mayAsk()).toEqual([0, 0])
  for (const days of [2, 11]) {
    vi.advanceTimersByTime(days * 24 * 3600_000)
    expect(mayAsk()).toEqual([can, can])
  }
})
