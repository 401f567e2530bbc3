import { $request } from '@/core/backend/request'
import { $tips } from '@/core/base/dialogs'
import { $const, $event } from '@/core/base/events'
import { $appScene, $appVersion, $platform, asset } from '@/core/base/site'
import { $storage } from '@/core/base/storage'
import { rpx } from '@/core/device/system'
import AppLayout from '@/core/frame/app-layout.vue'
import { $jump } from '@/core/links/jump'
import { $commonLoad, $shareAppMessage } from '@/core/links/share'
import { $payment } from '@/core/paying/payment'
import { late } from '@/core/screens/arrival'
import { $platDiff } from '@/core/screens/plat-diff'
import { $store } from '@/core/store'
import { $hideLoading, $showLoading } from '@/core/store/loading'
import { $user } from '@/core/store/sign-in'
import AppButton from '@/core/ui/app-button.vue'
import AppFormId from '@/core/ui/app-form-id.vue'
import AppImage from '@/core/ui/app-image.vue'
import AppJumpButton from '@/core/ui/app-jump-button.vue'
import AppMemberPrice from '@/core/ui/app-member-price.vue'
import AppSupVip from '@/core/ui/app-sup-vip.vue'
import { handlePrice, priceColor, priceSymbol, priceUnit } from '@/core/ui/price'
import { $goodsRemind } from '@/core/use/goods-remind'

/** Tags that every template may use without importing them. */
export const globalComponents = {
  'app-layout': AppLayout,
  'app-button': AppButton,
  'app-form-id': AppFormId,
  'app-image': AppImage,
  'app-jump-button': AppJumpButton,
  'app-member-price': AppMemberPrice,
  'app-sup-vip': AppSupVip,
  // The first screen needs none of these, so they arrive when a page first shows them.
  'app-css-icon': late(() => import('@/core/ui/app-css-icon.vue')),
  'app-input': late(() => import('@/core/ui/app-input.vue')),
  'app-load-text': late(() => import('@/core/ui/app-load-text.vue')),
  'app-rich-text': late(() => import('@/core/ui/app-rich-text.vue')),
  'app-upload-image': late(() => import('@/core/ui/app-upload-image.vue')),
}

/**
 * Helpers that every template may use. Scripts import them from their own files, so that types and bundles stay exact;
 * what is rarely needed (`$jwx`, `$subscribe`, `$utils`, `$validation`) is only imported, to keep the first load small.
 */
export const globals = {
  $appVersion,
  $store,
  $platform,
  $request,
  $storage,
  $user,
  $const,
  $event,
  $showLoading,
  $hideLoading,
  $platDiff,
  $goodsRemind,
  $appScene,
  $tips,
  $jump,
  $shareAppMessage,
  $commonLoad,
  $payment,
  asset,
  rpx,
  priceUnit,
  handlePrice,
  priceSymbol,
  priceColor,
}

type Globals = typeof globals

declare module 'vue' {
  interface GlobalComponents {
    AppLayout: typeof AppLayout
    AppRichText: typeof import('@/core/ui/app-rich-text.vue').default
    AppUploadImage: typeof import('@/core/ui/app-upload-image.vue').default
    AppButton: typeof AppButton
    AppCssIcon: typeof import('@/core/ui/app-css-icon.vue').default
    AppFormId: typeof AppFormId
    AppImage: typeof AppImage
    AppInput: typeof import('@/core/ui/app-input.vue').default
    AppJumpButton: typeof AppJumpButton
    AppLoadText: typeof import('@/core/ui/app-load-text.vue').default
    AppMemberPrice: typeof AppMemberPrice
    AppSupVip: typeof AppSupVip
  }
  // eslint-disable-next-line @typescript-eslint/no-empty-object-type
  interface ComponentCustomProperties extends Globals {}
}
