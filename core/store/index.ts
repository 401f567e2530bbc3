import { useGConfig, useIPhoneX } from './device'
import { useLoading } from './loading'
import { useMallConfig } from './mall-config'
import { useOrderSubmit } from './order-submit'
import { usePageStore } from './page'
import { useShare } from './share'
import { useUser } from './user'
import { useUserCenter } from './user-center'

/** All modules by name, for templates and for code outside components. */
export const $store = {
  get user() { return useUser() },
  get mallConfig() { return useMallConfig() },
  get gConfig() { return useGConfig() },
  get iPhoneX() { return useIPhoneX() },
  get loading() { return useLoading() },
  get page() { return usePageStore() },
  get share() { return useShare() },
  get userCenter() { return useUserCenter() },
  get orderSubmit() { return useOrderSubmit() },
}
