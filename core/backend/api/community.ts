import type { CheckoutReceipt } from '@/core/records/checkout'
import type {
  ActivityProfit, CaptainGoods, CommunityActivity, CommunityCart, CommunityGoods, CommunityOrder, CommunityOrderDetail, CommunityPosterSetup,
  CommunityRecord, CommunitySetting, CommunityVisit, Middleman, MiddlemanApplication, OrderProfit, OwnMiddleman,
} from '@/core/records/community'
import type { CashSetting } from '@/core/records/cash'
import type { Goods, GoodsSpecification } from '@/core/records/goods'
import type { ListPage } from '@/core/records/list'
import type { ListPeriod } from '@/core/records/office'
import type { Flag } from '@/core/records/order'
import { payout } from './agents'
import type { DrawnPoster } from './poster'
import { post, record, route, type Changed } from './route'

type Id = number | string
type One = { id: Id }
/** An activity, and the captain whose link led to it. */
type OfCaptain = { activity_id: Id; middleman_id?: Id }
/** Where the buyer is, by which distances are told. */
type From = { latitude?: number; longitude?: number }
/** `status` 0 not started, 1 running, 2 ended. */
type InState = { status: number; page: number }

/** Which orders are asked for. */
export interface CommunityOrderQuery extends ListPeriod {
  /** 1: those that the visitor has placed, else those of the visitor's buyers. */
  is_user: Flag
  /** 0 all, 1 to pay, 2 to be sent, 3 to be picked up, 4 picked up, 5 done, 6 closed. */
  status: number
  /** An activity's title or a buyer's phone number; among one's own orders a captain's phone number. */
  keyword: string
  activity_id?: Id
  page: number
}

/** Community buying: captains collect their neighbours' orders and hand the goods over. */
export const community = {
  // For buyers.
  list: route<InState, ListPage<CommunityActivity> & { setting: CommunitySetting }>('community/list'),
  activity: record<One & { middleman_id?: Id } & From, CommunityVisit>('community/activity'),
  /** `cat_id` 0 for all. */
  goods_list: route<OfCaptain & { cat_id: number; page: number }, ListPage<CommunityGoods>>('community/goods-list'),
  /** What the picker needs of an item, at the activity's prices. */
  attr: record<OfCaptain & One, GoodsSpecification>('community/attr'),
  goods: record<OfCaptain & One, {
    goods: Goods & Required<Pick<Goods, 'goods_stock'>>
    activity: CommunityActivity
    middleman?: Middleman
  }>('community/goods'),
  /** Goods of running activities, and the one of them that ends first; `activity_id` 0 when there is none. */
  recommend: route<One, { activity_id?: number; count: number; goods_list: { cover_pic: string }[] }>('community/recommend'),
  captains: route<From & { page: number }, ListPage<Middleman>>('community/captains'),
  /** From now on this captain collects the visitor's orders. */
  bind: post<{ middleman_id: Id }>('community/bind'),

  /** The visitor's cart of an activity; each change answers it as it is then, or success alone. */
  cart: route<OfCaptain, CommunityCart>('community/cart'),
  cart_add: post<OfCaptain & { goods_id: Id; attr: Id; num: number; token?: string }, CommunityCart | null>('community/cart-add'),
  /** `num` 0 takes the line out. */
  cart_edit: post<OfCaptain & { id: number; num: number }, CommunityCart | null>('community/cart-edit'),
  cart_clear: post<OfCaptain, CommunityCart | null>('community/cart-clear'),
  order_preview: post('community/order-preview'),
  order_submit: post<unknown, CheckoutReceipt>('community/order-submit'),

  // For buyers and captains.
  order_list: route<CommunityOrderQuery, ListPage<CommunityOrder>>('community/order-list'),
  order_detail: record<One & { is_user: Flag }, { detail: CommunityOrderDetail }>('community/order-detail'),
  /** The buyer has the goods. */
  order_confirm: post<One, Changed<{ order: CommunityOrder }>>('community/order-confirm'),

  // For captains, and those who want to be one.
  recruit: route<unknown, Pick<CommunitySetting, 'recruit_content'>>('community/recruit'),
  /** What a captain's pages say of the captain; also tells how far an application has come. */
  own: route<unknown, { middleman?: OwnMiddleman; apply_at?: string; setting?: CommunitySetting }>('community/own'),
  /** Both calls answer the application as it is then. */
  apply: post<MiddlemanApplication & { token?: string }, Changed<{ middleman: OwnMiddleman }>>('community/apply'),
  apply_again: post<unknown, Changed<{ middleman: OwnMiddleman }>>('community/apply-again'),
  /** Lets the entry fee be paid; the same payment for each try. */
  apply_pay: post<unknown, { pay_id: number }>('community/apply-pay'),
  save_address: post<{ detail: string }, Changed<{ middleman: OwnMiddleman }>>('community/save-address'),

  captain_list: route<InState, ListPage<CommunityActivity>>('community/captain-list'),
  captain_activity: record<One, { activity: CommunityActivity; list: CaptainGoods[] }>('community/captain-activity'),
  captain_switch: post<{ activity_id: Id; goods_id: Id; switch: Flag }>('community/captain-switch'),
  /** Tells the buyers that their goods are there; once for each activity. */
  captain_remind: post<One>('community/captain-remind'),
  captain_record: record<One, { detail: CommunityRecord; rate?: number }>('community/captain-record'),
  /** What a buyer with this phone number can pick up. */
  clerk_list: route<{ mobile: string }, { list: CommunityOrder[] }>('community/clerk-list'),

  profit: route<{ page: number }, ListPage<ActivityProfit>>('community/profit'),
  /** `type` "" all, "month" this month, "day" today. */
  profit_orders: route<
    { type: '' | 'month' | 'day'; page: number },
    ListPage<OrderProfit> & { statics?: { all_price?: string; stay_price?: string } }
  >('community/profit-orders'),
  setting: route<unknown, CashSetting>('community/setting'),
  ...payout('community'),

  /** `middleman_id` 0 asks for the visitor's own poster, if the visitor is a captain. */
  poster: record<{ activity_id: Id; middleman_id: Id }, CommunityPosterSetup>('community/poster'),
  poster_share: record<{ color: string; style: number; type: number; activity_id: Id; middleman_id: Id }, DrawnPoster>('community/poster-share'),
}
