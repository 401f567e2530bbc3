import { beforeEach, expect, test } from 'vitest'
import { $api } from '@/core/backend/api'
import { checkoutKinds } from '@/core/backend/api/checkouts'
import { SendBy } from '@/core/records/order'
import { cancelOrder, ordersOf } from '../orders/orders'
import { phoneOf, type Phone } from '../phone-of'
import './pick'

let phone: Phone
beforeEach(() => (phone = phoneOf({ mall: { id: 'test' } }, 1)))

const purchase = (pieces: Record<number, number>, pick_activity_id = 2) => {
  const goods_list = Object.entries(pieces).map(([id, num]) => ({ id, num, cat_id: 0, goods_attr_id: Number(id) * 1000 }))
  return { list: [{ mch_id: 0, pick_activity_id, goods_form: {}, goods_list }], send_type: SendBy.pickup, name: '林小满', mobile: '13800000001' }
}
const add = (goods_id: number, num = 1, token = '') => phone.ask($api.pick.add, { goods_id, attr: goods_id * 1000, num, token })
const preview = (...order: Parameters<typeof purchase>) => phone.ask(checkoutKinds.pick.preview, { form_data: purchase(...order) })

test('only whole sets are sold, and their lines add up to the price', () => {
  for (const [id, num] of [[106, 1], [204, 3], [803, 1], [806, 1]] as const) add(id, num)
  const { total_price, mch_list } = preview({ 101: 1, 106: 1, 204: 2, 803: 1, 806: 1 })
  expect([total_price, mch_list[0]!.goods_list!.map((line) => line.total_price)]).toEqual(['158.00', ['26.33', '26.34', '52.66', '26.34', '26.33']])
  expect(() => preview({ 101: 1, 204: 3 })).toThrow('3的倍数')
  expect(() => preview({ 101: 1, 205: 2 })).toThrow('没有参加')
  expect(() => preview({ 101: 3 }, 1)).toThrow('已过期')
})

test('the pool takes each tap once, and is ordered once, on however many phones it shows', () => {
  for (const token of ['a', 'a', 'b']) add(101, 1, token)
  expect(phone.ask($api.pick.index).storage).toBe(3)
  const { total_price } = preview({ 101: 3 })
  const submit = (token: string) => phone.ask(checkoutKinds.pick.submit, { form_data: purchase({ 101: 3 }), total_price: String(total_price), token })
  submit('here')
  expect(phone.ask($api.pick.pond).pond.map((row) => row.pick_activity_id)).toEqual([1])
  expect(() => submit('there')).toThrow('可能已经下单')
  cancelOrder(ordersOf(1, phone.session)[0]!, phone.session)
  expect(phone.ask($api.pick.index).storage).toBe(3)
})
