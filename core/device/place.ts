import { $tips } from '@/core/base/dialogs'
import { inWechatMode } from '@/core/base/site'
import { buildAddress } from '@/core/screens/address'
import { fetchCode } from '@/core/screens/arrival'
import { openPage } from '@/core/screens/stack'
import { openWith } from '@/core/store/open-with'
import { askAgain, askFramePage } from './frame-page'
import { isInWechat, systemInfo } from './system'

export interface Position {
  latitude: number
  longitude: number
}

/** A place that the visitor chose; without a position when it was only typed. */
export interface Place extends Partial<Position> {
  name: string
  address: string
}

/** After so many milliseconds nobody has to wait any more for a phone that doesn't tell where it is. */
export const PLACE_PATIENCE = 12_000

/**
 * Where the phone is, or was up to `maximumAge` milliseconds ago; undefined when it does not know or may not tell. Some may only
 * tell the part of a town: `within` says how many metres it may lie beside the truth.
 */
export function currentPosition(maximumAge = 60_000, within = Infinity): Promise<Position | undefined> {
  return new Promise((resolve) => {
    if (!navigator.geolocation) return resolve(undefined)
    navigator.geolocation.getCurrentPosition(
      ({ coords: { latitude, longitude, accuracy } }) => resolve(accuracy > within ? undefined : { latitude, longitude }),
      () => resolve(undefined),
      { enableHighAccuracy: true, timeout: 10_000, maximumAge },
    )
  })
}

/** What the visitor chooses a place with. */
export interface PlaceQuestion extends Partial<Place> {
  /** Nobody is asked whether they are there. */
  isNameEnough?: boolean
  /** What becomes of a place without a position, in words. */
  warning?: string
}

/** Has a place that was chosen while the phone had dropped the page: `ask` is what a tap does, and calls `chooseLocation` at once. */
export const onPlaceChosen = (ask: () => unknown) => askAgain('/choose-location', ask)

/** Lets the visitor point out a place, beginning at a given one or where the phone is; undefined when none was chosen. */
export const chooseLocation = (question: PlaceQuestion) => askFramePage<Place>('/choose-location', question)

/** A place on a map. */
export interface ShownPlace extends Position {
  name?: string
  address?: string
}

/** Shows a place on a map, with the way there. */
export function openLocation({ latitude, longitude, name, address }: ShownPlace) {
  openPage(buildAddress('/open-location', { latitude, longitude, name, address }))
}

/** Shows where somebody lives, which no address may say. */
export const openHome = (place: ShownPlace) => openWith('/open-location', place)

/** The numbers of a place that a query or a record holds as text; undefined for what is no place on earth, and for 0, which stands for none. */
export function readPosition(of: { latitude?: string | number; longitude?: string | number }): Position | undefined {
  const latitude = Number(of.latitude)
  const longitude = Number(of.longitude)
  if (!latitude || !longitude) return undefined
  return Math.abs(latitude) <= 90 && Math.abs(longitude) <= 180 ? { latitude, longitude } : undefined
}

/** WeChat's map shows the whole world unless it is told how near to begin. */
export const NEAR = 16

/**
 * Hands a place to the phone's own map, which knows the way there. WeChat follows none of the addresses that open a map,
 * so its own one shows.
 */
export async function openOwnMap({ latitude, longitude }: Position, name: string, address?: string) {
  const fail = () => $tips.showToast('地图没有打开，请复制地址')
  if (inWechatMode()) {
    const place = { latitude, longitude, name, address, scale: NEAR, fail }
    return fetchCode(() => import('./wechat')).then(({ $jwx }) => $jwx.openLocation(place), fail)
  }
  if (isInWechat()) return fail()
  const point = `${latitude},${longitude}`
  const label = encodeURIComponent(name)
  const { platform } = systemInfo()
  if (platform === 'android') location.href = `geo:${point}?q=${point}(${label})`
  else if (platform === 'ios') location.href = `https://maps.apple.com/?ll=${point}&q=${label}`
  else open(`https://www.openstreetmap.org/?mlat=${latitude}&mlon=${longitude}#map=17/${latitude}/${longitude}`, '_blank', 'noopener')
}
