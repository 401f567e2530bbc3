import { isPhone } from '@/components/form/phone-digits'
import type { AddressForm, UserAddress } from '@/core/records/address'

export const emptyAddress = (type: 0 | 1): AddressForm => ({
  name: '',
  mobile: '',
  type,
  province_id: 0,
  city_id: 0,
  district_id: 0,
  location: '',
  latitude: 0,
  longitude: 0,
  detail: '',
})

/** The form of a stored address, which may lack something or be turned into one of another type. */
export function addressForm({ id: _, address: __, is_default: ___, ...form }: UserAddress, type: 0 | 1 = form.type): AddressForm {
  // Some back ends write a house number without quotes.
  return { ...emptyAddress(0), ...form, detail: String(form.detail ?? ''), type: Number(type) === 1 ? 1 : 0 }
}

export type Faults = Partial<Record<'name' | 'mobile' | 'region' | 'location' | 'detail', string>>

/** What keeps an address from being saved, by field. */
export function faultsOf(form: AddressForm, isLocated: boolean): Faults {
  const faults: Faults = {}
  if (!form.name.trim()) faults.name = '请填写收货人姓名'
  if (!form.mobile) faults.mobile = '请填写联系电话'
  else if (!isPhone(form.mobile)) faults.mobile = '电话号码的位数不对，请检查'
  if (isLocated && !form.location) faults.location = '请在地图上选择收货位置'
  if (!isLocated && !form.district_id) faults.region = '请选择所在地区'
  if (!form.detail.trim()) faults.detail = isLocated ? '请填写门牌号' : '请填写街道、小区、门牌号'
  return faults
}
