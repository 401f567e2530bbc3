import { expect, test } from 'vitest'
import type { Order } from '@/core/records/order'
import { billRows } from './bill-rows'

const order = { sign: '', goods_num: 1, total_goods_price: '99.00', express_price: '8.00', integral_deduction_price: '0.00', coupon_discount_price: '10.00', plugin_data: {} } as Order
const weekly = { ...order, sign: 'weekly_buy', coupon_discount_price: 0, plugin_data: { extra: { weekly_buy: { origin_week_number: 4 } } } } as Order

test.each([
  [order, ['商品总额￥99.00', '商品总数x1', '优惠券优惠-￥10.00', '运费￥8.00']],
  [weekly, ['商品总额￥99.00', '商品总数1x4期', '运费￥8.00x4期']],
  [{ ...weekly, plugin_data: {} }, ['商品总额￥99.00', '商品总数1', '运费￥8.00']],
])('the bill of an order', (one, rows) => {
  expect(billRows(one).map(({ label, value }) => label + value)).toEqual(rows)
})
