import { expect, it } from 'vitest'
import { applyFault, type ApplyForm } from './apply-fault'

const form = {
  realname: '周南', mobile: '13900000000', wechat: '', username: 'zhou', password: 'secret', checkPass: 'secret', name: '周记',
  province_id: 33, city_id: 3301, district_id: 330106, address: '一号', service_mobile: '0571-1', mch_common_cat_id: 1, mch_common_cat_str: '生鲜',
}
const rest = { isNew: true, hasCats: true, missing: [], hasAgreed: true }

it.each<[string, Partial<ApplyForm>, object, string | undefined]>([
  ['nothing', {}, {}, undefined],
  ['a password of another length', { password: 'abc', checkPass: 'abc' }, {}, '密码至少6位'],
  ['passwords that differ', { checkPass: 'secreT' }, {}, '两次输入的密码不一致'],
  ['no password at first', { password: '', checkPass: '' }, {}, '请填写密码'],
  ['no new password later', { password: '', checkPass: '' }, { isNew: false }, undefined],
  ['no kind of goods', { mch_common_cat_id: '' }, {}, '请选择所售类目'],
  ['no kind of goods where there is none', { mch_common_cat_id: '' }, { hasCats: false }, undefined],
  ['a question of the mall', {}, { missing: ['供货周期'] }, '请填写供货周期'],
  ['the agreement', {}, { hasAgreed: false }, '请先阅读并同意《入驻协议》'],
])('finds what is wrong with an application: %s', (_, fields, more, fault) => {
  expect(applyFault({ ...form, ...fields }, { ...rest, ...more })).toBe(fault)
})
