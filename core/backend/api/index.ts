import { address } from './address'
import { bonus, region, share, stock } from './agents'
import { advance } from './advance'
import { article } from './article'
import { balance } from './balance'
import { bargain } from './bargain'
import { book } from './book'
import { card } from './card'
import { cart } from './cart'
import { cat } from './cat'
import { check_in } from './check-in'
import { coupon } from './coupon'
import { defaults } from './default'
import { diy } from './diy'
import { exchange } from './exchange'
import { favorite } from './favorite'
import { fission } from './fission'
import { flash_sale } from './flash-sale'
import { footprint } from './footprint'
import { full_reduce } from './full-reduce'
import { gift } from './gift'
import { fxhb } from './fxhb'
import { pond, scratch } from './games'
import { goods } from './goods'
import { customer } from './customer'
import { index } from './index-routes'
import { integral_mall } from './integral-mall'
import { lottery } from './lottery'
import { mch } from './mch'
import { member } from './member'
import { miaosha } from './miaosha'
import { app_admin } from './office'
import { order } from './order'
import { payment } from './payment'
import { phone } from './phone'
import { poster } from './poster'
import { refund } from './refund'
import { quick_share } from './quick-share'
import { registered } from './registered'
import { store } from './store'
import { template_msg } from './template-msg'
import { topic } from './topic'
import { upload } from './upload'
import { user } from './user'
import { video } from './video'
import { vip_card } from './vip-card'

/** Every back-end route, by group and name. */
export const $api = {
  address,
  app_admin,
  advance,
  article,
  balance,
  bargain,
  bonus,
  book,
  card,
  cart,
  cat,
  check_in,
  coupon,
  default: defaults,
  diy,
  exchange,
  favorite,
  fission,
  flash_sale,
  footprint,
  full_reduce,
  gift,
  fxhb,
  goods,
  customer,
  index,
  integral_mall,
  lottery,
  mch,
  member,
  miaosha,
  order,
  payment,
  phone,
  pond,
  poster,
  quick_share,
  region,
  refund,
  registered,
  scratch,
  share,
  stock,
  store,
  template_msg,
  topic,
  upload,
  user,
  video,
  vip_card,
}

export type { Route } from './route'
