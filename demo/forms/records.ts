import { $api } from '@/core/backend/api'
import { toYuan } from '@/core/base/money'
import type { FormDetail } from '@/core/records/form'
import { SendBy } from '@/core/records/order'
import { member } from '../account/users'
import { example, pageOf, refuse, serve } from '../frame'
import { shopOf } from '../staff/office'
import { worksAt } from '../orders/clerks'
import { orders, ordersIn, type BookedOrder } from '../orders/orders'
import { submittedForms, type Submitted } from './submitted'

serve($api.diy.list, ({ page }, session) => {
  const user = member(session)
  const own = submittedForms(session).filter(({ user_id, state }) => user_id === user.id && state === 'done')
  return pageOf(own.map(({ id, form_list_name, reply, created_at }) => ({ id, form_list_name, reply, created_at })), page)
})

const submittedRecord = ({ reply, form_list_name, form_data, cents, paid = cents, gifts, made }: Submitted): FormDetail => ({
  ...made,
  reply,
  form_list_name,
  form_data: form_data.map(({ key, label, value }) => ({ key, label, value })),
  pay_price: cents ? toYuan(paid!) : undefined,
  extra_attributes: { new_send_data: gifts },
})

const submittedPage = (one: Submitted | undefined) => ({ detail: one ? submittedRecord(one) : refuse('没有找到这份表单') })

/** The order for which a form was filled in, by the form or by one of the order's lines. */
const orderWith = ({ id, order_detail_id }: { id?: string; order_detail_id?: string }, among: BookedOrder[]) =>
  among.find(({ form_record_id, detail }) => (id ? form_record_id === Number(id) : detail.some((line) => line.id === Number(order_detail_id))))

serve($api.diy.detail, ({ id, order_detail_id, position }, session) => {
  const user = member(session)
  const order = orderWith({ id, order_detail_id }, orders(session))
  // Clerks see what they hand over.
  const isTheirs = position === 'clerk' && (user.is_admin || (order?.send_type === SendBy.pickup && worksAt(user, order)))
  const wanted = Number(id || order?.form_record_id)
  return submittedPage(submittedForms(session).find((one) => one.id === wanted && (isTheirs || one.user_id === user.id)))
})

serve($api.mch.form_detail, (query, session) => {
  const wanted = orderWith(query, ordersIn(shopOf(session), session))?.form_record_id
  return submittedPage(submittedForms(session).find(({ id }) => id === wanted))
})

example('/plugins/diy/detail/detail', { id: 1 })
