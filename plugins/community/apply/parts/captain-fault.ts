import type { MiddlemanApplication } from '@/core/records/community'

/** What keeps an application from being sent. */
export function captainFault(form: MiddlemanApplication, hasPlace: boolean): string | undefined {
  if (!form.name) return '请输入姓名'
  if (!/^1\d{10}$/.test(form.mobile)) return '请输入正确的手机号'
  if (!form.district_id) return '请选择省市区'
  if (hasPlace && !form.location) return '请选择所在地区'
  return form.detail ? undefined : '请输入详细提货地址'
}
