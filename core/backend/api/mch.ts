import type { NavBar } from '@/core/records/mall'
import type { ShopHome } from '@/core/records/office'
import { catEdit, catTree, officeRoutes } from './office'
import { route } from './route'

/** Calls of merchant shops; they carry the merchant's own token where one is signed in, which `isMerchantRoute` tells. */
export const mch = {
  setting: route<unknown, Record<string, any>>('mch/setting'),
  /** The bar at the foot of a shop's pages. */
  diy_nav: route<{ mch_id: number | string }, { navbar: NavBar }>('mch/diy-nav'),

  /** The merchant's own sign-in, apart from the customers'. */
  login: route<{ username: string; password: string }, { token: string }>('mch/login'),
  index: route<unknown, ShopHome>('mch/index'),
  ...officeRoutes('mch'),

  /** Asks the mall to let an item be sold. */
  goods_apply: route<{ id: number }>('mch/goods-apply'),
  /** The mall's categories, which are not the merchant's to change. */
  cat: catTree('mch/cat'),
  /** The merchant's own ones. */
  mch_cat: catTree('mch/mch-cat'),
  mch_cat_edit: catEdit('mch/mch-cat-edit'),
  mch_cat_destroy: route<{ id: number | string }>('mch/mch-cat-destroy'),
}
