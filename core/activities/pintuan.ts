import type { GoodsListItem } from '@/core/records/goods'
import type { Activity } from './activity'

declare module '@/core/records/goods' {
  interface GoodsListItem {
    /** The size of a group. */
    people_num?: number
    /** How its groups are doing, in words. */
    group_count?: string
  }
}

declare module '@/core/records/poster' {
  interface PosterInfo {
    /** Such as "2人团". */
    people_num?: number | string
  }
}

const groupSize = ({ people_num }: GoodsListItem) => (people_num ? `${people_num}人团` : undefined)

/** Group buying: the more buy together, the less each pays. */
export const pintuan: Activity = {
  name: '拼团',
  page: '/plugins/pt/goods/goods',
  index: '/plugins/pt/index/index',
  search: 'pt',
  card: { terms: groupSize },
  block: { tag: groupSize, isOutlined: true },
  strip: {
    picture: 'icon_home_pintuan',
    isShort: true,
    words: '限量拼团，每日必逛',
    extra: ({ group_count }) => group_count,
  },
  poster: ({ people_num }) => ({ label: String(people_num ?? '') }),
}
