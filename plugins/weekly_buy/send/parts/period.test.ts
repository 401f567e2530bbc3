import { expect, test } from 'vitest'
import type { PeriodShipment } from '@/core/records/weekly-buy'
import { canConfirm, issueParcel, isWaiting, periodText, rideOf, shopRows } from './period'

const period = (more: object, order: object = {}) =>
  ({ is_send: 0, is_confirm: 0, is_delay: 0, send_type: 0, confirm_time: '', order: { is_sale: 0, new_status: 1, is_confirm: 0, ...order }, ...more }) as PeriodShipment
const sent = { is_send: 1, express: { send_type: 1, express_no: 'SG1' } }

test.each([
  ['to be sent', period({}), '待发货', 'waits'],
  ['sent', period(sent), '待收货', 'confirm'],
  ['of an order that does not say whether it is closed', period(sent, { new_status: undefined }), '待收货', 'confirm'],
  ['received', period({ ...sent, is_confirm: 1 }), '已收货', ''],
  ['of a finished order', period({}, { is_sale: 1 }), '已完成', ''],
  ['of a closed order', period({}, { new_status: 2 }), '已关闭', ''],
  ['of a confirmed order', period(sent, { is_confirm: 1 }), '待收货', ''],
  ['of an unpaid order', period({ order: null }), '待发货', ''],
])('an issue %s', (_, one, text, action) => {
  expect([periodText(one), canConfirm(one) ? 'confirm' : isWaiting(one) ? 'waits' : '']).toEqual([text, action])
})

test.each([
  ['parcel', sent, '发货时间 收货时间 快递公司 物流单号 查看物流状态 商家留言', true, false],
  ['another way', { is_send: 1, express: { send_type: 2 } }, '发货时间 收货时间 快递公司 物流单号 物流内容 商家留言', false, false],
  ['store', { ...sent, send_type: 1 }, '核销时间 核销员 核销门店 核销备注', false, false],
  ['rider', { ...sent, send_type: 2 }, '发货时间 收货时间 配送方式', false, true],
  ['put off', { is_delay: 1 }, '', false, false],
])('how it leaves: %s', (_, more, labels, hasParcel, hasRide) => {
  const one = period(more)
  expect([shopRows(one).map(({ label }) => label).join(' '), Boolean(issueParcel(one)), Boolean(rideOf(one))]).toEqual([labels, hasParcel, hasRide])
})
