import type { BalanceLog } from '@/core/records/balance'
import type { CatItem } from '@/core/records/category'
import type { DiyBlock } from '@/core/records/diy'
import type { FormDetail } from '@/core/records/form'
import type { ListPage } from '@/core/records/list'
import type { NavBar } from '@/core/records/mall'
import type { ShopHome } from '@/core/records/office'
import type { ShopSettings } from '@/core/records/office-people'
import type { FormAnswer, Flag } from '@/core/records/order'
import type { ShopPosterSetting } from '@/core/records/poster'
import type { MerchantApplication, MerchantApplying, ShopCard, ShopImpression, ShopInfo, ShopPost } from '@/core/records/shop'
import type { SettledOrder, ShopCashRequest, ShopCashSetting, ShopMoney, ShopMonth, ShopWithdrawal, ShopYear } from '@/core/records/shop-money'
import type { TopicItem, TopicTag } from '@/core/records/topic'
import { catEdit, catTree, officeRoutes } from './office'
import type { DrawnPoster } from './poster'
import { post, record, route, type Seen } from './route'

type Shop = { mch_id: number | string }

/**
 * Calls about merchants' shops. They carry the merchant's own token while a merchant is signed in: `isMerchantRoute`
 * tells them by their name.
 */
export const mch = {
  /** What the mall allows for a shop's withdrawals; nothing while it has settled nothing. */
  setting: route<Shop, { setting?: ShopCashSetting; template_message_list?: string[] }>('mch/setting'),
  /** The bar at the foot of a shop's pages. */
  diy_nav: route<Shop, { navbar: NavBar }>('mch/diy-nav'),

  // What shoppers see of a shop. The back end answers these to the customer, even when a merchant is signed in as well.
  diy_index: record<Shop, { data: DiyBlock[]; mch: ShopInfo }>('mch/diy-index'),
  /** `cat_style` is the number of a style as text; any that the front-end doesn't know shows no categories. */
  cat_list: route<Shop, { cat_style: string; list: CatItem[] }>('mch/cat-list'),
  store_reflection: record<Shop, ShopImpression>('mch/store-reflection'),
  /** The mall's shops, and the kinds of trade by which they can be filtered. */
  list: route<{ page: number; keyword?: string; mch_common_cat_id?: number }, ListPage<ShopCard>>('mch/list'),
  common_cats: route<unknown, { list: { id: number; name: string }[] }>('mch/common-cats'),
  weitao_list: route<Shop & { page: number; keyword: string; tag_id: number | '' }, { list: TopicItem[] }>('mch/weitao-list'),
  /** The tags by which a shop's posts can be filtered. */
  diy_tags: route<Shop, { list: TopicTag[] }>('mch/diy-tags'),
  weitao_detail: record<Shop & { id: number | string }, { detail: ShopPost }>('mch/weitao-detail'),
  weitao_poster: record<Shop & { id: number | string }, DrawnPoster>('mch/weitao-poster'),
  mch_poster: record<Shop, DrawnPoster>('mch/mch-poster'),
  favorite: post<Shop>('mch/favorite'),
  cancel_favorite: post<Shop>('mch/cancel-favorite'),

  /** How far a customer's application for a shop has come. */
  apply_status: route<unknown, MerchantApplying>('mch/apply-status'),
  /** Whoever applies again without a `password` keeps the one of the earlier application. */
  apply: post<MerchantApplication & { form_data: FormAnswer[]; password?: string; token?: string }>('mch/apply'),

  /** The merchant's own sign-in, apart from the customers'. */
  login: post<{ username: string; password: string }, { token: string }>('mch/login'),
  index: record<unknown, ShopHome>('mch/index'),
  ...officeRoutes('mch'),
  /** The form that a buyer has filled in for an order of the shop. */
  form_detail: route<{ id?: string; order_detail_id?: string }, { detail: FormDetail | undefined }>('mch/form-detail'),

  /** The shop's settings, and what kinds of goods it can be listed under. */
  config: record<unknown, { form: ShopSettings; category_list?: { id: number; name: string }[] }>('mch/config'),
  config_save: post<Seen<ShopSettings> & { form: ShopSettings }>('mch/config-save'),
  account: route<unknown, ShopMoney>('mch/account'),
  /** `date` is a month such as "2026-01". */
  account_log: route<{ date: string; page: number }, ListPage<BalanceLog>>('mch/account-log'),
  /** `type`: 0 not settled yet, 1 settled. */
  settle_list: route<{ type: Flag; page: number }, ListPage<SettledOrder>>('mch/settle-list'),
  cash_log: route<{ date: string; page: number }, ListPage<ShopWithdrawal>>('mch/cash-log'),
  cash_submit: post<ShopCashRequest>('mch/cash-submit'),
  /** The months of a shop's sales, and one of them. */
  count_months: route<unknown, { year_list: ShopYear[] }>('mch/count-months'),
  count: route<{ month: string }, ShopMonth>('mch/count'),

  /** How the shop's poster is laid out, and the poster as one picture. */
  self_poster: record<Shop, { config: ShopPosterSetting; mch: { store?: { cover_url: string; name: string } } }>('mch/self-poster'),
  self_save_poster: record<Shop & { pic_url: string }, DrawnPoster>('mch/self-save-poster'),

  password: post<{ password: string; token?: string }>('mch/password'),
  /** Lets a browser into the web back office; the `token` is what the code on its screen says. */
  web_login: post<{ token: string }>('mch/web-login'),

  /** Asks the mall to let an item be sold. */
  goods_apply: post<{ id: number }>('mch/goods-apply'),
  /** The mall's categories, which are not the merchant's to change. */
  cat: catTree('mch/cat'),
  /** The merchant's own ones. */
  mch_cat: catTree('mch/mch-cat'),
  mch_cat_edit: catEdit('mch/mch-cat-edit'),
  mch_cat_destroy: post<{ id: number | string }>('mch/mch-cat-destroy'),
}
