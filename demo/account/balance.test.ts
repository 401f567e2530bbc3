import { beforeEach, expect, test } from 'vitest'
import { $api } from '@/core/backend/api'
import { routeText } from '@/core/backend/api/route'
import { toCents } from '@/core/base/money'
import { timeText } from '@/core/base/time'
import type { BalanceLog } from '@/core/records/balance'
import type { MemberCenter } from '@/core/records/member'
import { answers, type Session } from '../frame'
import { cancelOrder, orders, receiptOf } from '../orders/orders'
import '../orders/pay-result'
import { setLevel } from './levels'
import './member-center'
import './recharge'
import { people, signIn } from './users'

let session: Session
const ask = <Reply>(url: string, data: object = {}) => answers.get(routeText(url))!(data, session) as Reply
const user = () => people(session).accounts[0]!

/** Pays at the outside page or from the balance. */
function pay(pay_id: number, pay_type = 'balance') {
  const { trade_no } = ask<{ trade_no: string }>($api.payment.open, { id: pay_id })
  return ask($api.payment.pay, { id: pay_id, trade_no, pay_type, pay_password: '123456' })
}

/** All movements, by month, as the page reads them. */
function ledger(): BalanceLog[] {
  const months = [0, 1, 2].map((ago) => timeText(new Date().setMonth(new Date().getMonth() - ago, 1)).slice(0, 7))
  return months.flatMap((date) => [1, 2, 3].flatMap((page) => ask<{ list: BalanceLog[] }>($api.balance.log, { date, page: String(page) }).list))
}
const sum = () => ledger().reduce((total, { type, money }) => total + (type === 1 ? 1 : -1) * toCents(money), 0)

beforeEach(() => {
  session = { mall: { id: 'balance' }, token: '', host: '' } as Session
  session.token = signIn(session, user())
})

test('the ledger comes to the balance, whatever is bought, cancelled and refunded', () => {
  expect([sum(), user().balance]).toEqual([500_00, 500_00])
  const [open] = orders(session)
  pay(receiptOf([open!], session).pay_id)
  expect([sum(), ledger()[0]!.money]).toEqual([user().balance, open!.total_pay_price])
  cancelOrder(open!, session)
  expect([sum(), user().balance]).toEqual([500_00, 500_00])
})

test('a recharge needs a real amount and cannot be paid from the balance', () => {
  for (const pay_price of ['', '0', '-5', '1e3', '0.001', '99999999']) expect(() => ask($api.balance.recharge, { pay_price })).toThrow()
  const { pay_id } = ask<{ pay_id: number }>($api.balance.recharge, { pay_price: '12.30' })
  expect(() => pay(pay_id)).toThrow('不支持')
  expect(sum()).toBe(500_00)
})

test('a level is sold once, and not to whoever has it; one that was taken away can be had for money again', () => {
  const [first, again] = [1, 2].map(() => ask<{ pay_id: number }>($api.member.buy, { level: '2' }).pay_id)
  expect(again).toBe(first)
  pay(first!)
  pay(first!)
  expect([ask<MemberCenter>($api.member.index).level, user().balance]).toEqual([2, 401_00])
  for (const level of ['1', '2', '4']) expect(() => ask($api.member.buy, { level })).toThrow()
  setLevel(user(), 0, session)
  pay(ask<{ pay_id: number }>($api.member.buy, { level: '2' }).pay_id)
  expect([ask<MemberCenter>($api.member.index).level, user().balance]).toEqual([2, 302_00])
})

test('whoever has a payment password needs it for a new one', () => {
  const change = (old_pay_password: string) => ask($api.payment.password, { old_pay_password, pay_password: '654321', verify_pay_password: '654321' })
  expect(() => change('')).toThrow('已设置过')
  expect(() => change('000000')).toThrow('旧密码错误')
  change('123456')
  expect(user().payPassword).toBe('654321')
})

test('a change of the payment password whose answer got lost is known when it arrives again', () => {
  const change = (token: string) =>
    ask($api.payment.password, { old_pay_password: '123456', pay_password: '246802', verify_pay_password: '246802', token })
  change('a')
  expect(() => change('a')).not.toThrow()
  expect(() => change('b')).toThrow('旧密码错误')
})
