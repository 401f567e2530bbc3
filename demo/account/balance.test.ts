/*
 * Checks that balances and their logged movements agree through orders, recharges and bought
 * levels, and that refused payments move nothing. The tests share `phone`, which `beforeEach`
 * replaces, and count on a start of 500_00 cents. `ledger` and `sum` go through the log request,
 * so a balance that changed without a movement would show.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { $api } from '@/core/backend/api'
import { toCents } from '@/core/base/money'
import { timeText } from '@/core/base/time'
import { cancelOrder, orders, receiptOf } from '../orders/orders'
import '../orders/pay-result'
import { phoneOf, type Phone } from '../phone-of'
import { setLevel } from './levels'
import { createPayment } from './payment'
import '../vip-card/member-center'
import './recharge'

let phone: Phone
beforeEach(() => (phone = phoneOf({ mall: { id: 'balance' } }, 1)))

/** All movements, by month, as the page reads them. */
function ledger() {
  // Day 1 keeps months from being skipped: on 31 May, one month back would be 31 April, which
  // rolls over to 1 May. Four months are needed because the first recharge lies 61 days back,
  // which on 1 March is in December.
  const months = [0, 1, 2, 3].map((ago) => timeText(new Date().setMonth(new Date().getMonth() - ago, 1)).slice(0, 7))
  // The log serves 20 movements a page, so this reads up to 60 a month.
  return months.flatMap((date) => [1, 2, 3].flatMap((page) => phone.ask($api.balance.log, { date, page }).list))
}
/**
 * The log gives amounts without a sign; type 1 is money coming in.
 */
const sum = () => ledger().reduce((total, { type, money }) => total + (type === 1 ? 1 : -1) * toCents(money), 0)

test('the ledger comes to the balance, whatever is bought, cancelled and refunded', () => {
  const { user, session, pay } = phone
  expect([sum(), user.balance]).toEqual([500_00, 500_00])
  const [open] = orders(session)
  pay(receiptOf([open!], session).pay_id)
  // The newest movement comes first, so the payment just made is at index 0.
  expect([sum(), ledger()[0]!.money]).toEqual([user.balance, open!.total_pay_price])
  cancelOrder(open!, session)
  expect([sum(), user.balance]).toEqual([500_00, 500_00])
})

test('a recharge needs a real amount and cannot be paid from the balance', () => {
  const { ask, pay } = phone
  for (const pay_price of ['', '0', '-5', '1e3', '0.001', '99999999']) expect(() => ask($api.balance.recharge, { pay_price })).toThrow()
  const { pay_id } = ask($api.balance.recharge, { pay_price: '12.30' })
  expect(() => pay(pay_id)).toThrow('不支持')
  // Neither the refused amounts nor the unpaid recharge may leave a movement.
  expect(sum()).toBe(500_00)
})

test('no money moves by an attempt that is void, in a way that is not offered, from somebody else, or where there is too little', () => {
  const { user, session, ask, pay } = phone
  const paid = vi.fn()
  const demand = (amount: number) => createPayment(session, { amount, title: '试付一笔', onDelivery: true, paid })
  const id = demand(10_00)
  const { trade_no } = ask($api.payment.open, { id })
  // Opening the payment again voids the first `trade_no`, which the next attempt still uses.
  ask($api.payment.open, { id })
  expect(() => ask($api.payment.pay, { id, trade_no, pay_type: 'balance', pay_password: '123456' })).toThrow('已失效')
  expect(() => pay(id, 'nothing')).toThrow('不支持')
  expect(() => phoneOf(session, 2).pay(id)).toThrow('没有找到')
  // One cent more than the balance holds.
  expect(() => pay(demand(500_01))).toThrow('余额不足')
  expect([paid.mock.calls.length, user.balance]).toEqual([0, 500_00])
})

test('a level is sold once, and not to whoever has it; one that was taken away can be had for money again', () => {
  const { user, session, ask, pay } = phone
  const [first, again] = [1, 2].map(() => ask($api.member.buy, { level: 2 }).pay_id)
  // As long as the first demand is unpaid, asking again gives the same payment and not a second
  // one.
  expect(again).toBe(first)
  pay(first!)
  // Paying the same demand twice takes the 99_00 once, hence 401_00 below.
  pay(first!)
  expect([ask($api.member.index).level, user.balance]).toEqual([2, 401_00])
  for (const level of [1, 2, 4]) expect(() => ask($api.member.buy, { level })).toThrow()
  setLevel(user, 0, session)
  // This has to be a new payment, since the old one is already paid: 401_00 less 99_00 leaves
  // 302_00.
  pay(ask($api.member.buy, { level: 2 }).pay_id)
  expect([ask($api.member.index).level, user.balance]).toEqual([2, 302_00])
})

test('whoever has a payment password needs it for a new one', () => {
  const change = (old_pay_password: string) => phone.ask($api.payment.password, { old_pay_password, pay_password: '654321', verify_pay_password: '654321' })
  expect(() => change('')).toThrow('已设置过')
  expect(() => change('000000')).toThrow('旧密码错误')
  change('123456')
  expect(phone.user.payPassword).toBe('654321')
})

test('a change of the payment password whose answer got lost is known when it arrives again', () => {
  // Both repeats send the old password, which is wrong after the first change. Only the token
  // tells a repeated request, which is accepted, from a new one, which is refused.
  const change = (token: string) =>
    phone.ask($api.payment.password, { old_pay_password: '123456', pay_password: '246802', verify_pay_password: '246802', token })
  change('a')
  expect(() => change('a')).not.toThrow()
  expect(() => change('b')).toThrow('旧密码错误')
})
