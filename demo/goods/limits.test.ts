import { expect, test } from 'vitest'
import { RefundType } from '@/core/records/refund'
import { findGoods } from './goods'
import { phoneOf } from '../phone-of'
import { newRequest } from '../orders/after-sale'
import { limitFor } from './limits'
import { addOrder, changeOrder } from '../orders/orders'

test('of several limits, the one counts that leaves the buyer the fewest, until the goods go back', () => {
  const { user, session } = phoneOf({ mall: { id: 'test' } }, 1)
  const eggs = findGoods(108, session)
  eggs.limits = [{ number: 5, span: 'life', text: '每人' }, { number: 4, span: 'day', text: '每天' }, { number: 2, span: 'order', text: '每单' }]
  const left = (buyer?: typeof user) => limitFor(eggs, buyer, session)
  const detail = [{ id: 1, num: 3, goods_info: { total_price: '9.00' } }] as never
  const sums = { goods_num: 3, total_pay_price: '9.00', total_goods_original_price: 9, total_goods_price: 9 }
  const order = addOrder(session, { user_id: user.id, detail, taken: [{ goods_id: 108, row_id: 108000, num: 3 }], ...sums })
  expect([left(), left(user)]).toMatchObject([{ rest_number: 2, text: '每单' }, { rest_number: 1, text: '每天' }])
  changeOrder(order, { after_sales: [newRequest({ id: 1, line_id: 1, type: RefundType.return, is_confirm: 1 })] })
  expect(left(user)).toMatchObject({ rest_number: 2, text: '每单' })
})
