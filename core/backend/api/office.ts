import type { Money } from '@/core/records/goods'
import type { CategoryRecord, LinkChoice } from '@/core/records/category'
import type { ListPage } from '@/core/records/list'
import type {
  Choice, Clerk, ListPeriod, OfficeFigures, OfficeHome, OfficeMessage, OfficeOrder, OfficeRefund, OfficeSearch, OrderState, Receiver, RefundState,
  ReturnAddress, SendData, Shipment, TrackedParcel,
} from '@/core/records/office'
import type { CategoryNode, GoodsChanges, GoodsEditData, OfficeGoodsRow } from '@/core/records/office-goods'
import type { Flag, OrderExpress } from '@/core/records/order'
import { people } from './office-people'
import { post, record, route, type Changed, type Method, type Seen } from './route'

type One = { id: number | string }
/** `status` 1 means an order, 2 an after-sale request. */
type OfOrderOrRefund = One & { status: number | string }
type OfOrder = One & Seen<OfficeOrder>
type OfRefund = One & Seen<OfficeRefund>
type OfShop = { mch_id: number | string }

/** The tree of categories; with an `id` one of them. */
export const catTree = (name: string) => route<OfShop & { id?: number | string }, { list: CategoryNode[]; detail?: CategoryRecord }>(name)
/** Reads a category by its `id`, or saves one as `form`. A new one is made once for each `token`. */
export const catEdit = (name: string) =>
  route<OfShop & Seen<CategoryRecord> & { id?: number | string; form?: CategoryRecord; token?: string }, { detail: CategoryRecord }, Method>(name)

/** What the mall's owner and each merchant can do in their back offices, with routes of their own. */
export const officeRoutes = (group: 'app_admin' | 'mch') => ({
  order_list: route<OfficeSearch<OrderState>, ListPage<OfficeOrder>>(`${group}/order-list`),
  order_detail: record<One, OfficeOrder>(`${group}/order-detail`),
  /** What the buyer pays for the goods, and the freight. */
  order_price: post<OfOrder & { price: Money; express_price: Money }>(`${group}/order-price`),
  order_cancel: post<OfOrder>(`${group}/order-cancel`),
  /** Answers a buyer who asks to cancel a paid order. */
  order_answer: post<OfOrder & { agrees: Flag; reason: string }>(`${group}/order-answer`),
  order_confirm: post<OfOrder>(`${group}/order-confirm`),
  send_data: record<OfOrderOrRefund, SendData>(`${group}/send-data`),
  send: post<Shipment & Seen<OrderExpress & Pick<OfficeOrder, 'name' | 'mobile' | 'address'>>>(`${group}/send`),
  /** An electronic waybill; answers its number. */
  waybill: post<OfOrderOrRefund & { express: string }, { express_no: string }>(`${group}/waybill`),
  /** The parcels of an order or a request, or the one with a certain number. */
  track: route<OfOrderOrRefund & { express_no?: string }, { list: TrackedParcel[] }>(`${group}/track`),
  receiver: record<One, Receiver>(`${group}/receiver`),
  /** With `changeAddress` 1 the order goes by express from now on. */
  change_address: post<One & Seen<Receiver> & Receiver & { changeAddress: Flag }>(`${group}/change-address`),

  refund_list: route<OfficeSearch<RefundState>, ListPage<OfficeRefund>>(`${group}/refund-list`),
  /** A request with the order that it belongs to. */
  refund_detail: record<One, { detail: OfficeRefund; order: OfficeOrder }>(`${group}/refund-detail`),
  /** `code`: 0 refuse, 1 agree with a return address, 3 agree to refund only, 4 agree where nothing comes by post. */
  refund_answer: post<OfRefund & { code: 0 | 1 | 3 | 4; reason?: string; address_id?: number }>(`${group}/refund-answer`),
  /** The buyer's parcel has arrived. */
  refund_receive: post<OfRefund>(`${group}/refund-receive`),
  refund_pay: post<OfRefund & { price: Money }>(`${group}/refund-pay`),
  return_address: route<unknown, { list: ReturnAddress[] }>(`${group}/return-address`),

  /** `status` 1 lists what is on sale, 0 what is not. */
  goods_list: route<{ status: Flag; keyword: string; page: number }, ListPage<OfficeGoodsRow> & { is_goods_audit?: Flag }>(`${group}/goods-list`),
  /** `id` 0 for a new item. */
  goods_edit: route<One, GoodsEditData>(`${group}/goods-edit`),
  /**
   * Changes the fields that are sent; `seen` tells what stood there before somebody typed. Without a `status` an item
   * stays on sale or off. A new one is made once for each `token`. Answers its row in the list, and whether the mall has
   * to agree before it is on sale.
   */
  goods_save: post<
    One & { token: string; status?: Flag; form: GoodsChanges; seen?: GoodsChanges },
    Changed<OfficeGoodsRow & { has_applied: Flag }>
  >(`${group}/goods-save`),
  goods_switch: post<One & { status: Flag }>(`${group}/goods-switch`),
  goods_destroy: post<One>(`${group}/goods-destroy`),
})

/** What only the mall's owner does. */
export const app_admin = {
  ...officeRoutes('app_admin'),
  ...people,
  order_remark: post<OfOrder & { remark: string }>('app_admin/order-remark'),
  /** Puts an issue of a periodic purchase at the end, or with `is_delay` 0 takes that back. */
  order_delay: post<OfOrder & { week_number: number; is_delay: Flag }>('app_admin/order-delay'),
  /** Ends a periodic purchase; what was not sent is paid back. */
  order_stop: post<OfOrder>('app_admin/order-stop'),
  /** Which delivery service takes an order, and for how much. */
  city_quote: record<One & { service: string; detail_ids: number[] }, { name: string; fee: Money }>('app_admin/city-quote'),
  clerk_list: route<unknown, { list: Clerk[] }>('app_admin/clerk-list'),
  /** Hands over an order that is picked up, in a clerk's name; of a periodic purchase the issue of `week_number`. */
  clerk_order: post<One & { clerk_id: number; remark: string; week_number?: number }>('app_admin/clerk-order'),

  cat: catTree('app_admin/cat'),
  cat_edit: catEdit('app_admin/cat-edit'),
  cat_destroy: post<One>('app_admin/cat-destroy'),
  /** Where adverts can lead, by kind. */
  pick_link: route<unknown, { list: Record<string, LinkChoice[]> }>('app_admin/pick-link'),

  index: route<unknown, OfficeHome>('app_admin/index'),
  /** `type`: 8 new orders, 4 buyers who ask for a refund, 1 after-sale requests. */
  order_message: route<ListPeriod & { type: number; page: number }, ListPage<OfficeMessage>>('app_admin/order-message'),
  /** From now on the messages of a type count as read. */
  read_message: post<{ type: number }>('app_admin/read-message'),
  /** `num`: 1 today, 2 yesterday, 3 the last seven days, 4 the last thirty. */
  figures: route<{ num: number }, OfficeFigures>('app_admin/figures'),
  /** `date`: 0 today, 1 yesterday, 2 the last seven days, 3 the last thirty. */
  chart: route<{ date: number; pay: Choice['id']; plugin: Choice['id'] }, { list: { name: string; value?: number }[] }>('app_admin/chart'),
}
