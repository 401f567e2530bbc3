import { expect, test, vi } from 'vitest'
import { people, signIn } from './account/users'
import { answers, takeOnce, type Session } from './frame'

const set = vi.spyOn(answers, 'set')
await import('./server')

// Of two answers to one route, only the later one would count, whichever that is.
test('every route is answered in one place', () => {
  const served = set.mock.calls.map(([route]) => route)
  expect(served.length).toBeGreaterThan(50)
  expect(served.filter((route, at) => served.indexOf(route) !== at)).toEqual([])
})

test('a call that comes again finds what came of it, also after a new sign-in; nobody else\'s and no other one does', () => {
  const session = { mall: { id: 'test' }, route: 'cart/add' } as Session
  const [one, other] = people(session).accounts
  let calls = 0
  const call = (who = one!, more = {}) => takeOnce('token', { ...session, token: signIn(session, who), ...more }, () => ++calls)
  expect([call(), call(), call(other), call(one, { route: 'order/appraise' }), call(other)]).toEqual([1, 1, 2, 3, 2])
})
