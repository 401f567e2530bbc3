/*
 * Answers the address requests from one list in `book(session)`, which holds delivery and return
 * addresses of different users side by side. Lookups go through `addressesOf`, which narrows the
 * list to one user and one kind, so somebody else's id is refused as if it did not exist. The
 * handlers change the kept records in place, and `addressRecord` takes owner and kind off before a
 * record is answered. Saving reads and checks the whole form first and touches the list last.
 */
import { $api } from '@/core/backend/api'
import type { AddressForm, UserAddress } from '@/core/records/address'
import { cityDelivery } from '../config/stores'
import { example, keep, refuse, serve, serveOnce, type Received, type Session } from '../frame'
import { provinces } from './regions'
import { member, type Account } from './users'

/** Whether a located address lies inside the delivery range; an address without a place never does. */
export function isInRange({ type, longitude = NaN, latitude = NaN }: Pick<UserAddress, 'type' | 'longitude' | 'latitude'>): boolean {
  if (type !== 1) return false
  const { range } = cityDelivery
  // A line from the place to the east crosses the outline an odd number of times.
  return range.reduce((inside, a, at) => {
    // The modulo joins the last corner to the first, which closes the outline.
    const b = range[(at + 1) % range.length]
    // The first condition holds only if the ends of the edge lie on different sides of the
    // latitude, which also rules out a division by zero. For an edge from longitude 120, latitude
    // 30 to 122, 32 and a place at latitude 31, the crossing is at 121: longitude 120.5 counts it,
    // 121.5 does not. A missing coordinate is NaN and makes the comparisons false, so the place
    // stays outside.
    const crosses =
      a.latitude > latitude !== b.latitude > latitude
      && longitude < ((b.longitude - a.longitude) * (latitude - a.latitude)) / (b.latitude - a.latitude) + a.longitude
    return crosses ? !inside : inside
  }, false)
}

interface Kept extends UserAddress {
  userId: number
  isReturn: boolean
}

/** The names of a region in one line. */
export function regionText({ province_id, city_id, district_id }: Pick<AddressForm, 'province_id' | 'city_id' | 'district_id'>): string {
  // Each level is searched only within the one found before, so a city id from another province is
  // refused.
  const province = provinces.find((one) => one.id === province_id)
  const city = province?.list?.find((one) => one.id === city_id)
  const district = city?.list?.find((one) => one.id === district_id)
  if (!province || !city || !district) refuse('请选择所在地区')
  // The names X, X, Y give XY, and so do X, 县, Y. A longer name that merely contains 县 stays,
  // while 直辖 drops a name wherever it occurs.
  const names = [province.name, city.name, district.name]
  // A city that is a province of its own would be named twice, and some names in the second column only say what kind of
  // districts follow.
  return names.filter((name, at) => name !== names[at - 1] && !/^县$|直辖/.test(name)).join('')
}

/**
 * Only the region form looks up the ids; a located address passes with ids that lead nowhere.
 */
const lineOf = (form: AddressForm) => (form.type === 1 ? `${form.location} ${form.detail}` : `${regionText(form)} ${form.detail}`)

const NOWHERE = { province_id: 0, city_id: 0, district_id: 0, location: '', latitude: 0, longitude: 0 }

const seeds: (Pick<AddressForm, 'name' | 'mobile' | 'detail'> & Partial<AddressForm>)[] = [
  { name: '林小满', mobile: '13800000001', type: 1, location: '浙江省杭州市西湖区翠苑街道学院路 77 号', latitude: 30.2851, longitude: 120.1236, detail: '3 幢 502 室' },
  { name: '林小满', mobile: '13800000001', type: 1, location: '浙江省杭州市西湖区天目山路 226 号网新大厦', latitude: 30.2722, longitude: 120.1272, detail: '12 楼前台' },
  { name: '林建国', mobile: '13800000009', province_id: 310000, city_id: 310100, district_id: 310106, detail: '静安寺街道愚园路 168 弄 9 号 1103 室' },
]

/** Where goods go back to, in the owner's book. */
const returns: typeof seeds = [
  { name: '拾光小集售后组', mobile: '057100000009', province_id: 330000, city_id: 330100, district_id: 330110, detail: '仓前街道海创路 12 号 3 号库' },
]

const book = keep(() => ({
  lastId: seeds.length + returns.length,
  addresses: [...seeds, ...returns].map((seed, at): Kept => {
    // The seed is spread last, so its own type and place replace the blanks.
    const form = { type: 0 as const, ...NOWHERE, ...seed }
    const isReturn = at >= seeds.length
    // Each of the two books starts with its first entry as default: with three seeds and one
    // return address, these are ids 1 and 4.
    const is_default = at === 0 || at === seeds.length ? '1' : '0'
    return { ...form, id: at + 1, userId: isReturn ? 2 : 1, isReturn, address: lineOf(form), is_default }
  }),
}))

/** A person's delivery addresses, the default one first. */
export const addressesOf = (session: Session, user: Account, isReturn = false): Kept[] =>
  book(session)
    .addresses.filter((one) => one.userId === user.id && one.isReturn === isReturn)
    .sort((a, b) => Number(b.is_default) - Number(a.is_default) || b.id - a.id)

/**
 * A missing flag becomes NaN, which is not above 0, so the delivery addresses are meant.
 */
const isReturnBook = (data: { is_refund_address?: string }) => Number(data.is_refund_address) > 0

/**
 * Gives the kept record itself and not a copy; saving, deleting and choosing a default rely on
 * that. A return address is found only if the request carries the flag for it.
 */
const findAddress = (session: Session, data: { id?: string; is_refund_address?: string }) =>
  addressesOf(session, member(session), isReturnBook(data)).find((one) => one.id === Number(data.id)) ?? refuse('地址不存在')

const addressRecord = ({ userId: _, isReturn: __, ...address }: Kept): UserAddress => address

function readForm(data: Received<AddressForm>): AddressForm {
  const form: AddressForm = {
    name: data.name?.trim() ?? '',
    mobile: data.mobile?.trim() ?? '',
    type: Number(data.type) === 1 ? 1 : 0,
    province_id: Number(data.province_id),
    city_id: Number(data.city_id),
    district_id: Number(data.district_id),
    location: data.location ?? '',
    latitude: Number(data.latitude),
    longitude: Number(data.longitude),
    detail: data.detail?.trim() ?? '',
  }
  // Name, mobile and detail are already trimmed here, so blanks alone count as empty.
  if (!form.name) refuse('请填写收货人')
  if (!/^\d{7,12}$/.test(form.mobile)) refuse('请填写正确的联系电话')
  if (form.type === 1 && !form.location) refuse('请选择定位地址')
  if (!form.detail) refuse(form.type === 1 ? '请填写门牌号' : '请填写详细地址')
  return form
}

serve($api.address.list, (data, session) => ({ list: addressesOf(session, member(session), isReturnBook(data)).map(addressRecord) }))

serve($api.address.detail, (data, session) => ({ address: addressRecord(findAddress(session, data)) }))

serveOnce($api.address.save, (data, session) => {
  const user = member(session)
  const form = readForm(data)
  // No id, or 0, means a new address; any other id that is not found is refused and not added.
  const known = Number(data.id) ? findAddress(session, data) : undefined
  // Builds the line before anything is written, so a refused region leaves the book as it was.
  const changed = { ...form, address: lineOf(form) }
  // The form has no id, owner, kind or default mark, so these survive the change.
  if (known) return { address: addressRecord(Object.assign(known, changed)) }
  const kept = book(session)
  const isReturn = isReturnBook(data)
  // Must be asked before the push, or the new address would count itself.
  const isFirst = !addressesOf(session, user, isReturn).length
  // `lastId` only grows, so the id of a deleted address is not given out again.
  const added: Kept = { ...changed, id: ++kept.lastId, userId: user.id, isReturn, is_default: isFirst ? '1' : '0' }
  kept.addresses.push(added)
  return { address: addressRecord(added) }
})

serve($api.address.destroy, (data, session) => {
  const gone = findAddress(session, data)
  const kept = book(session)
  // If the default goes, no other address takes its place.
  kept.addresses = kept.addresses.filter((one) => one !== gone)
})

serve($api.address.set_default, (data, session) => {
  const chosen = findAddress(session, data)
  // Stays within the kind of the chosen address, so the other book keeps its default.
  for (const one of addressesOf(session, member(session), chosen.isReturn)) one.is_default = one === chosen ? '1' : '0'
})

serve($api.address.pick, (data, session) => {
  const all = addressesOf(session, member(session))
  // Only a request of type 1 looks at the delivery range; otherwise everything fits and the second
  // list is empty.
  const fits = (one: Kept) => Number(data.type) !== 1 || isInRange(one)
  return { list: all.filter(fits).map(addressRecord), notInPointList: all.filter((one) => !fits(one)).map(addressRecord) }
})

example('/pages/address/address-edit', { id: 1 })
example('/pages/order-submit/address-pick', { type: 1 })
