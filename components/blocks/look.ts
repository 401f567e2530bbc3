import type { CSSProperties } from 'vue'
import { rpx } from '@/core/device/system'
import type { BlockBox, BlockGround } from '@/core/records/diy'
import { cssUrl } from '@/core/ui/css-url'

/** A number from a record, which may hold text, or nothing in one of its many forms. */
export function numberOf(value: unknown, otherwise = 0): number {
  const number = value === '' || ['object', 'boolean'].includes(typeof value) ? NaN : Number(value)
  return Number.isFinite(number) ? number : otherwise
}

/** Whether a record says where something is. */
export const isPlace = ({ latitude, longitude }: { latitude?: unknown; longitude?: unknown }) =>
  [latitude, longitude].every((degrees) => Number.isFinite(numberOf(degrees, NaN)))

/** A whole number of at least 1. */
export function countOf(value: unknown, otherwise: number): number {
  const number = numberOf(value, otherwise)
  return Number.isInteger(number) && number > 0 ? number : otherwise
}

const places = [
  'left top', 'center top', 'right top',
  'left center', 'center center', 'right center',
  'left bottom', 'center bottom', 'right bottom',
]
const repeats = ['no-repeat', 'repeat-x', 'repeat-y', 'repeat']

export const backgroundPosition = (code: unknown) => places[numberOf(code) - 1] ?? 'center'
export const backgroundRepeat = (code: unknown) => repeats[numberOf(code) - 1] ?? 'no-repeat'

export function groundStyle(ground: BlockGround): CSSProperties {
  return {
    ...(ground.backgroundColor && { backgroundColor: ground.backgroundColor }),
    ...(ground.backgroundPicUrl && {
      backgroundImage: cssUrl(ground.backgroundPicUrl),
      backgroundSize: `${numberOf(ground.backgroundWidth, 100)}% ${numberOf(ground.backgroundHeight, 100)}%`,
      backgroundPosition: ground.positionText || backgroundPosition(ground.position),
      backgroundRepeat: ground.repeatText || backgroundRepeat(ground.mode),
    }),
  }
}

/** The space around a block. */
export function boxStyle({ c_padding_top, c_padding_lr, c_padding_bottom, bg_padding }: BlockBox): CSSProperties {
  const [top, sides, bottom] = [c_padding_top, c_padding_lr, c_padding_bottom].map((size) => rpx(numberOf(size)))
  return { padding: `${top} ${sides} ${bottom}`, backgroundColor: bg_padding || undefined }
}

/** The space around a block and what lies behind it there. */
export const boxAndGround = (data: BlockBox & BlockGround): CSSProperties => ({ ...boxStyle(data), ...groundStyle(data) })

type CamelCase<Name> = Name extends `${infer First}_${infer Rest}` ? `${First}${Capitalize<CamelCase<Rest>>}` : Name
type CamelCased<Fields> = { [Name in keyof Fields as CamelCase<Name>]: Fields[Name] }

/** A record's fields as components name their properties: `c_border_top` becomes `cBorderTop`. */
export const camelCased = <Fields extends object>(record: Fields) =>
  Object.fromEntries(
    Object.entries(record).map(([name, value]) => [name.replace(/_(\w)/g, (_, letter) => letter.toUpperCase()), value]),
  ) as CamelCased<Fields>

/** Rounding of a block: its two upper corners and its two lower ones. */
export function cornerStyle(top: unknown, bottom: unknown): string {
  const [upper, lower] = [top, bottom].map((size) => rpx(numberOf(size)))
  return `${upper} ${upper} ${lower} ${lower}`
}
