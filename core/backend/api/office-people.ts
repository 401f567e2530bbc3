import type { ListPage } from '@/core/records/list'
import type {
  CashApplication, ClerkRow, CommentDetail, CommentRow, CommunityReview, DistributorRow, LevelOption, MallSettings, PayoutKind, RegionReview,
  ReviewKind, ReviewMessage, ShopReview, UserRow,
} from '@/core/records/office-people'
import type { Flag } from '@/core/records/order'
import { post, record, route, type Seen } from './route'

/**
 * `sort` 0 leaves the order to the back end. Users: 1 and 2 by what they spent, 3 and 4 by orders; distributors: by what
 * they have earned, and what of it can be withdrawn; in both the odd code begins with the smallest. Clerks: 1 and 2 by
 * orders, 3 and 4 by money, 5 and 6 by cards, and the odd code begins with the largest.
 */
export type PeopleSearch = { keyword: string; sort: number; page: number }
type One = { id: number | string }
/** The same for every try of one decision, so that a try whose answer was lost is not a second one. */
type Once = { token?: string }

type OfCash = One & Once & Seen<CashApplication>
type OfUser = One & Once & Seen<UserRow>

/** What the mall's owner decides about people: their money, their applications, what they write. */
export const people = {
  /** `status` 0 lists what waits for a decision, 1 what waits for its money. */
  cash_list: route<{ type: PayoutKind; status: Flag; keyword: string; page: number }, ListPage<CashApplication>>('app_admin/cash-list'),
  cash_agree: post<OfCash>('app_admin/cash-agree'),
  cash_refuse: post<OfCash & { content: string }>('app_admin/cash-refuse'),
  /** The money has been sent, or goes to the balance. */
  cash_pay: post<OfCash>('app_admin/cash-pay'),

  /** The applications of all kinds that wait; `mch_review` and its like read one of them. */
  review_list: route<{ page: number }, ListPage<ReviewMessage>>('app_admin/review-list'),
  mch_review: record<One, ShopReview>('app_admin/mch-review'),
  region_review: record<One, RegionReview>('app_admin/region-review'),
  community_review: record<One, CommunityReview>('app_admin/community-review'),
  /** `transfer_rate` is for shops: what the mall takes of each payment, in per mille. */
  review_agree: post<One & Once & Seen<object> & { type: ReviewKind; transfer_rate?: number }>('app_admin/review-agree'),
  review_refuse: post<One & Once & Seen<object> & { type: ReviewKind; reason: string }>('app_admin/review-refuse'),

  user_list: route<PeopleSearch, ListPage<UserRow>>('app_admin/user-list'),
  distributor_list: route<PeopleSearch, ListPage<DistributorRow>>('app_admin/distributor-list'),
  clerk_people: route<PeopleSearch, ListPage<ClerkRow>>('app_admin/clerk-people'),
  /** Adds to somebody's points (`type` 0) or balance (1), or with `is_add` 0 takes from them; never below 0. */
  user_recharge: post<OfUser & { type: number; is_add: number; num: string; remark: string }, UserRow | null>('app_admin/user-recharge'),
  /** Changes what is sent. Like its neighbours, it answers the row as it is then, or success alone. */
  user_edit: post<OfUser & { remark_name?: string; remark?: string; level?: number }, UserRow | null>('app_admin/user-edit'),
  level_list: route<unknown, { list: LevelOption[] }>('app_admin/level-list'),
  store_list: route<unknown, { list: { id: number; name: string }[] }>('app_admin/store-list'),
  clerk_dismiss: post<One & Once>('app_admin/clerk-dismiss'),
  /** The clerk works in this store from now on in place of the one that the row names; others stay. */
  clerk_store: post<One & Once & Seen<ClerkRow> & { store_id: number }, ClerkRow | null>('app_admin/clerk-store'),

  /** `score` 3 good, 2 middling, 1 bad; `is_reply` 1 lists what was answered, 2 what was not. */
  comment_list: route<{ score: number; is_reply: number; page: number }, ListPage<CommentRow>>('app_admin/comment-list'),
  comment_detail: record<One, CommentDetail>('app_admin/comment-detail'),
  comment_top: post<One & { is_top: Flag }>('app_admin/comment-top'),
  comment_show: post<One & { is_show: Flag }>('app_admin/comment-show'),
  comment_reply: post<One & Seen<CommentDetail> & { reply_content: string }>('app_admin/comment-reply'),

  setting: route<unknown, MallSettings>('app_admin/setting'),
  setting_save: post<Seen<MallSettings> & { form: MallSettings }>('app_admin/setting-save'),
}
