import { sharedBlocks } from '@/components/diy/blocks'
import { readyBlock, type BlockKinds } from '@/components/diy/kinds'
import AppAccount from './app-account.vue'
import AppFoot from './app-foot.vue'
import AppMenu from './app-menu.vue'
import AppOrder from './app-order.vue'
import AppSvip from './app-svip.vue'
import AppUser from './app-user.vue'

const value = <Data>(data: Data) => ({ value: data })

/** The blocks of a configured user centre. */
export const userCenterBlocks: BlockKinds = {
  ...sharedBlocks,
  user: readyBlock(AppUser, value),
  foot: readyBlock(AppFoot, value),
  svip: readyBlock(AppSvip, value),
  order: readyBlock(AppOrder, value),
  account: readyBlock(AppAccount, value),
  menu: readyBlock(AppMenu, value),
}
