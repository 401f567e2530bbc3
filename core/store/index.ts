import { createPinia } from 'pinia'
import { useGConfig, useIPhoneX } from './device'
import { useLoading } from './loading'
import { useMallConfig } from './mall-config'
import { useOrderSubmit } from './order-submit'
import { usePageStore } from './page'
import { useShare } from './share'
import { useUser } from './user'
import { useUserCenter } from './user-center'

export const pinia = createPinia()

/** All modules by name, for templates and for code outside components. */
export const $store = {
  get user() { return useUser(pinia) },
  get mallConfig() { return useMallConfig(pinia) },
  get gConfig() { return useGConfig(pinia) },
  get iPhoneX() { return useIPhoneX(pinia) },
  get loading() { return useLoading(pinia) },
  get page() { return usePageStore(pinia) },
  get share() { return useShare(pinia) },
  get userCenter() { return useUserCenter(pinia) },
  get orderSubmit() { return useOrderSubmit(pinia) },
}
