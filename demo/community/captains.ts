import type { CheckoutStore } from '@/core/records/checkout'
import { MiddlemanStatus, type Middleman, type MiddlemanApplication } from '@/core/records/community'
import { provinces } from '../account/regions'
import { member, people, type Account } from '../account/users'
import { keep, refuse, type Session } from '../frame'
import { picture } from '../pictures'
import { earlierCaptains } from './data/captains'

/** Somebody who is a captain, was one, or wants to be one. */
export interface Captain extends MiddlemanApplication {
  user_id: number
  status: MiddlemanStatus
  /** When the application was decided on. */
  at: number
  reason: string
}

/** Everybody who ever applied, by the person's id. */
export const captains = keep(
  () => new Map(earlierCaptains.map(({ joined, status = MiddlemanStatus.captain, reason = '', ...told }): [number, Captain] => [
    told.user_id, { ...told, status, reason, at: Date.now() - joined * 86400_000 },
  ])),
)

/** An approved captain. */
export function captainOf(userId: number | string | undefined, session: Session): Captain | undefined {
  const found = captains(session).get(Number(userId))
  return found?.status === MiddlemanStatus.captain ? found : undefined
}

/** Whether buyers who have a captain can go to another one. */
export const captainRules = keep(() => ({ mayChange: true }))

/** The captain whom each buyer has, by the buyer's id. */
const bindings = keep(() => new Map<number, number>())

/** The captain who collects somebody's orders. Captains have themselves; others without one get the one whose link they followed. */
export const captainFor = (buyer: Account | undefined, linked: number | string | undefined, session: Session) =>
  captainOf(buyer && bindings(session).get(buyer.id), session) ?? captainOf(buyer?.id, session) ?? captainOf(linked, session)

export function bindCaptain(buyer: Account, captainId: number | string, session: Session) {
  const captain = captainOf(captainId, session) ?? refuse('这位团长已经不在了，请选择其他团长')
  const own = captainOf(bindings(session).get(buyer.id), session)
  if (own && own !== captain && !captainRules(session).mayChange) refuse('您已经有团长了，不能更换')
  bindings(session).set(buyer.id, captain.user_id)
}

export type From = { latitude?: string; longitude?: string }
const KILOMETRES = 111.2

/** Kilometres from a buyer to a captain; nothing while one of their places is not known. */
export function wayTo({ latitude, longitude }: MiddlemanApplication, from: From): number | undefined {
  if (!from.latitude || !from.longitude || !latitude || !longitude) return undefined
  const [north, east] = [latitude - Number(from.latitude), longitude - Number(from.longitude)]
  return KILOMETRES * Math.hypot(north, east * Math.cos((latitude * Math.PI) / 180))
}
const wayText = (way: number | undefined) => (way === undefined ? '' : way < 1 ? `${Math.round(way * 1000)}m` : `${way.toFixed(1)}km`)

function regionOf({ province_id, city_id, district_id }: MiddlemanApplication) {
  const province = provinces.find(({ id }) => id === Number(province_id))
  const city = province?.list?.find(({ id }) => id === Number(city_id))
  const district = city?.list?.find(({ id }) => id === Number(district_id))
  return { province: province?.name ?? '', city: city?.name ?? '', district: district?.name ?? '' }
}

const nobody: MiddlemanApplication = {
  name: '', mobile: '', province_id: 0, city_id: 0, district_id: 0, location: '请选择为您收单的团长', detail: '',
}

/** A captain as buyers see one. */
export function captainRecord(captain: Captain | undefined, session: Session, from: From = {}): Middleman {
  const { name, mobile, province_id, city_id, district_id, location, detail, latitude, longitude } = captain ?? nobody
  const account = people(session).accounts.find(({ id }) => id === captain?.user_id)
  return {
    id: captain?.user_id ?? 0,
    user_id: captain?.user_id ?? 0,
    name, mobile, province_id, city_id, district_id, location, detail, latitude, longitude,
    ...regionOf(captain ?? nobody),
    nickname: account?.nickname ?? '',
    avatar: account?.avatar ?? '',
    is_allow_change: !captain || captainRules(session).mayChange ? 1 : 0,
    space: captain ? wayText(wayTo(captain, from)) : '',
  }
}

/** The door at which a captain hands the goods over, as the checkout shows it. */
export function doorOf(captain: Captain): CheckoutStore {
  const { province, city, district } = regionOf(captain)
  return {
    id: 9000 + captain.user_id,
    name: `${captain.name} · ${captain.location}`,
    mobile: captain.mobile,
    address: `${province}${city === province ? '' : city}${district}${captain.detail}`,
    latitude: String(captain.latitude ?? ''),
    longitude: String(captain.longitude ?? ''),
    cover_url: picture({ of: '🏘️', bg: 'mint', view: 'icon', w: 200, h: 200 }),
  }
}

/** The signed-in captain; everybody else has no business here. */
export const ownCaptain = (session: Session) => captainOf(member(session).id, session) ?? refuse('您还不是团长')
