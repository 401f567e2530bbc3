import { expect, test } from 'vitest'
import { moneyRows } from '@/components/orders/money-rows'
import type { Order } from '@/core/records/order'
import { issueNews, shipmentOf } from './delivery'

const order = (changes: object = {}) =>
  ({
    sign: '', goods_type: 'goods', send_type: 0, is_send: 1, total_goods_original_price: '100.00', express_price: '8.00', member_deduction_price_count: '0.00',
    integral_deduction_price: 0, coupon_discount_price: '0.00', full_reduce_price: 0, back_price: 0, plugin_data: {}, detailExpress: [], ...changes,
  }) as unknown as Order
const rows = (changes: object) => moneyRows(order(changes)).map(({ label, amount }) => `${label} ${amount}`)
const weekly = (freight_type: number) => ({ sign: 'weekly_buy', plugin_data: { extra: { weekly_buy: { freight_type, origin_week_number: 4 } } } })

test.each<[string, object, string[]]>([
  ['plain', {}, ['商品总价 ￥100.00', '运费 ￥8.00']],
  ['advance', { sign: 'advance' }, []],
  ['codes have no freight', { goods_type: 'ecard' }, ['商品总价 ￥100.00']],
  ['sums of nothing are left out', { total_goods_original_price: undefined, express_price: undefined }, ['运费 ￥0.00']],
  ['no word of a price change', { back_price: undefined }, ['商品总价 ￥100.00', '运费 ￥8.00']],
  ['price changes', { back_price: -5, coupon_discount_price: '10.00' }, ['商品总价 ￥100.00', '运费 ￥8.00', '优惠券抵扣 -￥10.00', '订单改价 +￥5']],
  [
    'further discounts',
    { plugin_data: { discount_list: [{ label: '甲', value: 3 }, { label: '乙', value: '-2.50' }, { label: '丙', value: 0 }] } },
    ['商品总价 ￥100.00', '运费 ￥8.00', '甲 -￥3', '乙 +￥2.50', '丙 '],
  ],
  ['paid in points', { plugin_data: { exchange_count: 20, price_name: '积分' } }, ['兑换积分 20', '兑换金额 ￥100.00', '运费 ￥8.00']],
  ['no points', { plugin_data: { exchange_count: 0, price_name: '积分' } }, ['兑换金额 ￥100.00', '运费 ￥8.00']],
  ['freight for each issue', weekly(0), ['商品总价 ￥100.00', '运费 ￥2.00x4期']],
  ['freight once', weekly(1), ['商品总价 ￥100.00', '运费 ￥8.00']],
])('sums: %s', (_, changes, expected) => {
  expect(rows(changes)).toEqual(expected)
})

test.each<[string, object, string]>([
  ['one parcel', { detailExpress: [{ send_type: 1 }] }, 'express'],
  ['another way', { detailExpress: [{ send_type: 2 }] }, 'other'],
  ['city delivery has its own card', { send_type: 2, detailExpress: [{ send_type: 1 }] }, ''],
  ['partly sent', { is_send: 0, detailExpress: [{ send_type: 1 }] }, 'parcels'],
  ['two parcels', { detailExpress: [{}, {}] }, 'parcels'],
  ['nothing sent', { is_send: 0 }, ''],
  ['periodic', { sign: 'weekly_buy', detailExpress: [{}] }, ''],
])('shipments: %s', (_, changes, expected) => {
  expect(shipmentOf(order(changes))).toBe(expected)
})

test.each([
  [0, '周六发货'],
  [1, '已顺延，可取消'],
  [2, '已顺延'],
  [4, '超时未发货已自动顺延'],
])('an issue that is postponed with %d', (is_delay, expected) => {
  expect(issueNews(order(), { week_number: 1, is_send: 0, is_delay, send_time: '周六' })).toBe(expected)
})
