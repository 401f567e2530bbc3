import AppExclusiveCoupon from '@/components/blocks/app-exclusive-coupon.vue'
import AppNavigationTwoIcon from '@/components/blocks/app-navigation-two-icon.vue'
import AppSearchFor from '@/components/blocks/app-search-for.vue'
import AppTimer from '@/components/blocks/app-timer.vue'
import BannerBlockView from '@/components/blocks/banner-block.vue'
import DiyTimer from '@/components/blocks/diy-timer.vue'
import GoodsBlockView from '@/components/blocks/goods-block.vue'
import { boxAndGround, boxStyle, camelCased, isPlace, numberOf } from '@/components/blocks/look'
import RubikBlock from '@/components/blocks/rubik-block.vue'
import UAnnouncement from '@/components/blocks/u-announcement.vue'
import { activities, blockSign } from '@/core/activities'
import { rpx } from '@/core/device/system'
import { jumpLink } from '@/core/links/records'
import type { BannerBlock, CouponBlock, GoodsBlock, IconRowsBlock, NoticeBlock, StickyTabsBlock, TimerBlock } from '@/core/records/diy'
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

const activityGoods = lateBlock(
  () => import('@/components/blocks/app-diy-goods-list.vue'),
  (data: any, { id }) => ({ ...camelCased(data), listStyle: numberOf(data.listStyle, -1), sign: id }),
  boxAndGround,
)

/** The blocks of the decoration home. */
export const homeBlocks: BlockKinds = {
  ...sharedBlocks,

  coupon: readyBlock(AppExclusiveCoupon, ({ coupons, backgroundColor, backgroundPicUrl, color }: CouponBlock) =>
    coupons?.length ? { coupon_list: coupons, background: backgroundColor, backgroundPicUrl, color } : undefined,
  ),

  timer: readyBlock(DiyTimer, (data: TimerBlock) => ({ info: data })),

  'm-goods': lateBlock(() => import('@/components/blocks/app-diy-m-goods-list.vue'), camelCased),

  'check-in': lateBlock(() => import('@/components/blocks/app-check-in.vue'), camelCased),

  map: lateBlock(() => import('@/components/blocks/map-block.vue'), (data) => (isPlace(data) ? camelCased(data) : undefined)),

  svip: lateBlock(
    () => import('@/components/goods-page/app-vip-card.vue'),
    () => ({ top: 0 }),
    ({ margin }) => ({ padding: `${rpx(numberOf(margin))} ${rpx(24)} 0` }),
  ),

  tabs: lateBlock(() => import('./sticky-tabs.vue'), (block: StickyTabsBlock) => (block.list?.length ? { block, kinds: homeBlocks } : undefined)),

  /** The time that is left as one line of text. */
  'app-timer': readyBlock(AppTimer, ({ startTime, color, fontSize }: any) => ({ startTime, color, fontSize }), boxAndGround),

  form: lateBlock(
    () => import('@/components/form/diy-form.vue'),
    ({ list, form_id, page_id, template_message_list }) => ({ value: { list: list ?? [], form_id }, pageId: page_id, template_message_list }),
  ),

  topic: lateBlock(
    () => import('@/components/topic/app-special-topic-list.vue'),
    (data) => (data.topic_list?.length || data.list?.length ? camelCased(data) : undefined),
  ),

  'mch-goods': activityGoods,
  ...Object.fromEntries(activities.filter(([, { block }]) => block).map(([sign]) => [blockSign(sign), activityGoods])),
}
