import { expect, test } from 'vitest'
import { $api } from '@/core/backend/api'
import type { OrderGoodsLine } from '@/core/records/order'
import { account, people } from '../account/users'
import { addOrder, changeOrder, payInCash } from '../orders/orders'
import { phoneOf } from '../phone-of'
import './dividends'

test('a larger team raises what is sold from then on, and the statistics count what is settled', () => {
  const { ask, session } = phoneOf({ mall: { id: 'test' } }, 1)
  const status = () => ask($api.bonus.status).captain!
  const before = Number(status().all_bonus)
  expect([before > 0, status().bonus_rate]).toEqual([true, 3])

  for (let id = 901; id < 910; id++) people(session).accounts.push(account(id, '', `朋友${id}`, { invitedBy: 1 }))
  expect([Number(status().all_bonus), status().bonus_rate]).toEqual([before, 5])

  const detail = [{ id: 0, num: 1, goods_info: { name: '', total_price: '100.00' } } as OrderGoodsLine]
  const sums = { total_pay_price: '100.00', total_goods_price: '100.00', total_goods_original_price: '100.00' }
  const order = addOrder(session, { user_id: 901, detail, goods_num: 1, ...sums })
  payInCash(order, session)
  expect(Number(status().all_bonus)).toBe(before)
  changeOrder(order, { is_send: 1, is_confirm: 1, is_sale: 1 })
  expect(Number(status().all_bonus)).toBeCloseTo(before + 5)
  expect(ask($api.bonus.statistics).all_data!.month_12_data).toBe(status().all_bonus)
})
