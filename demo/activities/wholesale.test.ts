import { beforeEach, expect, test } from 'vitest'
import { $api } from '@/core/backend/api'
import { routeText } from '@/core/backend/api/route'
import { people, signIn } from '../account/users'
import { answers, type Session } from '../frame'
import { cartOf } from '../orders/cart'
import '../orders/ways'
import './wholesale'

let session: Session
const ask = (url: string, data: object) => answers.get(routeText(url))!(data, session) as { total_price: string }
const shirt = (size: number, number: number, more = {}) => ({ id: 3_000_501_000 + size, goods_id: 3_000_501, number, ...more })

beforeEach(() => {
  session = { mall: { id: 'test' }, token: '', host: '' } as Session
  session.token = signIn(session, people(session).accounts[0]!)
})

test('the cart takes all variants or none, once, whatever price is sent', () => {
  const put = (token: string, ...rows: object[]) => ask($api.wholesale.cart, { attr: JSON.stringify(rows), token })
  expect(() => put('a', shirt(0, 2), shirt(1, 4000))).toThrow('库存不足')
  expect(cartOf(1, session)).toEqual([])
  put('b', shirt(0, 2, { price: 1 }), shirt(1, 8))
  put('b', shirt(0, 2, { price: 1 }), shirt(1, 8))
  expect(cartOf(1, session).map(({ num }) => num)).toEqual([2, 8])
})

test('an order has the least number of pieces, of all variants together', () => {
  const preview = (url: string, ...pieces: number[]) => {
    const goods_list = pieces.map((num, size) => ({ id: 3_000_501, num, cat_id: 0, goods_attr_id: 3_000_501_000 + size }))
    return ask(url, { form_data: JSON.stringify({ list: [{ mch_id: 0, goods_form: {}, goods_list }], send_type: 1 }) }).total_price
  }
  for (const url of [$api.wholesale.order_preview, $api.order.preview]) {
    expect(() => preview(url, 4, 5)).toThrow('至少采购10件')
    expect(preview(url, 4, 6)).toBe('474.00')
  }
})
