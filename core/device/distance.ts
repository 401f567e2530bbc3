import type { Position } from './place'

const EARTH = 6371_000
const rad = (degrees: number) => (degrees * Math.PI) / 180

/** Metres between two places, as the crow flies. */
export function distance(a: Position, b: Position): number {
  const half = (from: number, to: number) => Math.sin(rad(to - from) / 2) ** 2
  const part = half(a.latitude, b.latitude) + Math.cos(rad(a.latitude)) * Math.cos(rad(b.latitude)) * half(a.longitude, b.longitude)
  return 2 * EARTH * Math.asin(Math.sqrt(part))
}

export const distanceText = (metres: number) => (metres < 1000 ? `${Math.round(metres)}m` : `${(metres / 1000).toFixed(1)}km`)
