import type { MerchantApplication } from '@/core/records/shop'

export interface ApplyForm extends MerchantApplication {
  password: string
  checkPass: string
}

interface Rest {
  /** An earlier application already has a password. */
  isNew: boolean
  /** The mall tells kinds of goods to choose from. */
  hasCats: boolean
  /** Questions of the mall that lack an answer. */
  missing: string[]
  hasAgreed: boolean
}

/** What keeps an application from being sent. */
export function applyFault(form: ApplyForm, { isNew, hasCats, missing, hasAgreed }: Rest): string | undefined {
  if (!form.realname) return '请填写联系人'
  if (!/^1\d{10}$/.test(form.mobile)) return '请填写正确的联系电话'
  if (!form.username) return '请填写账号'
  if (isNew && !form.password) return '请填写密码'
  if (form.password && form.password.length < 6) return '密码至少6位'
  if (form.password !== form.checkPass) return '两次输入的密码不一致'
  if (!form.name) return '请填写店铺名称'
  if (!form.district_id) return '请选择所在地区'
  if (!form.address) return '请填写详细地址'
  if (!form.service_mobile) return '请填写客服电话'
  if (hasCats && !form.mch_common_cat_id) return '请选择所售类目'
  if (missing.length) return `请填写${missing[0]}`
  return hasAgreed ? undefined : '请先阅读并同意《入驻协议》'
}
