import { beforeEach, expect, test } from 'vitest'
import { $api } from '@/core/backend/api'
import { routeText } from '@/core/backend/api/route'
import type { CheckoutPreview } from '@/core/records/checkout'
import { people, signIn } from '../account/users'
import { answers, type Session } from '../frame'
import { findGoods } from '../goods/goods'
import './composition'

let session: Session
const ask = <Reply>(url: string, data: object) => answers.get(routeText(url))!(data, session) as Reply
function preview(composition_id: number, ...ids: number[]) {
  const goods_list = ids.map((id) => ({ id, num: 1, cat_id: 0, goods_attr_id: id * 1000 }))
  const form_data = JSON.stringify({ list: [{ mch_id: 0, composition_id, goods_form: {}, goods_list }], send_type: 1 })
  const { total_price, mch_list } = ask<CheckoutPreview>($api.composition.order_preview, { form_data })
  return [total_price, mch_list[0]!.composition_list![0]!.composition_price]
}

beforeEach(() => {
  session = { mall: { id: 'test' }, token: '', host: '' } as Session
  session.token = signIn(session, people(session).accounts[0]!)
})

test('a bundle has its price only as a whole', () => {
  expect(preview(1, 302, 205, 201)).toEqual(['268.00', '47.00'])
  expect(preview(2, 302, 201)).toEqual(['135.00', '12.00'])
  for (const [id, ...goods] of [[1, 302, 205], [2, 302], [2, 201], [2, 302, 201, 201], [1, 302, 205, 201, 204]] as const) {
    expect(() => preview(id, ...goods)).toThrow('套餐内容有变动')
  }
})

test('a bundle of which something is sold out is no longer sold', () => {
  findGoods(205, session).goods_num = 0
  expect(() => preview(1, 302, 205, 201)).toThrow('您选购的套餐已下架')
  expect(ask($api.composition.detail, { goods_id: 302, composition_id: 1 })).toMatchObject({ detail: undefined, other: [{ id: 2 }] })
})
