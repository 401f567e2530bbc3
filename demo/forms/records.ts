import { $api } from '@/core/backend/api'
import { toYuan } from '@/core/base/money'
import type { FormDetail } from '@/core/records/form'
import { SendBy } from '@/core/records/order'
import { member } from '../account/users'
import { example, pageOf, refuse, serve } from '../frame'
import { shopOf } from '../office/office'
import { worksAt } from '../orders/clerks'
import { orders, ordersIn } from '../orders/orders'
import { submittedForms, type Submitted } from './submitted'

serve($api.diy.list, ({ page }, session) => {
  const user = member(session)
  const own = submittedForms(session).filter(({ user_id, state }) => user_id === user.id && state === 'done')
  return pageOf(own.map(({ id, form_list_name, reply, created_at }) => ({ id, form_list_name, reply, created_at })), page)
})

const shown = ({ reply, form_list_name, form_data, cents, gifts, made }: Submitted): FormDetail => ({
  ...made,
  reply,
  form_list_name,
  form_data: form_data.map(({ key, label, value }) => ({ key, label, value })),
  pay_price: cents ? toYuan(cents) : undefined,
  extra_attributes: { new_send_data: gifts },
})

const told = (one: Submitted | undefined) => ({ detail: one ? shown(one) : refuse('没有找到这份表单') })

serve($api.diy.detail, ({ id, order_detail_id, position }, session) => {
  const user = member(session)
  const order = orders(session).find(({ form_record_id, detail }) =>
    id ? form_record_id === Number(id) : detail.some((line) => line.id === Number(order_detail_id)))
  // Clerks see what they hand over.
  const isTheirs = position === 'clerk' && (user.is_admin || (order?.send_type === SendBy.pickup && worksAt(user, order)))
  const wanted = Number(id || order?.form_record_id)
  return told(submittedForms(session).find((one) => one.id === wanted && (isTheirs || one.user_id === user.id)))
})

serve($api.mch.form_detail, ({ id }, session) => {
  const sold = ordersIn(shopOf(session), session)
  return told(submittedForms(session).find((one) => one.id === Number(id) && sold.some(({ form_record_id }) => form_record_id === one.id)))
})

example('/plugins/diy/detail/detail', { id: 1 })
