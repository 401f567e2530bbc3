import type { CSSProperties } from 'vue'
import AppExclusiveCoupon from '@/components/blocks/app-exclusive-coupon.vue'
import AppIndexCat from '@/components/blocks/app-index-cat.vue'
import AppNavigationIcon from '@/components/blocks/app-navigation-icon.vue'
import AppSearchFor from '@/components/blocks/app-search-for.vue'
import AppTopic from '@/components/blocks/app-topic.vue'
import { countOf, numberOf } from '@/components/blocks/look'
import RubikBlock from '@/components/blocks/rubik-block.vue'
import UAnnouncement from '@/components/blocks/u-announcement.vue'
import { lateBlock, readyBlock, type BlockKinds } from '@/components/diy/kinds'
import { activities } from '@/core/activities'
import { rpx } from '@/core/device/system'
import AppSwiper from '@/core/ui/app-swiper.vue'
import AppPopupAd from './app-popup-ad.vue'

const apart = (): CSSProperties => ({ marginTop: rpx(20) })

const activityStrip = lateBlock(
  () => import('@/components/blocks/activity-strip.vue'),
  (data, { id }) => ({ kind: id, data }),
  () => ({ margin: `${rpx(20)} ${rpx(24)} 0` }),
)

/** The modules of the fixed mall layout, by their `key`. */
export const mallModules: BlockKinds = {
  search: readyBlock(AppSearchFor, () => ({})),
  banner: readyBlock(AppSwiper, ({ banners }) => (banners?.length ? { list: banners, name: 'pic_url', height: 350, autoplay: true } : undefined)),
  cat: readyBlock(AppIndexCat, ({ cats, list_style }) => ({ list: cats ?? [], listStyle: list_style }), apart),
  home_nav: readyBlock(AppNavigationIcon, ({ home_navs, row_num }) => ({ navs: home_navs, columns: countOf(row_num, 3), rows: -1 })),
  notice: readyBlock(UAnnouncement, (data) => ({
    name: data.notice_name,
    content: data.notice_content,
    icon: data.notice_url,
    bgColor: data.notice_bg_color,
    textColor: data.notice_text_color,
  })),
  video: lateBlock(
    () => import('@/core/ui/app-video.vue'),
    ({ video_pic_url, video_url }) => (video_url ? { picUrl: video_pic_url, url: video_url } : undefined),
    apart,
  ),
  topic: readyBlock(
    AppTopic,
    ({ topics, topic_num, label_url, topic_url, topic_url_2 }) =>
      topics?.length ? { topic_list: topics, count: numberOf(topic_num), icon: label_url, logo_1: topic_url, logo_2: topic_url_2 } : undefined,
    apart,
  ),
  coupon: readyBlock(
    AppExclusiveCoupon,
    ({ coupons, coupon_url, coupon_not_url }) =>
      coupons?.length ? { coupon_list: coupons, receiveBg: coupon_url, unclaimedBg: coupon_not_url } : undefined,
    apart,
  ),
  block: readyBlock(RubikBlock, ({ block }) => block && { imageStyle: block.status, list: block.value, height: block.height }),
  ...Object.fromEntries(activities.filter(([, { strip }]) => strip).map(([sign]) => [sign, activityStrip])),
  mch: lateBlock(
    () => import('@/components/shop/app-goods-shop.vue'),
    ({ mch }) => (mch?.length ? { mch_list: mch, type: 'mch', cPaddingTb: 0 } : undefined),
    () => ({ marginTop: rpx(20), background: '#fff' }),
  ),
  fxhb: readyBlock(AppPopupAd, ({ fxhb }) => (fxhb?.length ? { list: fxhb } : undefined)),
}
