import type { GoodsLook } from '@/core/records/diy'
import type { Theme } from '@/core/records/mall'

/** How a block wants the cards of its activity goods. */
export interface ActivityLook extends Omit<GoodsLook, 'listStyle' | 'buyBtn'> {
  listStyle?: number
  /** The block's `id`, which names the activity. */
  sign?: string
  cBorderTop?: number | string
  cBorderBottom?: number | string
  theme?: Theme
}

type Defaulted = 'listStyle' | 'sign' | 'goodsStyle' | 'textStyle'

/** An `ActivityLook` with its defaults, as the cards read it. */
export type CardLook = ActivityLook & Required<Pick<ActivityLook, Defaulted>>
