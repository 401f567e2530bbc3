import { readPosition, type Position } from './place'

const EARTH = 6371_000
const rad = (degrees: number) => (degrees * Math.PI) / 180

/** As the crow flies. */
function metresBetween(a: Position, b: Position): number {
  const half = (from: number, to: number) => Math.sin(rad(to - from) / 2) ** 2
  const part = half(a.latitude, b.latitude) + Math.cos(rad(a.latitude)) * Math.cos(rad(b.latitude)) * half(a.longitude, b.longitude)
  return 2 * EARTH * Math.asin(Math.sqrt(part))
}

/** How far a record's place is from here; undefined while one of them is not known. */
export function metresTo(record: Parameters<typeof readPosition>[0], here: Position | undefined): number | undefined {
  const place = readPosition(record)
  return here && place && metresBetween(here, place)
}

/** Sorts the nearest to the front, and records without a known distance to the end. */
export const nearestFirst = (a: { metres?: number }, b: { metres?: number }) => (a.metres ?? EARTH * 4) - (b.metres ?? EARTH * 4)

export const distanceText = (metres: number) => (metres < 1000 ? `${Math.round(metres)}m` : `${(metres / 1000).toFixed(1)}km`)
