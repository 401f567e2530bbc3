import { expect, test } from 'vitest'
import type { OfficeOrder, OfficeRefund } from '@/core/records/office'
import { buttonsOf, moreButtons, type Place } from './buttons'
import { merchantsState, nextStep, ownersState, stepText } from './words'

/** A paid order that waits to be sent. */
const order = (changes: object = {}) =>
  ({
    is_pay: 1, pay_type: 3, is_send: 0, is_confirm: 0, is_sale: 0, cancel_status: 0, new_status: 1, send_type: 0, sign: '', detailExpress: [], have_refund: 0,
    action_status: { is_edit_address: 0 }, plugin_data: {}, auto_cancel: 0, auto_confirm: 0, auto_sales: 0, ...changes,
  }) as unknown as OfficeOrder
const weekly = (issue: object) => ({ sign: 'weekly_buy', is_send: 1, plugin_data: { extra: { weekly_buy: { now_express: { week_number: 2, is_delay: 0, ...issue } } } } })
const parcel = { detailExpress: [{ express_no: 'SG1' }] }
const sent = { is_send: 1, ...parcel }
const unpaid = { is_pay: 0, pay_type: 0 }

const textsOf = (record: Parameters<typeof buttonsOf>[0], place: Place) => buttonsOf(record, place).map(({ text }) => text).join(' ')

test.each<[string, object, owner: string, merchant: string]>([
  ['unpaid', unpaid, '修改价格 强制取消 备注', '修改价格 取消订单'],
  ['cash on delivery', { is_pay: 0, pay_type: 2 }, '修改价格 强制取消 备注 发货', '修改价格 发货 取消订单'],
  ['paid', { action_status: { is_edit_address: 1 } }, '修改地址 强制取消 备注 发货', '发货 取消订单 修改地址'],
  ['partly sent', parcel, '查看物流 备注 发货', '发货'],
  ['sent', sent, '确认收货 查看物流', '修改物流'],
  ['sent, with an open request', { ...sent, have_refund: 1 }, '确认收货 查看物流 售后中', '售后中'],
  ['cancelling', { cancel_status: 2 }, '同意 拒绝 备注', '同意 拒绝'],
  ['cancelled', { cancel_status: 1, new_status: 2 }, '备注', ''],
  ['picked up', { send_type: 1 }, '强制取消 备注 核销', '发货 取消订单'],
  ['no more than what every back end tells', { new_status: undefined, action_status: {} }, '修改地址 强制取消 备注 发货', '发货 取消订单'],
  ['sent by itself', { send_type: 3 }, '强制取消 备注', '取消订单'],
  ['the next issue', weekly({ is_send: 0 }), '顺延 备注 发货', '发货'],
  ['an issue that has arrived', weekly({ is_send: 1, is_confirm: 1 }), '备注', ''],
  ['a postponed issue', weekly({ is_send: 0, is_delay: 1 }), '取消顺延 备注 发货', '发货'],
])('buttons of an order that is %s', (_, changes, owner, merchant) => {
  expect(textsOf({ order: order(changes) }, { isOwner: true, isDetail: false })).toBe(owner)
  expect(textsOf({ order: order(changes) }, { isOwner: false, isDetail: false })).toBe(merchant)
})

test.each<[string, number[] | undefined, boolean]>([
  ['has issues to send', [1, 0], true],
  ['has sent all of them', [1, 1], false],
  ['comes without its issues', undefined, true],
])('whether a periodic purchase that %s can be ended early', (_, issues, can) => {
  const express_list = issues?.map((is_send) => ({ is_send }))
  const one = order({ sign: 'weekly_buy', is_send: 1, plugin_data: { extra: { weekly_buy: { express_list } } } })
  expect(textsOf({ order: one }, { isOwner: true, isDetail: true }).includes('中断交易')).toBe(can)
})

test('a sent order keeps further buttons behind one; a record without its action states has none', () => {
  expect(moreButtons(order({ ...sent, send_type: 2 }), true).map(({ text }) => text)).toEqual(['修改配送员', '备注'])
  expect(moreButtons(order(sent), false)).toEqual([])
  const untold = order({ ...sent, action_status: undefined })
  expect([...buttonsOf({ order: untold }, { isOwner: true, isDetail: false }), ...moreButtons(untold, true)]).toEqual([])
})

const refund = (changes: object) => ({ type: 1, status: 2, status_text: '', is_send: 0, is_confirm: 0, is_refund: 0, action_status: {}, ...changes }) as OfficeRefund

test.each<[string, object, list: string, detail: string]>([
  ['new', { status: 1 }, '同意 拒绝 售后理由', '同意 拒绝 售后理由'],
  ['agreed', {}, '取消售后 售后理由', '取消售后 售后理由'],
  ['sent back', { is_send: 1 }, '确认收货 取消售后 售后理由', '取消售后 售后理由'],
  ['to be paid', { is_send: 1, is_confirm: 1, status_text: '待退款' }, '退款 取消售后 售后理由', '退款 取消售后 售后理由'],
  ['an exchange that came back', { type: 2, is_send: 1 }, '发货 取消售后 售后理由', '发货 取消售后 售后理由'],
  ['paid', { is_send: 1, is_confirm: 1, is_refund: 1, status_text: '已退款' }, '售后理由', '售后理由'],
  ['exchanged', { type: 2, is_send: 1, is_confirm: 1, status_text: '已换货' }, '售后理由', '售后理由'],
])('buttons of a request that is %s', (_, changes, list, detail) => {
  expect(textsOf({ refund: refund(changes) }, { isOwner: false, isDetail: false })).toBe(list)
  expect(textsOf({ refund: refund(changes) }, { isOwner: false, isDetail: true })).toBe(detail)
})

test.each([[1, '确认收货 售后理由'], [2, '发货 售后理由']])('what the owner does with returned goods of a request of type %d', (type, buttons) => {
  const returned = refund({ type, is_send: 1, action_status: { is_show_confirm: 1 } })
  expect(textsOf({ refund: returned }, { isOwner: true, isDetail: false })).toBe(buttons)
})

test.each<[object, owner: string, merchant: string]>([
  [{ is_sale: 1, cancel_status: 2 }, '已完成', '已完成'],
  [{ cancel_status: 1, new_status: 2 }, '已关闭', '已取消'],
  [unpaid, '待付款', '待付款'],
  [{ is_pay: undefined }, '待付款', '待付款'],
  [{ is_pay: 0, pay_type: 2 }, '待发货', '待发货'],
  [{ is_waiting: 1, status_text: '待成团' }, '待成团', '待成团'],
  [parcel, '部分发货', '待发货'],
  [{ ...sent, is_confirm: 1 }, '已收货', '已收货'],
  [weekly({ is_send: 1, is_confirm: 0 }), '待收货', '待收货'],
])('the state of %j', (changes, owner, merchant) => {
  expect([ownersState(order(changes)), merchantsState(order(changes))]).toEqual([owner, merchant])
})

const MINUTE = 60
const HOUR = 60 * MINUTE
test.each<[object, string | undefined]>([
  [{ ...unpaid, auto_cancel: 7 * MINUTE }, '剩余7分自动删除'],
  [{ ...sent, auto_confirm: 53 * HOUR + 9 * MINUTE }, '剩余2天9分自动确认收货'],
  [{ ...sent, is_confirm: 1, auto_sales: 5 * HOUR }, '剩余5小时0分自动完成订单'],
  [{ is_pay: 0, pay_type: 2, auto_cancel: 60 }, undefined],
])('the next step of %j', (changes, text) => {
  const step = nextStep(order(changes))
  expect(step && stepText(step)).toBe(text)
})
