import { defineAsyncComponent } from 'vue'
import { $api } from './backend/api'
import { $request } from './backend/request'
import { $tips } from './device/dialogs'
import { rpx } from './device/system'
import { $const, $event } from './events'
import AppLayout from './frame/app-layout.vue'
import AppJumpButton from './links/app-jump-button.vue'
import { $jump } from './links/jump'
import { $goodsRemind } from './goods-remind'
import { $commonLoad, $shareAppMessage } from './links/share'
import { $payment } from './payment'
import { $platDiff } from './screens/plat-diff'
import { $appScene, $appVersion, $platform, asset } from './site'
import { $storage } from './storage'
import { $store } from './store'
import { $hideLoading, $showLoading } from './store/loading'
import { $user } from './store/sign-in'
import AppButton from './ui/app-button.vue'
import AppFormId from './ui/app-form-id.vue'
import AppImage from './ui/app-image.vue'
import AppMemberPrice from './ui/app-member-price.vue'
import AppSupVip from './ui/app-sup-vip.vue'
import { handlePrice, priceColor, priceSymbol, priceUnit } from './ui/price'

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
  'app-css-icon': defineAsyncComponent(() => import('./ui/app-css-icon.vue')),
  'app-input': defineAsyncComponent(() => import('./ui/app-input.vue')),
  'app-load-text': defineAsyncComponent(() => import('./ui/app-load-text.vue')),
  'app-rich-text': defineAsyncComponent(() => import('./ui/app-rich-text.vue')),
  'app-upload-image': defineAsyncComponent(() => import('./ui/app-upload-image.vue')),
}

/**
 * Helpers that every template may use. Scripts import them from their own files, so that types and bundles stay exact;
 * what is rarely needed (`$jwx`, `$subscribe`, `$utils`, `$validation`) is only imported, to keep the first load small.
 */
export const globals = {
  $appVersion,
  $store,
  $platform,
  $api,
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
    AppRichText: typeof import('./ui/app-rich-text.vue').default
    AppUploadImage: typeof import('./ui/app-upload-image.vue').default
    AppButton: typeof AppButton
    AppCssIcon: typeof import('./ui/app-css-icon.vue').default
    AppFormId: typeof AppFormId
    AppImage: typeof AppImage
    AppInput: typeof import('./ui/app-input.vue').default
    AppJumpButton: typeof AppJumpButton
    AppLoadText: typeof import('./ui/app-load-text.vue').default
    AppMemberPrice: typeof AppMemberPrice
    AppSupVip: typeof AppSupVip
  }
  // eslint-disable-next-line @typescript-eslint/no-empty-object-type
  interface ComponentCustomProperties extends Globals {}
}
