import { beforeEach, expect, test } from 'vitest'
import { $api } from '@/core/backend/api'
import { checkoutKinds } from '@/core/backend/api/checkouts'
import { SendBy } from '@/core/records/order'
import { RefundType } from '@/core/records/refund'
import { giveCoupon } from '../account/coupons'
import { coupons } from '../account/data/coupons'
import { newRequest } from '../orders/after-sale'
import { payBack } from '../orders/after-sale-pages'
import { orders } from '../orders/orders'
import '../orders/ways'
import { phoneOf, type Phone } from '../phone-of'
import './records'
import './sales'

let phone: Phone
beforeEach(() => (phone = phoneOf({ mall: { id: 'forms' } }, 1)))
const { diy, form } = checkoutKinds

const given = [
  ['input', '孩子的名字', { text: 'ab' }], ['number-in', '车厢节数', '5'], ['radio', '包装', '简装'], ['agreement', '定制说明', { is_check: true }],
].map(([key, label, value]) => ({ key, label, value, unique: label }))
const submit = (form_data: object[] = given, token = '') =>
  phone.ask($api.order.goods_form, { goods_id: 808, mch_id: 0, form_data, token })!.form_id!

const shop = (form_id: number, num = 1, more = {}) =>
  ({ form_id, mch_id: 0, goods_form: {}, goods_list: [{ id: 808, num, cat_id: 0, goods_attr_id: 808000 }], ...more })
const order = (list: object[]) => ({ form_data: { list, send_type: SendBy.express, address_id: 1 } })
const preview = (...list: object[]) => phone.ask(form.preview, order(list)).total_price

test('what is made to measure costs what its stored form says, whatever else arrives', () => {
  const id = submit()
  // 88.00 and five coaches at 6.00.
  expect([preview(shop(id)), preview(shop(id, 2, { price: '0.01', total_price: '0.01' }))]).toEqual(['118.00', '236.00'])
  expect(() => submit(given.slice(1))).toThrow('请填写孩子的名字')
  expect(() => phone.ask($api.order.preview, order([shop(0)]))).toThrow('请先填写')
})

test('what is made to measure costs the same however its numbers and choices are written', () => {
  const withAnswer = (label: string, value: unknown, key = 'radio') =>
    submit([...given.filter((one) => one.label !== label), { key, label, value, unique: label }])
  for (const coaches of ['1e1', '99', '1', '2.5', '-5', '٥']) expect(() => withAnswer('车厢节数', coaches, 'number-in')).toThrow('请输入2到10之间的整数')
  expect(() => withAnswer('包装', '礼盒 ')).toThrow('请重新选择包装')
  expect(() => withAnswer('加装配件', ['汽笛', '汽笛'], 'select')).toThrow('请重新选择加装配件')
  // With a card, the box for it is paid for whatever was sent.
  const card = { key: 'text', label: '贺卡上写什么', value: '生日快乐', unique: '贺卡上写什么' }
  expect(preview(shop(submit([...given, card, { key: 'radio', label: '附贺卡', value: '要', unique: '附贺卡' }])))).toBe('138.00')
})

test('a form serves its owner, and one order, which is found by its answers while it waits', () => {
  const id = submit(given, 'sent')
  const send = () => phone.ask(form.submit, { ...order([shop(id)]), total_price: '118.00', token: '' })
  const own = phone
  phone = phoneOf(own.session, 2)
  expect(() => preview(shop(id))).toThrow('表单不存在')
  phone = own
  send()
  expect(send).toThrow('已经下单')
  expect(submit(given, 'sent')).toBe(id)
})

test('an order\'s form is read by its buyer, by the shop that sells and by clerks who hand over, nobody else', () => {
  const order = orders(phone.session).find(({ form_record_id }) => form_record_id === 1)!
  const read = (url: typeof $api.diy.detail, position = '') => () => phone.ask(url, { id: '1', position }).detail
  phone.session.merchantToken = phone.ask($api.mch.login, { username: '13800000003', password: 'demo1234' }).token
  expect(read($api.diy.detail)()).toBeTruthy()
  const CLERK = 5
  phone = phoneOf(phone.session, CLERK)
  const ways = [read($api.diy.detail), read($api.diy.detail, 'clerk'), read($api.mch.form_detail)]
  for (const way of ways) expect(way).toThrow('没有找到')
  Object.assign(order, { mch_id: 1, send_type: SendBy.pickup, store: { id: 1 } })
  expect(ways[0]).toThrow('没有找到')
  for (const way of ways.slice(1)) expect(way()).toBeTruthy()
})

/** Books a stay in the orchard. */
const buy = (num: number, new_index = 1, until = '2030-01-04') => {
  const value = { is_pay: 1, num, pay_price: '0.01' }
  const records = [['input', '联系人', { text: '甲' }], ['phone', '手机号', { mobile: '13800000001' }], ['calendar', '住在果园的日子', { before: '2030-01-01', after: until }], ['button', '票种', value]]
  const form_data: object[] = records.map(([key, label, answer]) => ({ key, label, value: answer }))
  return phone.ask($api.diy.new_form, { form_list_id: 2, page_id: 8, form_data, new_index, new_price: '0.01' })
}
const entryFor = ({ form_id }: { form_id: number }) =>
  ({ form_list_id: 2, page_id: 8, form_id, mch_id: 0, goods_form: {}, goods_list: [{ id: 9001, num: 1, cat_id: 0, goods_attr_id: 9001000 }] })

test('places of a paid form are counted, and its prices are its own', () => {
  const entry = entryFor(buy(2))
  // Two children, three nights.
  const { total_price, mch_list } = phone.ask(diy.preview, order([entry]))
  expect(total_price).toBe('531.00')
  expect(mch_list[0]!.goods_list![0]!.attr_list.map(({ attr_name }) => attr_name)).toEqual(['儿童票 一米四以下', '2张', '3晚'])
  expect(() => phone.ask($api.order.preview, order([entry]))).toThrow('请先填写')
  // With a gift card in the address, somebody would get its worth for the price of the form.
  const card = { id: 9103, num: 1, cat_id: 0, goods_attr_id: 9103000 }
  expect(() => phone.ask(diy.preview, order([{ ...entry, goods_list: [card] }]))).toThrow('表单和商品不一致')
  expect(() => buy(7)).toThrow('只剩6张')
  expect(() => buy(0.5)).toThrow('请选择数量')
  expect(() => buy(1, 5)).toThrow('请选择')
  expect(() => buy(1, 1, '2030-01-04 ')).toThrow('请重新选择日期')
})

test('the gifts and the places of a paid form come with its money, and go back with it', () => {
  const { user, session, ask, pay } = phone
  user.balance = 1000_00
  const { integral } = user
  const entry = entryFor(buy(2))
  const { pay_id } = ask(diy.submit, { ...order([entry]), total_price: '531.00', token: '' })
  ask($api.payment.open, { id: pay_id })
  expect(user.integral).toBe(integral)
  pay(pay_id)
  // A point for each yuan, and a hundred for the form.
  expect(user.integral - integral).toBe(531 + 100)
  expect(ask($api.diy.result, { form_id: entry.form_id }).rewardList).toEqual([{ label: '积分', value: '100积分' }])
  const bought = orders(phone.session).find(({ form_record_id, sign }) => sign === 'diy' && form_record_id === entry.form_id)!
  const one = newRequest({ id: 99, line_id: bought.detail[0]!.id, type: RefundType.money, refund_price: '531.00' })
  bought.after_sales.push(one)
  expect(() => buy(6)).toThrow('只剩4张')
  payBack({ order: bought, one }, session)
  expect(user.integral).toBe(integral)
  expect(buy(6).is_pay).toBe(1)
})

test('a form tells what was paid for it, and not its price before a coupon', () => {
  const { user, session, ask, pay } = phone
  const { id } = giveCoupon(1, coupons[0]!, session)
  const entry = { ...entryFor(buy(2)), user_coupon_id: id }
  const { total_price } = ask(diy.preview, order([entry]))
  expect(total_price).toBe('521.00')
  user.balance = 1000_00
  pay(ask(diy.submit, { ...order([entry]), total_price: String(total_price), token: '' }).pay_id)
  const { detail } = ask($api.diy.detail, { id: String(entry.form_id) })
  expect([ask($api.diy.result, { form_id: entry.form_id }).pay_price, detail!.pay_price]).toEqual([total_price, total_price])
})

test('a free form whose answer got lost is taken once', () => {
  const form_data: object[] = [
    ['input', '怎么称呼您', { text: '甲' }], ['phone', '手机号', { mobile: '13800000001' }], ['menu', '想学什么', { type: 'basic', text: '插花' }],
    ['select', '哪些时间方便', ['周六下午']], ['agreement', '报名须知', { is_check: true }],
  ].map(([key, label, value]) => ({ key, label, value }))
  const send = (token: string) => phone.ask($api.diy.new_form, { form_list_id: 1, page_id: 7, form_data, token }).form_id
  const { integral } = phone.user
  expect(send('a')).toBe(send('a'))
  expect(phone.user.integral).toBe(integral + 50)
  expect(send('b')).not.toBe(send('a'))
  expect(phone.user.integral).toBe(integral + 50)
})
