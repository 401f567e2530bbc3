import AppExclusiveCoupon from '@/components/blocks/app-exclusive-coupon.vue'
import AppTimer from '@/components/blocks/app-timer.vue'
import DiyTimer from '@/components/blocks/diy-timer.vue'
import { boxAndGround, camelCased, isPlace, numberOf } from '@/components/blocks/look'
import { activities, blockSign } from '@/core/activities'
import { rpx } from '@/core/device/system'
import type { CouponBlock, StickyTabsBlock, TimerBlock } from '@/core/records/diy'
import { activityGoods, sharedBlocks } from '@/components/diy/blocks'
import { lateBlock, readyBlock, type BlockKinds } from '@/components/diy/kinds'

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
