import { expect, test } from 'vitest'
import { $api } from '@/core/backend/api'
import { routeText } from '@/core/backend/api/route'
import './addresses'
import { answers, type Session } from '../frame'
import { people, signIn } from './users'

test('the address book has at most one default address', () => {
  const session = { mall: { id: 'test' }, token: '' } as Session
  session.token = signIn(session, people(session).accounts[0])
  const ask = (url: string, data: object) => answers.get(routeText(url))!(data, session) as { list: { id: number; is_default: string }[] }
  const defaults = () => ask($api.address.list, {}).list.filter((one) => one.is_default === '1').map((one) => one.id)

  ask($api.address.set_default, { id: '2' })
  expect(defaults()).toEqual([2])
  ask($api.address.destroy, { id: '2' })
  expect(defaults()).toEqual([])
})
