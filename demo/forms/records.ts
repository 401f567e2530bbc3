import { $api } from '@/core/backend/api'
import { toYuan } from '@/core/base/money'
import type { FormDetail } from '@/core/records/form'
import { member } from '../account/users'
import { example, pageOf, refuse, serve, type Session } from '../frame'
import { orders } from '../orders/orders'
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

/** The form that belongs to a line of an order. */
const formOfLine = (lineId: string, session: Session) =>
  orders(session).find(({ detail }) => detail.some(({ id }) => id === Number(lineId)))?.form_record_id

serve($api.diy.detail, ({ id, order_detail_id, position }, session) => {
  const user = member(session)
  const wanted = Number(id || (order_detail_id && formOfLine(order_detail_id, session)))
  const one = submittedForms(session).find((form) => form.id === wanted)
  const mayRead = one?.user_id === user.id || (position === 'clerk' && user.is_admin)
  return { detail: one && mayRead ? shown(one) : refuse('没有找到这份表单') }
})

example('/plugins/diy/detail/detail', { id: 1 })
