import { beforeEach, expect, test, vi } from 'vitest'
import { $api } from '@/core/backend/api'
import { routeText } from '@/core/backend/api/route'
import type { AdvanceOrder } from '@/core/records/advance'
import type { CheckoutPreview, CheckoutReceipt } from '@/core/records/checkout'
import { people, signIn } from '../account/users'
import { answers, reply, type Session } from '../frame'
import { findVariant, retired } from '../goods/goods'
import '../office/orders'
import '../orders/order-pages'
import './advance'

const DAY = 86400_000
let session: Session
const ask = <Reply>(url: string, data: object = {}) => answers.get(routeText(url))!(data, session) as Reply
const pay = (id: number, pay_type = 'balance') => {
  const { trade_no } = ask<{ trade_no: string }>($api.payment.open, { id })
  return ask($api.payment.pay, { id, trade_no, pay_type, pay_password: '123456' })
}
const latest = () => ask<{ list: AdvanceOrder[] }>($api.advance.order_list, { status: '0' }).list[0]!

beforeEach(() => {
  session = { mall: { id: 'test' }, token: '', host: '' } as Session
  session.token = signIn(session, people(session).accounts[0]!)
  return () => vi.useRealTimers()
})

/** The checkout of the rest, with its way to submit. */
function checkOut({ id, goods, goodsAttr, goods_num }: AdvanceOrder) {
  const shop = { mch_id: 0, advance_id: id, goods_form: {}, goods_list: [{ id: goods!.id, num: goods_num, cat_id: 0, goods_attr_id: goodsAttr!.id }] }
  const form = { list: [shop], send_type: 0, address_id: 0 }
  const { address, total_price } = ask<CheckoutPreview>($api.advance.order_preview, { form_data: JSON.stringify(form) })
  const form_data = JSON.stringify({ ...form, address_id: address!.id })
  return { total_price, submit: (token: string) => ask<CheckoutReceipt>($api.advance.order_submit, { form_data, total_price, token }) }
}

test('a deposit is ordered once, sets the goods aside, and counts when the rest is paid in time', () => {
  const { row } = findVariant(507, 507000, session)
  expect(() => ask($api.advance.deposit, { goods_id: 507, goods_attr_id: row.id, num: '1' })).toThrow('定金支付已截止')

  const coat = findVariant(503, 503000, session).row
  const stock = coat.stock
  const wanted = { goods_id: 503, goods_attr_id: coat.id, num: '1' }
  const before = ask<{ list: unknown[] }>($api.advance.order_list, { status: '0' }).list.length
  const first = ask<{ pay_id: number }>($api.advance.deposit, wanted)
  expect(ask($api.advance.deposit, wanted)).toEqual(first)
  pay(first.pay_id)
  expect(ask<{ list: unknown[] }>($api.advance.order_list, { status: '0' }).list.length).toBe(before + 1)
  expect([coat.stock, latest().status_num, latest().deposit]).toEqual([stock - 1, 2, '20.00'])
  expect(() => checkOut(latest())).toThrow('现在不能支付尾款')

  vi.useFakeTimers({ now: Date.now() + 4 * DAY, toFake: ['Date'] })
  // The rest is 399.00 at 9.5 of 10, less 60.00. The mall's full reduction takes another 20.00 off.
  expect([latest().status_num, latest().tail_money]).toEqual([3, '319.05'])
  const { total_price, submit } = checkOut(latest())
  expect(total_price).toBe('299.05')
  const { pay_id } = submit('once')
  expect(submit('once').pay_id).toBeDefined()
  expect(() => checkOut(latest())).toThrow('尾款订单已经生成')

  // Given up, the deposit still holds the goods and the rest can be paid anew.
  ask($api.order.cancel, { id: String(latest().order_id) })
  expect([coat.stock, latest().order_id]).toEqual([stock - 1, 0])
  expect(() => pay(pay_id)).toThrow()
  pay(checkOut(latest()).submit('again').pay_id)
  expect([coat.stock, latest().status_num]).toEqual([stock - 1, 4])

  // The deposit goes back, too, when it is the shop that cancels.
  const [buyer, owner] = people(session).accounts
  const { balance } = buyer!
  answers.get('app_admin/order-cancel')!({ id: String(latest().order_id) }, { ...session, token: signIn(session, owner!) })
  expect([coat.stock, buyer!.balance - balance]).toEqual([stock, 299_05 + 20_00])
})

test('the shop cancels what was to be paid on delivery: the deposit counts for another order, or goes back once none can be made', () => {
  pay(ask<{ pay_id: number }>($api.advance.deposit, { goods_id: 503, goods_attr_id: 503000, num: '1' }).pay_id)
  const [buyer, owner] = people(session).accounts
  const { balance } = buyer!
  const orderAndCancel = (token: string) => {
    pay(checkOut(latest()).submit(token).pay_id, 'huodao')
    return () => answers.get('app_admin/order-cancel')!({ id: String(latest().order_id) }, { ...session, token: signIn(session, owner!) })
  }
  vi.useFakeTimers({ now: Date.now() + 4 * DAY, toFake: ['Date'] })
  orderAndCancel('early')()
  expect([latest().status_num, buyer!.balance - balance]).toEqual([3, 0])
  const cancel = orderAndCancel('late')
  vi.setSystemTime(Date.now() + 7 * DAY)
  cancel()
  // "9" would say that the deposit is lost.
  expect([latest().status_num, buyer!.balance - balance]).toEqual([4, 20_00])
})

test('a deposit comes back where the shop has refused the rest, once nobody can order that any more', async () => {
  pay(ask<{ pay_id: number }>($api.advance.deposit, { goods_id: 503, goods_attr_id: 503000, num: '2' }).pay_id)
  const [buyer, owner] = people(session).accounts
  const { balance } = buyer!
  vi.useFakeTimers({ now: Date.now() + 4 * DAY, toFake: ['Date'] })
  const look = async (days: number) => {
    vi.setSystemTime(Date.now() + days * DAY)
    await reply('index/config', {}, { ...session, token: '' })
    return [latest().status_num, buyer!.balance - balance]
  }
  checkOut(latest()).submit('unpaid')
  answers.get('app_admin/order-cancel')!({ id: String(latest().order_id) }, { ...session, token: signIn(session, owner!) })
  expect(await look(1)).toEqual([3, 0])
  expect(await look(7)).toEqual([4, 40_00])
  expect(await look(1)).toEqual([4, 40_00])
})

test('a payment that was opened for fewer pieces does not pay for more', () => {
  const order = (num: string) => ask<{ pay_id: number }>($api.advance.deposit, { goods_id: 503, goods_attr_id: 503000, num }).pay_id
  const [one, three] = [order('1'), order('3')]
  expect(() => pay(one)).toThrow('数量已更改')
  pay(three)
  expect([latest().goods_num, latest().is_pay]).toEqual([3, 1])
})

test('who does not pay the rest in time loses the deposit, and the goods go back whoever looks first', async () => {
  const coat = findVariant(503, 503000, session).row
  const stock = coat.stock
  pay(ask<{ pay_id: number }>($api.advance.deposit, { goods_id: 503, goods_attr_id: coat.id, num: '1' }).pay_id)
  vi.useFakeTimers({ now: Date.now() + 4 * DAY, toFake: ['Date'] })
  checkOut(latest()).submit('unpaid')
  vi.setSystemTime(Date.now() + 7 * DAY)
  await reply('index/config', {}, { ...session, token: '' })
  expect(coat.stock).toBe(stock)
  expect([latest().status_num, latest().order_id, coat.stock]).toEqual([9, 0, stock])
})

test('a variant that is taken off sale keeps nobody from their orders while the rest waits to be paid', () => {
  const { item, row } = findVariant(503, 503000, session)
  pay(ask<{ pay_id: number }>($api.advance.deposit, { goods_id: 503, goods_attr_id: row.id, num: '1' }).pay_id)
  vi.useFakeTimers({ now: Date.now() + 4 * DAY, toFake: ['Date'] })
  checkOut(latest()).submit('unpaid')
  item.attr = item.attr.filter((one) => one !== row)
  retired(session).push(Object.assign(row, { stock: 0 }))
  vi.setSystemTime(Date.now() + 2 * DAY)
  expect(ask<{ list: { status_text: string }[] }>($api.order.list, {}).list[0]!.status_text).toBe('已取消')
  pay(checkOut(latest()).submit('again').pay_id)
  expect(latest().status_num).toBe(4)
})
