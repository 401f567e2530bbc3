import { $utils } from '@/core/device/utils'
import type { PosterChoice } from '@/core/records/poster'

/** One colour, or a gradient that grows into it. */
export const posterGround = ({ color = '#fff', type }: PosterChoice) =>
  Number(type) === 2 ? `linear-gradient(${$utils.colorRgba(color, 0.6)}, ${color}), #fff` : color
