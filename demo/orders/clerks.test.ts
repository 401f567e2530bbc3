import { expect, test } from 'vitest'
import { people, signIn } from '../account/users'
import { answers, type Session } from '../frame'
import './clerks'
import { addOrder } from './orders'

test('money is taken and goods are handed over once, however many phones are at the counter', () => {
  const session = { mall: { id: 'counter' } } as Session
  session.token = signIn(session, people(session).accounts.find(({ clerkAt }) => clerkAt.includes(1))!)
  const { id } = addOrder(session, {
    user_id: 1, detail: [], goods_num: 1, total_pay_price: '9.90', total_goods_price: '9.90', total_goods_original_price: '9.90',
    send_type: 1, store: { id: 1 } as never,
  })
  const ask = (route: string, token: string) => answers.get(route)!({ id: String(id), token }, session)
  for (const [route, refusal] of [['order/clerk-affirm-pay', '请勿重复收款'], ['order/clerk', '请勿重复交付']] as const) {
    // The second is the first one's call again, whose answer got lost.
    expect([ask(route, 'one'), ask(route, 'one')]).toHaveLength(2)
    expect(() => ask(route, 'other')).toThrow(refusal)
  }
})
