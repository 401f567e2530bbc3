import { chooseLocation, type Position } from '@/core/device/place'

/**
 * Lets the visitor point out the place of an address, and tells whether they did. A position of 0 stands for none, so that
 * an earlier one is forgotten. Buyers read what that means for them.
 */
export async function choosePlaceOf(form: Partial<Position> & { location?: string }, warning = '没有准确位置可能无法配送'): Promise<boolean> {
  const { location, latitude, longitude } = form
  const place = await chooseLocation(location ? { latitude, longitude, name: location, warning } : { warning })
  if (!place) return false
  const { name, address } = place
  form.location = address.includes(name) ? address : `${address}${name}`
  form.latitude = place.latitude ?? 0
  form.longitude = place.longitude ?? 0
  return true
}
