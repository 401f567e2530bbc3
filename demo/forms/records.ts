import { $api } from '@/core/backend/api'
import { toYuan } from '@/core/base/money'
import type { FormDetail } from '@/core/records/form'
import { member } from '../account/users'
import { example, pageOf, refuse, serve } from '../frame'
import { submittedForms, type Submitted } from './submitted'

serve($api.diy.list, ({ page }, session) => {
  const user = member(session)
  const own = submittedForms(session).filter(({ user_id, state }) => user_id === user.id && state === 'done')
  return pageOf(own.map(({ id, form_list_name, reply, created_at }) => ({ id, form_list_name, reply, created_at })), page)
})

const shown = ({ reply, form_list_name, form_data, cents, gifts }: Submitted): FormDetail => ({
  reply,
  form_list_name,
  form_data: form_data.map(({ key, label, value }) => ({ key, label, value })),
  pay_price: cents ? toYuan(cents) : undefined,
  extra_attributes: { new_send_data: gifts },
})

serve($api.diy.detail, ({ id }, session) => {
  const user = member(session)
  const one = submittedForms(session).find((form) => form.id === Number(id) && form.user_id === user.id) ?? refuse('没有找到这份表单')
  return { detail: shown(one) }
})

example('/plugins/diy/detail/detail', { id: 1 })
