import AppNavigationTwoIcon from '@/components/blocks/app-navigation-two-icon.vue'
import AppSearchFor from '@/components/blocks/app-search-for.vue'
import BannerBlockView from '@/components/blocks/banner-block.vue'
import GoodsBlockView from '@/components/blocks/goods-block.vue'
import { boxAndGround, boxStyle, camelCased, numberOf } from '@/components/blocks/look'
import RubikBlock from '@/components/blocks/rubik-block.vue'
import UAnnouncement from '@/components/blocks/u-announcement.vue'
import { rpx } from '@/core/device/system'
import { jumpLink } from '@/core/links/records'
import type { BannerBlock, GoodsBlock, IconRowsBlock, NoticeBlock } from '@/core/records/diy'
import AppAssociatedLink from '@/core/ui/app-associated-link.vue'
import AppEmpty from '@/core/ui/app-empty.vue'
import { lateBlock, readyBlock, type BlockKinds } from './kinds'

/**
 * The blocks that several kinds of page share. A page adds its own:
 * `const kinds = { ...sharedBlocks, user: readyBlock(AppUser, (data) => ({ value: data })) }`.
 */
export const sharedBlocks = {
  search: readyBlock(AppSearchFor, (data) => ({ value: data })),

  banner: readyBlock(
    BannerBlockView,
    (data: BannerBlock) => (data.banners?.length && [0, 1, 2].includes(numberOf(data.effect, 1)) ? { block: data } : undefined),
    boxStyle,
  ),

  nav: readyBlock(AppNavigationTwoIcon, ({ backgroundColor, ...data }: IconRowsBlock) => ({ ...data, background: backgroundColor })),

  notice: readyBlock(UAnnouncement, ({ background, ...data }: NoticeBlock) => ({ ...data, bgColor: background })),

  rubik: readyBlock(RubikBlock, ({ style, list, height, hotspot }) => ({ imageStyle: style, list, height, hotspot })),

  goods: readyBlock(GoodsBlockView, (_: GoodsBlock, block) => ({ block }), boxAndGround),

  link: readyBlock(
    AppAssociatedLink,
    ({ title, link, position, fontSize, color, background, styleColor, style, arrowsSwitch, picSwitch, picUrl }) => ({
      title, link: jumpLink(link), position, fontSize, color, background, styleColor, styleNum: style, arrowsSwitch, picSwitch, picUrl,
    }),
  ),

  empty: readyBlock(AppEmpty, ({ height, background }) => ({ height, backgroundColor: background })),

  'image-text': lateBlock(
    () => import('@/components/blocks/app-rich.vue'),
    ({ content }) => ({ content }),
    ({ bg }) => ({ padding: `${rpx(1)} ${rpx(24)}`, background: bg }),
  ),

  video: lateBlock(() => import('@/core/ui/app-video.vue'), (data) => (data.url ? camelCased(data) : undefined)),

  customer: lateBlock(() => import('@/components/blocks/app-customer.vue'), camelCased),

  copyright: lateBlock(
    () => import('@/core/ui/app-copyright.vue'),
    ({ backgroundColor, text, picUrl, link }) => ({ backgroundColor, text, picUrl, link }),
  ),
} satisfies BlockKinds

/** The goods of an activity or of merchants. */
export const activityGoods = lateBlock(
  () => import('@/components/blocks/app-diy-goods-list.vue'),
  (data: any, { id }) => ({ ...camelCased(data), listStyle: numberOf(data.listStyle, -1), sign: id }),
  boxAndGround,
)
