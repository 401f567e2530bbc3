import { expect, test } from 'vitest'
import type { AdvanceOrder } from '@/core/records/advance'
import { footOf } from './order-step'

test.each([
  [{ status_num: 1 }, 'deposit', true],
  [{ status_num: 2 }, undefined, false],
  [{ status_num: 3, order_id: 0 }, 'rest', true],
  [{ status_num: 3, order_id: 12, pay_type: 1 }, 'order', true],
  [{ status_num: 3, order_id: 12, pay_type: 2 }, undefined, true],
  [{ status_num: 3, order_id: 0, pay_limit: -1 }, 'rest', false],
  [{ status_num: 4 }, undefined, false],
  [{ status_num: 9 }, undefined, false],
])('a pre-sale order %j offers %s', (order, action, presses) => {
  const foot = footOf({ end_prepayment_at: '2026-06-20 10:00:00', pay_limit: 3, ...order } as AdvanceOrder)
  expect([foot.action, foot.deadline !== undefined]).toEqual([action, presses])
})
