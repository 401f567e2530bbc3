import { beforeEach, expect, test } from 'vitest'
import { $api } from '@/core/backend/api'
import { checkoutKinds } from '@/core/backend/api/checkouts'
import { SendBy } from '@/core/records/order'
import { findGoods } from '../goods/goods'
import { phoneOf, type Phone } from '../phone-of'
import './composition'

let phone: Phone
beforeEach(() => (phone = phoneOf({ mall: { id: 'test' } }, 1)))

function preview(composition_id: number, ...ids: number[]) {
  const goods_list = ids.map((id) => ({ id, num: 1, cat_id: 0, goods_attr_id: id * 1000 }))
  const form_data = { list: [{ mch_id: 0, composition_id, goods_form: {}, goods_list }], send_type: SendBy.pickup }
  const { total_price, mch_list } = phone.ask(checkoutKinds.composition.preview, { form_data })
  return [total_price, mch_list[0]!.composition_list![0]!.composition_price]
}

test('a bundle has its price only as a whole', () => {
  expect(preview(1, 302, 205, 201)).toEqual(['268.00', '47.00'])
  expect(preview(2, 302, 201)).toEqual(['135.00', '12.00'])
  for (const [id, ...goods] of [[1, 302, 205], [2, 302], [2, 201], [2, 302, 201, 201], [1, 302, 205, 201, 204]] as const) {
    expect(() => preview(id, ...goods)).toThrow('套餐内容有变动')
  }
})

test('a bundle of which something is sold out is no longer sold', () => {
  findGoods(205, phone.session).goods_num = 0
  expect(() => preview(1, 302, 205, 201)).toThrow('您选购的套餐已下架')
  expect(phone.ask($api.composition.detail, { goods_id: 302, composition_id: 1 })).toMatchObject({ detail: undefined, other: [{ id: 2 }] })
})
