/*
 * Checks through the profit endpoint how a withdrawal is spread over a captain's activities.
 */
import { expect, test } from 'vitest'
import { $api } from '@/core/backend/api'
import { changeOrder } from '../orders/orders'
import { phoneOf } from '../phone-of'
import { findActivity, ordersFor } from './activities'
import './captain-profits'

test('what a captain has withdrawn comes off the oldest activities', () => {
  const { ask, session } = phoneOf({ mall: { id: 'test' } }, 7)
  // Settles captain 7's orders in activity 1, so that their profit can be withdrawn.
  for (const order of ordersFor(findActivity(1, session), session, 7)) changeOrder(order, { waits_until: 0, is_send: 1, is_confirm: 1, is_sale: 1 })
  const left = () => ask($api.community.profit, { page: 1 }).list.map(({ stay_price }) => Number(stay_price))
  const [latest = 0, oldest = 0] = left()
  // One yuan more than the oldest activity holds: that one drops to 0 and the latest loses 1.
  ask($api.community.cash, { price: (oldest + 1).toFixed(2), type: 'balance', use_qrcode: 0 })
  expect(left()).toEqual([latest - 1, 0])
})
