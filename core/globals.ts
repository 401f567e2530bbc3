import { defineAsyncComponent } from 'vue'
import { $api } from './backend/api'
import { $request } from './backend/request'
import { $tips } from './device/dialogs'
import { rpx } from './device/system'
import { $const, $event } from './events'
import AppLayout from './frame/app-layout.vue'
import { $platDiff } from './screens/plat-diff'
import { $appScene, $appVersion, $platform, asset } from './site'
import { $storage } from './storage'
import { $store } from './store'
import { $hideLoading, $showLoading } from './store/loading'
import { $user } from './store/sign-in'

/** Tags that every template may use without importing them. */
export const globalComponents = {
  'app-layout': AppLayout,
  // Brings its sanitiser with it when a page first shows rich text.
  'app-rich-text': defineAsyncComponent(() => import('./ui/app-rich-text.vue')),
}

/** Helpers that every template may use. Scripts import them from their own files, so that types and bundles stay exact. */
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
  $appScene,
  $tips,
  asset,
  rpx,
}

type Globals = typeof globals

declare module 'vue' {
  interface GlobalComponents {
    AppLayout: typeof AppLayout
    AppRichText: typeof import('./ui/app-rich-text.vue').default
  }
  // eslint-disable-next-line @typescript-eslint/no-empty-object-type
  interface ComponentCustomProperties extends Globals {}
}
