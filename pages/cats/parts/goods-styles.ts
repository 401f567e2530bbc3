import type { Component } from 'vue'
import type { CatItem } from '@/core/records/category'
import type { GoodsListItem } from '@/core/records/goods'
import StyleEight from './style-eight.vue'
import StyleFive from './style-five.vue'
import StyleNine from './style-nine.vue'

/** The goods of the chosen category, as far as they have come. */
export interface CatGoods {
  goods_list: GoodsListItem[]
  goodsLoading: boolean
  /** The last page is there. */
  is_over_goods: boolean
  hasFailed: boolean
}

/** What the styles with goods are handed, and what they report. */
export interface GoodsStyle extends CatGoods {
  list: CatItem[]
  activeIndex: number
  /** The chosen category below that, in styles that offer these. */
  activeIndexTwo: number
  hasSecond?: boolean
}
export interface GoodsStyleEvents {
  active: [cat: CatItem, index: number]
  setNav: [cat: CatItem, index: number]
  route_advert: [cat: CatItem]
  /** The cart button of an item. */
  attr: [goods: GoodsListItem]
  /** Tries again after a failure. */
  requestGoods: []
}

/** The ways to show categories with goods, by the number under which the mall chooses one. */
export const goodsStyles = new Map<string, { is: Component; hasSecond?: boolean; isInSections?: boolean }>([
  ['5', { is: StyleFive, hasSecond: true }],
  ['8', { is: StyleEight }],
  ['9', { is: StyleNine }],
  ['10', { is: StyleNine, hasSecond: true }],
  ['11', { is: StyleNine, hasSecond: true, isInSections: true }],
])
