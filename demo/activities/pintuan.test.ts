import { beforeEach, expect, test, vi } from 'vitest'
import { $api } from '@/core/backend/api'
import { routeText } from '@/core/backend/api/route'
import { timeOf } from '@/core/base/time'
import type { CheckoutPreview, CheckoutReceipt } from '@/core/records/checkout'
import type { GroupDetail, OwnGroup, PintuanGoods } from '@/core/records/pintuan'
import type { PosterSetup } from '@/core/records/poster'
import { people, signIn } from '../account/users'
import { answers, type Session } from '../frame'
import { orders } from '../orders/orders'
import './pintuan'

let session: Session
let tokens: string[]
const as = (who: number): Session => ({ ...session, token: tokens[who]! })
const ask = <Reply>(who: number, url: string, data: object = {}) => answers.get(routeText(url))!(data, as(who)) as Reply

beforeEach(() => {
  session = { mall: { id: 'test' }, token: '', host: '' } as Session
  tokens = people(session).accounts.map((user) => signIn(session, user))
})

let tries = 0
/** Orders oranges, and answers the payment's id. */
function order(who: number, group: { group_id: number; pintuan_id?: number }) {
  const list = [{ mch_id: 0, ...group, goods_form: {}, goods_list: [{ id: 101, num: 1, cat_id: 0, goods_attr_id: 101000 }] }]
  const form_data = JSON.stringify({ list, send_type: 1, address_id: 0, name: '林小满', mobile: '13800000001' })
  const { total_price } = ask<CheckoutPreview>(who, $api.pt.order_preview, { form_data })
  return ask<CheckoutReceipt>(who, $api.pt.order_submit, { form_data, total_price, token: `${++tries}` }).pay_id
}
function pay(who: number, id: number) {
  const { trade_no } = ask<{ trade_no: string }>(who, $api.payment.open, { id: String(id) })
  ask(who, $api.payment.pay, { id: String(id), trade_no, pay_type: 'balance', pay_password: '123456' })
}
const groupOf = (who: number) => ask<{ list: OwnGroup[] }>(who, $api.pt.order_list, { status: '0', page: '1' }).list[0]!

test('the last free place is sold once, and both orders go on when it is paid', () => {
  pay(0, order(0, { group_id: 1011 }))
  const { id } = groupOf(0)
  expect(orders(session)[0]!.status_text).toBe('待成团')
  expect(() => order(0, { group_id: 1011, pintuan_id: id })).toThrow('已经在这个团里')
  const last = order(1, { group_id: 1011, pintuan_id: id })
  expect(() => order(2, { group_id: 1011, pintuan_id: id })).toThrow('有人正在付款')
  pay(1, last)
  expect(() => order(2, { group_id: 1011, pintuan_id: id })).toThrow('已经满员')
  expect(orders(session).slice(0, 2).map(({ status_text }) => status_text)).toEqual(['待核销', '待核销'])
  expect(ask<{ detail: GroupDetail }>(2, $api.pt.group, { id: String(id) }).detail).toMatchObject({ status: 2, surplus_people: 0, is_join: 0 })
})

test('a group opened shortly before the end of its sale ends with it', () => {
  const sale = () => ask<{ detail: PintuanGoods }>(0, $api.pt.detail, { id: '101' }).detail.pintuanGoods
  vi.useFakeTimers({ now: timeOf(sale().end_time) - 3600_000, toFake: ['Date'] })
  order(0, { group_id: 1011 })
  expect(groupOf(0).surplus_date_time).toBe(sale().end_time)
  vi.useRealTimers()
})

test('who has ordered and not paid can do so from the group, and its poster leads there', () => {
  order(0, { group_id: 1011 })
  const { id, order_id } = groupOf(0)
  const group = (who: number) => ask<{ detail: GroupDetail }>(who, $api.pt.group, { id: String(id) }).detail
  expect(group(0)).toMatchObject({ order_id, is_join: 0, surplus_people: 2 })
  expect(() => group(1)).toThrow('团长还没有付款')
  const { info } = ask<PosterSetup>(0, $api.pt.poster_config, { goods_id: '101', pintuan_id: String(id) })
  expect(decodeURIComponent(info.qr_code)).toContain(`/plugins/pt/detail/detail?id=${id}&`)
})

test('a group that does not fill is paid back', () => {
  const buyer = people(session).accounts[0]!
  const { balance } = buyer
  pay(0, order(0, { group_id: 1011 }))
  expect(buyer.balance).toBeLessThan(balance)
  const { id } = groupOf(0)
  const [mine] = orders(session)
  mine!.waits_until = Date.now() - 1
  groupOf(0)
  expect([buyer.balance, mine!.cancel_status]).toEqual([balance, 1])
  expect(groupOf(0)).toMatchObject({ id, status: 3 })
})
