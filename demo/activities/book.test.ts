import { expect, test } from 'vitest'
import { checkoutKinds } from '@/core/backend/api/checkouts'
import { dayAfter, today } from '@/core/forms/days'
import { SendBy } from '@/core/records/order'
import type { Session } from '../frame'
import { cancelOrder, ordersOf } from '../orders/orders'
import { findGoods } from '../goods/goods'
import { bookingOf } from '../orders/days'
import '../orders/ways'
import { phoneOf } from '../phone-of'
import './book'

test('a day has six places, in whatever way they are bought, and leaves those of all other days alone', () => {
  const { session, ask } = phoneOf({ mall: { id: 'book' } }, 1)
  const { plain, booking } = checkoutKinds
  const lineOf = (id: number, num = 1) => ({ id, num, cat_id: 0, goods_attr_id: id * 1000 })
  const form = (ahead: number, num: number, ...before: number[]) => {
    const date = JSON.stringify({ before: dayAfter(today(), ahead) })
    const goods_list = [...before.map((id) => lineOf(id)), lineOf(9202, num)]
    return { list: [{ mch_id: 0, date, goods_list, goods_form: {} }], send_type: SendBy.pickup, name: '林小满', mobile: '13800000001' }
  }
  const preview = (ahead: number, num = 1, kind = plain) => ask(kind.preview, { form_data: form(ahead, num) })

  const { total_price } = preview(3, 5, booking)
  ask(booking.submit, { form_data: form(3, 5), total_price: String(total_price), token: 'once' })
  expect(() => preview(3, 2)).toThrow('只剩1个名额')
  expect(preview(4, 6).mch_list).toHaveLength(1)
  cancelOrder(ordersOf(1, session)[0]!, session)
  expect(preview(3, 6).mch_list).toHaveLength(1)
  expect(() => preview(3, 7)).toThrow('库存不足')

  // The order also holds oranges, which are for no day. They must not hide the booked days.
  const form_data = form(3, 6, 101)
  ask(plain.submit, { form_data, total_price: String(ask(plain.preview, { form_data }).total_price), token: 'beside' })
  expect(() => preview(3)).toThrow('已经约满')
})

test('days that are written in another way, do not exist or never end are refused', () => {
  const camp = findGoods(807, { mall: { id: 'camp' } } as Session)
  const year = new Date().getFullYear() + 1
  const nights = (before: unknown, after: unknown) => () => bookingOf(camp, JSON.stringify({ before, after })).days.length
  expect(nights(`${year}-02-27`, `${year}-03-02`)()).toBe(new Date(year, 2, 0).getDate() - 25)
  for (const [before, after] of [
    [`${year}/02/27`, `${year}/02/28`], [` ${year}-02-27`, `${year}-02-28`], [`${year}-02-27`, `${year}-02-28 `], [`${year}-02-27`, `${year}-02-31`],
    [`${year}-02-28`, `${year}-02-27`], [`${year}-02-27`, '9999-12-31'], [`${year}-02-27`, `${year}-02-27`], ['', ''], [null, 5],
  ]) expect(nights(before, after)).toThrow('请重新选择日期')
})
