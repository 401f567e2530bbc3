import { beforeEach, expect, test, vi } from 'vitest'
import { $api } from '@/core/backend/api'
import { checkoutKinds } from '@/core/backend/api/checkouts'
import { timeOf } from '@/core/base/time'
import { SendBy } from '@/core/records/order'
import { GroupStatus } from '@/core/records/pintuan'
import { orders } from '../orders/orders'
import { phoneOf } from '../phone-of'
import './pintuan'

let mall: { mall: { id: string } }
beforeEach(() => (mall = { mall: { id: 'test' } }))
const as = (userId: number) => phoneOf(mall, userId)

let tries = 0
/** Orders oranges, and answers the payment's id. */
function order(userId: number, group: { group_id: number; pintuan_id?: number }) {
  const { ask } = as(userId)
  const { preview, submit } = checkoutKinds.pintuan
  const list = [{ mch_id: 0, ...group, goods_form: {}, goods_list: [{ id: 101, num: 1, cat_id: 0, goods_attr_id: 101000 }] }]
  const form_data = { list, send_type: SendBy.pickup, address_id: 0, name: '林小满', mobile: '13800000001' }
  return ask(submit, { form_data, total_price: String(ask(preview, { form_data }).total_price), token: `${++tries}` }).pay_id
}
const groupOf = (userId: number) => as(userId).ask($api.pt.order_list, { status: 0, page: 1 }).list[0]!

test('the last free place is sold once, and both orders go on when it is paid', () => {
  as(1).pay(order(1, { group_id: 1011 }))
  const { id } = groupOf(1)
  expect(orders(mall)[0]!.status_text).toBe('待成团')
  expect(() => order(1, { group_id: 1011, pintuan_id: id })).toThrow('已经在这个团里')
  const last = order(2, { group_id: 1011, pintuan_id: id })
  expect(() => order(3, { group_id: 1011, pintuan_id: id })).toThrow('有人正在付款')
  as(2).pay(last)
  expect(() => order(3, { group_id: 1011, pintuan_id: id })).toThrow('已经满员')
  expect(orders(mall).slice(0, 2).map(({ status_text }) => status_text)).toEqual(['待核销', '待核销'])
  expect(as(3).ask($api.pt.group, { id }).detail).toMatchObject({ status: GroupStatus.full, surplus_people: 0, is_join: 0 })
})

test('a group opened shortly before the end of its sale ends with it', () => {
  const sale = () => as(1).ask($api.pt.detail, { id: 101 }).detail.pintuanGoods
  vi.useFakeTimers({ now: timeOf(sale().end_time) - 3600_000, toFake: ['Date'] })
  order(1, { group_id: 1011 })
  expect(groupOf(1).surplus_date_time).toBe(sale().end_time)
  vi.useRealTimers()
})

test('who has ordered and not paid can do so from the group, and its poster leads there', () => {
  order(1, { group_id: 1011 })
  const { id, order_id } = groupOf(1)
  const group = (userId: number) => as(userId).ask($api.pt.group, { id }).detail
  expect(group(1)).toMatchObject({ order_id, is_join: 0, surplus_people: 2 })
  expect(() => group(2)).toThrow('团长还没有付款')
  const { info } = as(1).ask($api.pt.poster_config, { goods_id: 101, pintuan_id: id })
  expect(decodeURIComponent(info.qr_code)).toContain(`/plugins/pt/detail/detail?id=${id}&`)
})

test('a group that does not fill is paid back', () => {
  const buyer = as(1).user
  const { balance } = buyer
  as(1).pay(order(1, { group_id: 1011 }))
  expect(buyer.balance).toBeLessThan(balance)
  const { id } = groupOf(1)
  const [mine] = orders(mall)
  mine!.waits_until = Date.now() - 1
  groupOf(1)
  expect([buyer.balance, mine!.cancel_status]).toEqual([balance, 1])
  expect(groupOf(1)).toMatchObject({ id, status: GroupStatus.failed })
})
