import type { Component } from 'vue'
import type { CatItem } from '@/core/records/category'
import StyleFour from './style-four.vue'
import StyleOne from './style-one.vue'
import StyleSeven from './style-seven.vue'
import StyleSix from './style-six.vue'
import StyleThree from './style-three.vue'
import StyleTwo from './style-two.vue'

/** What every style is handed; those that show the first level alone have no use for the chosen one. */
export interface CategoryStyle {
  list: CatItem[]
  activeIndex: number
}

/** Categories as the styles read them: where there is none below, a back end may leave out the list. */
export const categoryTree = (list?: CatItem[]): CatItem[] => (list ?? []).map((cat) => ({ ...cat, child: categoryTree(cat.child) }))

/**
 * The ways to show categories without goods, by the number under which a shop chooses one. Those with two columns
 * report `active` and `route_advert` as `category-columns` does. `--head` is the height of what is fixed above them.
 */
export const categoryStyles = new Map<string, Component<CategoryStyle>>([
  ['1', StyleOne],
  ['2', StyleTwo],
  ['3', StyleThree],
  ['4', StyleFour],
  ['6', StyleSix],
  ['7', StyleSeven],
])
