import type { LinkRecord } from '@/core/records/link'

/** One picture of a cube. Of the custom layout it names its own place, in rpx. */
export interface CubePicture extends LinkRecord {
  pic_url?: string
  picUrl?: string
  left?: number | string
  top?: number | string
  width?: number | string
  height?: number | string
}

type Place = [left: number, top: number, width: number, height: number]

const columns = (count: number, height: number): Place[] =>
  Array.from({ length: count }, (_, column) => [(column * 750) / count, 0, 750 / count, height])

/** The cube's layouts by their number: the box's height and the places of its pictures. Layout 0 is one picture, 5 the mall's own. */
const layouts: Record<number, { height: number; places: Place[] }> = {
  1: { height: 360, places: columns(2, 360) },
  2: { height: 240, places: columns(3, 240) },
  3: { height: 187.5, places: columns(4, 187.5) },
  4: { height: 372, places: [[0, 0, 375, 372], [375, 0, 375, 186], [375, 186, 375, 186]] },
}

/** Where the pictures of a cube lie; undefined for a single picture, which has its own height. */
export function cubeLayout(style: number | string, list: CubePicture[], height?: number | string) {
  if (Number(style) === 0) return undefined
  const layout = layouts[Number(style)]
  return {
    height: layout?.height ?? (Number(height) || 360),
    tiles: list.slice(0, layout?.places.length).map((picture, tile): { picture: CubePicture; place: Place } => ({
      picture,
      place: layout?.places[tile] ?? [
        Number(picture.left) || 0,
        Number(picture.top) || 0,
        Number(picture.width) || 750,
        Number(picture.height) || Number(height) || 360,
      ],
    })),
  }
}
