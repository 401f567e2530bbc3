import { beforeEach, expect, test, vi } from 'vitest'
import { $api } from '@/core/backend/api'
import { checkoutKinds } from '@/core/backend/api/checkouts'
import { AdvanceStep, type AdvanceOrder } from '@/core/records/advance'
import { SendBy } from '@/core/records/order'
import { reply } from '../frame'
import { findVariant, retired } from '../goods/goods'
import '../office/orders'
import '../orders/order-pages'
import { phoneOf, type Phone } from '../phone-of'
import './advance'

const DAY = 86400_000
let phone: Phone
beforeEach(() => {
  phone = phoneOf({ mall: { id: 'test' } }, 1)
  return () => vi.useRealTimers()
})
const latest = () => phone.ask($api.advance.order_list, { status: 0 }).list[0]!
const order = (num = 1) => phone.ask($api.advance.deposit, { goods_id: 503, goods_attr_id: 503000, num }).pay_id
const cancelAsShop = () => phoneOf(phone.session, 2).ask($api.app_admin.order_cancel, { id: latest().order_id })

/** The checkout of the rest, with its way to submit. */
function checkOut({ id, goods, goodsAttr, goods_num }: AdvanceOrder) {
  const shop = { mch_id: 0, advance_id: id, goods_form: {}, goods_list: [{ id: goods!.id, num: goods_num, cat_id: 0, goods_attr_id: goodsAttr!.id }] }
  const form = { list: [shop], send_type: SendBy.express, address_id: 0 }
  const { preview, submit } = checkoutKinds.advance
  const { address, total_price } = phone.ask(preview, { form_data: form })
  const form_data = { ...form, address_id: address!.id }
  return { total_price, submit: (token: string) => phone.ask(submit, { form_data, total_price: String(total_price), token }) }
}

test('a deposit is ordered once, sets the goods aside, and counts when the rest is paid in time', () => {
  const { user: buyer, session, ask, pay } = phone
  expect(() => ask($api.advance.deposit, { goods_id: 507, goods_attr_id: 507000, num: 1 })).toThrow('定金支付已截止')

  const coat = findVariant(503, 503000, session).row
  const stock = coat.stock
  const count = () => ask($api.advance.order_list, { status: 0 }).list.length
  const before = count()
  const first = order()
  expect(order()).toBe(first)
  pay(first)
  expect(count()).toBe(before + 1)
  expect([coat.stock, latest().status_num, latest().deposit]).toEqual([stock - 1, AdvanceStep.booked, '20.00'])
  expect(() => checkOut(latest())).toThrow('现在不能支付尾款')

  vi.useFakeTimers({ now: Date.now() + 4 * DAY, toFake: ['Date'] })
  // The rest is 399.00 at 9.5 of 10, less 60.00. The mall's full reduction takes another 20.00 off.
  expect([latest().status_num, latest().tail_money]).toEqual([AdvanceStep.due, '319.05'])
  const { total_price, submit } = checkOut(latest())
  expect(total_price).toBe('299.05')
  const { pay_id } = submit('once')
  expect(submit('once').pay_id).toBeDefined()
  expect(() => checkOut(latest())).toThrow('尾款订单已经生成')

  // Given up, the deposit still holds the goods and the rest can be paid anew.
  ask($api.order.cancel, { id: latest().order_id })
  expect([coat.stock, latest().order_id]).toEqual([stock - 1, 0])
  expect(() => pay(pay_id)).toThrow()
  pay(checkOut(latest()).submit('again').pay_id)
  expect([coat.stock, latest().status_num]).toEqual([stock - 1, AdvanceStep.done])

  // The deposit goes back, too, when it is the shop that cancels.
  const { balance } = buyer
  cancelAsShop()
  expect([coat.stock, buyer.balance - balance]).toEqual([stock, 299_05 + 20_00])
})

test('the shop cancels what was to be paid on delivery: the deposit counts for another order, or goes back once none can be made', () => {
  const { user: buyer, pay } = phone
  pay(order())
  const { balance } = buyer
  const orderRest = (token: string) => pay(checkOut(latest()).submit(token).pay_id, 'huodao')
  vi.useFakeTimers({ now: Date.now() + 4 * DAY, toFake: ['Date'] })
  orderRest('early')
  cancelAsShop()
  expect([latest().status_num, buyer.balance - balance]).toEqual([AdvanceStep.due, 0])
  orderRest('late')
  vi.setSystemTime(Date.now() + 7 * DAY)
  cancelAsShop()
  // "9" would say that the deposit is lost.
  expect([latest().status_num, buyer.balance - balance]).toEqual([AdvanceStep.done, 20_00])
})

test('a deposit comes back where the shop has refused the rest, once nobody can order that any more', async () => {
  const { user: buyer, session, pay } = phone
  pay(order(2))
  const { balance } = buyer
  vi.useFakeTimers({ now: Date.now() + 4 * DAY, toFake: ['Date'] })
  const look = async (days: number) => {
    vi.setSystemTime(Date.now() + days * DAY)
    await reply('index/config', {}, { ...session, token: '' })
    return [latest().status_num, buyer.balance - balance]
  }
  checkOut(latest()).submit('unpaid')
  cancelAsShop()
  expect(await look(1)).toEqual([AdvanceStep.due, 0])
  expect(await look(7)).toEqual([AdvanceStep.done, 40_00])
  expect(await look(1)).toEqual([AdvanceStep.done, 40_00])
})

test('a payment that was opened for fewer pieces does not pay for more', () => {
  const [one, three] = [order(1), order(3)]
  expect(() => phone.pay(one)).toThrow('数量已更改')
  phone.pay(three)
  expect([latest().goods_num, latest().is_pay]).toEqual([3, 1])
})

test('who does not pay the rest in time loses the deposit, and the goods go back whoever looks first', async () => {
  const { session, pay } = phone
  const coat = findVariant(503, 503000, session).row
  const stock = coat.stock
  pay(order())
  vi.useFakeTimers({ now: Date.now() + 4 * DAY, toFake: ['Date'] })
  checkOut(latest()).submit('unpaid')
  vi.setSystemTime(Date.now() + 7 * DAY)
  await reply('index/config', {}, { ...session, token: '' })
  expect(coat.stock).toBe(stock)
  expect([latest().status_num, latest().order_id, coat.stock]).toEqual([AdvanceStep.lapsed, 0, stock])
})

test('a variant that is taken off sale keeps nobody from their orders while the rest waits to be paid', () => {
  const { session, ask, pay } = phone
  const { item, row } = findVariant(503, 503000, session)
  pay(order())
  vi.useFakeTimers({ now: Date.now() + 4 * DAY, toFake: ['Date'] })
  checkOut(latest()).submit('unpaid')
  item.attr = item.attr.filter((one) => one !== row)
  retired(session).push(Object.assign(row, { stock: 0 }))
  vi.setSystemTime(Date.now() + 2 * DAY)
  expect(ask($api.order.list).list[0]!.status_text).toBe('已取消')
  pay(checkOut(latest()).submit('again').pay_id)
  expect(latest().status_num).toBe(AdvanceStep.done)
})
