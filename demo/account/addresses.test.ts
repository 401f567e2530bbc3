/*
 * Makes an address the default and then deletes it, expecting one default after the first step and
 * none after the second.
 */
import { expect, test } from 'vitest'
import { $api } from '@/core/backend/api'
import { phoneOf } from '../phone-of'
import './addresses'

test('the address book has at most one default address', () => {
  const { ask } = phoneOf({ mall: { id: 'test' } }, 1)
  const defaults = () => ask($api.address.list).list.filter((one) => one.is_default === '1').map((one) => one.id)

  ask($api.address.set_default, { id: 2 })
  expect(defaults()).toEqual([2])
  ask($api.address.destroy, { id: 2 })
  expect(defaults()).toEqual([])
})
