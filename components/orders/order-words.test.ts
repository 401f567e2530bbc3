import { expect, test } from 'vitest'
import type { Order } from '@/core/records/order'
import { actionsOf, afterSaleOf, canAskRefund, otherWayText, payTypeText, sendsBack, stateText } from './order-words'

/** A paid order that waits to be sent. */
const order = (changes: object = {}) =>
  ({
    status: 1, status_text: '待发货', new_status: 1, is_pay: 1, pay_type: 3, is_send: 0, is_confirm: 0, is_sale: 0, cancel_status: 0,
    sign: '', goods_type: 'goods', send_type: 0, detail: [], detailExpress: [], detailExpressRelation: [], plugin_data: {}, ...changes,
  }) as unknown as Order
const issues = (...sent: number[]) => ({
  sign: 'weekly_buy',
  plugin_data: { extra: { weekly_buy: { express_list: sent.map((is_send) => ({ is_send })) } } },
})
const unpaid = { is_pay: 0, pay_type: 0 }
const parcel = { detailExpress: [{}], detailExpressRelation: [{}] }

test.each<[string, object, string[], boolean]>([
  ['unpaid', unpaid, ['cancel', 'pay'], false],
  ['paid', {}, [], true],
  ['paid, its state as text', { status: '1' }, [], true],
  ['cash on delivery', { is_pay: 0, pay_type: 2 }, [], true],
  ['pick-up', { send_type: 1 }, ['code'], true],
  ['to be fetched from a neighbour', { send_type: 1, sign: 'community' }, [], true],
  ['partly sent', parcel, [], false],
  ['sent', { ...parcel, is_send: 1 }, ['confirm'], false],
  ['pick-up of a group that is not full', { send_type: 1, is_waiting: 1 }, ['invite'], true],
  ['received', { is_send: 1, is_confirm: 1 }, ['review'], false],
  ['reviewed', { is_send: 1, is_confirm: 1, is_comment: 1 }, [], false],
  ['done', { is_send: 1, is_confirm: 1, is_sale: 1 }, ['review'], false],
  ['refund asked for', { cancel_status: 2 }, [], true],
  ['cancelled', { cancel_status: 1, new_status: 2 }, [], false],
  ['gift', { sign: 'gift' }, [], false],
  ['gift to others', { sign: 'gift', send_type: 3, is_send: 1, is_confirm: 1 }, ['gifts'], false],
  ['periodic, two issues to come', issues(1, 0, 0), [], false],
  ['periodic, at the last issue', issues(1, 1, 0), [], true],
  ['periodic, an issue that was put off is the last', issues(1, 0, 1), [], true],
])('%s', (_, changes, actions, refund) => {
  expect([actionsOf(order(changes)), canAskRefund(order(changes))]).toEqual([actions, refund])
})

test('a closed order says so, whatever the back end words', () => {
  expect(stateText(order({ new_status: 2 }))).toBe('已关闭')
  expect(stateText(order())).toBe('待发货')
})

test.each([
  ['sent', { is_send: 1 }, { is_show_apply_refund: 1 }, 'apply'],
  ['not sent', {}, { is_show_apply_refund: 1 }, ''],
  ['codes', { is_send: 1, goods_type: 'ecard' }, { is_show_apply_refund: 1 }, ''],
  ['a request was made', { is_send: 1 }, { is_show_apply_refund: 0, refund: { id: 1 } }, 'made'],
  ['periodic, issues to come', { is_send: 1, ...issues(0, 0) }, { is_show_apply_refund: 1 }, ''],
])('after-sale of a line: %s', (_, changes, line, offered) => {
  expect(afterSaleOf(order(changes), line as never)).toBe(offered)
})

test.each([
  ['money for returned goods', 1, true],
  ['another one', 2, true],
  ['money alone', 3, false],
])('whoever is promised %s is asked to send the goods back: %j', (_, type, isAsked) => {
  expect(sendsBack({ status: 2, type: type as never, is_send: 0 })).toBe(isAsked)
})

test('unknown ways of paying have no words', () => {
  expect([0, 1, 5, 9].map((pay_type) => payTypeText({ pay_type: pay_type as never }))).toEqual(['', '线上支付', 'pos机', ''])
})

test.each([['门店自送', '物流信息: 其它方式(门店自送)'], [undefined, '物流信息: 其它方式']])('a parcel without a carrier, of which the shop says %s', (content, text) => {
  expect(otherWayText(content)).toBe(text)
})
