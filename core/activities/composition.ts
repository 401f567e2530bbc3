import type { Activity } from './activity'

declare module '@/core/records/goods' {
  interface GoodsListItem {
    /** Above 0: the item is a bundle and shows its goods' pictures. */
    composition_id?: number
    cover_pic_list?: string[]
  }
}

/** Bundles: several goods for less than their sum. */
export const composition: Activity = {
  name: '套餐组合',
  index: '/plugins/composition/index/index',
  // Bundles bring a tag of their own.
  card: { isUntagged: true },
  block: { tag: ({ tag }, isRow) => (isRow ? '套餐组合' : tag), isBundle: true },
}
